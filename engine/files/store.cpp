#include "engine/files/store.h"

Store::Store(Files& files, const Files::Path& path)
    : file(files, path, [this](std::string_view text) { return read(text); }) {}

void Store::set(std::string_view key, Json value) {
    values.set(key, std::move(value));
    save();
}

void Store::erase(std::string_view key) {
    values.erase(key);
    save();
}

bool Store::read(std::string_view text) {
    ParsedJson parsed = parseJson(text);
    if (!parsed || !parsed.value.isObject())
        return false;
    values = std::move(parsed.value);
    return true;
}

void Store::save() {
    file.save(writeJson(values, JsonForm::INDENTED));
}
