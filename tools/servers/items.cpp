#include "tools/servers/items.h"

#include "app/messages/rpcEnum.h"
#include "tools/servers/assets.h"

#include <atomic>
#include <ctime>
#include <map>
#include <set>

namespace {

struct Catalogue {
    std::map<std::string, int> ids;
    std::set<int> counted; // currencies and energy, which aren't kept in the bag
};

const Catalogue& catalogue() {
    static const Catalogue READ = [] {
        Catalogue catalogue;
        Faults faults("itemConfig.json");
        for (const SourceValue& row : parseSource(readAsset("config/itemConfig.json"), faults).items) {
            int id = 0;
            std::string codename;
            bool isCounted = false;
            for (const SourceValue& value : row.items) {
                if (value.key == "id")
                    id = static_cast<int>(value.number);
                if (value.key == "codename")
                    codename = value.text;
                isCounted |= value.key == "kind" && value.text != "BAG";
            }
            catalogue.ids[codename] = id;
            if (isCounted)
                catalogue.counted.insert(id);
        }
        return catalogue;
    }();
    return READ;
}

} // namespace

int itemIdOf(const std::string& codename) {
    const auto found = catalogue().ids.find(codename);
    return found == catalogue().ids.end() ? 0 : found->second;
}

bool isForBag(int itemId) {
    return !catalogue().counted.contains(itemId);
}

std::optional<int> goldAward(int cdkey) {
    static const SourceValue TABLE = [] {
        Faults faults("goldAwardConfig.json");
        return parseSource(readAsset("config/goldAwardConfig.json"), faults);
    }();
    if (cdkey < 1 || cdkey > std::ssize(TABLE.items))
        return std::nullopt;
    return static_cast<int>(TABLE.items[static_cast<size_t>(cdkey) - 1].number);
}

void addGoods(Goods& goods, int itemId, int count) {
    static std::atomic<int> units = 0;
    const bool isCounted = !isForBag(itemId);
    const int64_t now = std::time(nullptr);
    for (int record = 0; record < (isCounted ? 1 : count); ++record) {
        commonMessage::Item& item = *goods.Add();
        item.set_itemid(itemId);
        item.set_count(isCounted ? count : 1);
        item.set_createtime(now);
        item.set_type(static_cast<int>(ItemType::SERVER));
        if (!isCounted)
            item.set_objectid("server_" + std::to_string(now) + "_" + std::to_string(++units));
    }
}

Goods goodsOf(const SourceValue& awards) {
    Goods goods;
    for (const SourceValue& award : awards.items)
        addGoods(goods, itemIdOf(award.key), static_cast<int>(award.number));
    return goods;
}
