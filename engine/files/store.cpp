#include "engine/files/store.h"

#include "engine/core/log.h"

Store::Store(Files& usedFiles, Files::Path file) : files(usedFiles), path(std::move(file)) {
    if (!files.exists(path))
        return;
    const auto text = files.read(path);
    ParsedJson parsed = parseJson(text.value_or(""));
    if (parsed && parsed.value.isObject()) {
        values = std::move(parsed.value);
        return;
    }
    const Files::Path aside = path.string() + ".damaged";
    files.remove(aside);
    files.move(path, aside);
    logLine("Set aside the damaged " + path.string() + ": " + (parsed ? "no object" : parsed.error));
}

void Store::set(std::string_view key, Json value) {
    if (has(key) && values[key] == value)
        return;
    values.set(key, std::move(value));
    save();
}

void Store::erase(std::string_view key) {
    if (!has(key))
        return;
    values.erase(key);
    save();
}

void Store::save() const {
    files.writeLater(path, writeJson(values, JsonForm::INDENTED));
}
