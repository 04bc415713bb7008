#include "app/models/itemConfig.h"

#include "engine/engine.h"
#include "engine/files/json.h"

ItemConfig::ItemConfig() {
    const Json items = readJson(engine().files, "config/itemConfig.json");
    for (const Json& item : items.items()) {
        const ItemRow row{item["id"].integer(), item["codename"].text(), item["name"].text(),
                          item["description"].text(), item["icon"].text()};
        // An update may have brought the table. A slip in it must not keep the game from starting.
        if (rows.contains(row.id))
            logLine("id重复使用" + std::to_string(row.id));
        else if (ids.contains(row.codename))
            logLine("codename重复使用" + row.codename);
        else {
            ids.emplace(row.codename, row.id);
            rows.emplace(row.id, row);
        }
    }
    const Json awards = readJson(engine().files, "config/goldAwardConfig.json");
    for (const Json& count : awards.items())
        goldAwards.push_back(count.integer());
}

const ItemRow* ItemConfig::getById(int id) const {
    const auto found = rows.find(id);
    return found == rows.end() ? nullptr : &found->second;
}

int ItemConfig::idEnum(std::string_view codename) const {
    const auto found = ids.find(codename);
    require(found != ids.end(), "There is no item " + std::string(codename));
    return found->second;
}

int ItemConfig::goldAward(int cdkey) const {
    const auto index = static_cast<size_t>(cdkey) - 1;
    return index < goldAwards.size() ? goldAwards[index] : 0;
}
