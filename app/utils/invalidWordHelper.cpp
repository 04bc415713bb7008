/*
 * Reads the word table on each call and replaces exact matches, one listed word after another.
 */
#include "app/utils/invalidWordHelper.h"

#include "engine/engine.h"
#include "engine/files/json.h"

std::string filterInvalidWords(std::string text) {
    const Json words = readJson(engine().files, "config/invalidWord.json");
    for (const Json& entry : words.items()) {
        const std::string word = entry.text();
        // An empty word matches everywhere, so the loop below would insert stars without end.
        if (word.empty())
            continue;
        // The search goes on behind the new star.
        for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1))
            text.replace(at, word.size(), "*");
    }
    return text;
}
