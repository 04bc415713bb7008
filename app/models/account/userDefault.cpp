#include "app/models/account/userDefault.h"

#include "engine/engine.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double SAVE_DELAY = 1; // seconds

} // namespace

UserDefault::UserDefault(const Files::Path& accountFolder)
    : file(engine().files, accountFolder / "UserDefault",
           [this](std::string_view text) { return read(text); }) {}

UserDefault::~UserDefault() {
    save();
}

bool UserDefault::read(std::string_view text) {
    const auto table = readTable(text);
    const auto isTable = [](const Json::Member& member) { return member.second.isObject(); };
    if (!table || std::ranges::any_of(table->members(), isTable)) // the file of the cities has the same form
        return false;
    values = {table->members().begin(), table->members().end()};
    return true;
}

const Json& UserDefault::operator[](std::string_view key) const {
    static const Json missing;
    const auto found = values.find(key);
    return found == values.end() ? missing : found->second;
}

void UserDefault::set(std::string_view key, Json value) {
    // Refused here, since one value that can't be written would keep the whole file from being saved.
    require(value.isTruth() || value.isText() || (value.isNumber() && std::isfinite(value.number())),
            std::string("cannot serialize a ") + (value.isNull()     ? "null"
                                                  : value.isNumber() ? "number without end"
                                                  : value.isList()   ? "list"
                                                                     : "table"));
    const auto found = values.find(key);
    if (found == values.end())
        values.emplace(key, std::move(value));
    else if (found->second != value)
        found->second = std::move(value);
    else
        return;
    saveSoon();
}

void UserDefault::erase(std::string_view key) {
    const auto found = values.find(key);
    if (found == values.end())
        return;
    values.erase(found);
    saveSoon();
}

void UserDefault::saveSoon() {
    if (!saving.isRunning())
        saving = engine().timers.after(SAVE_DELAY, [this] { save(); });
}

void UserDefault::save() {
    saving.stop();
    file.save(writeTable(Json::Members(values.begin(), values.end())));
}
