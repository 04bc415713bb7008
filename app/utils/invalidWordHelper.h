// Keeps words out of nicknames that nobody wants to read. They stand in `config/invalidWord.json`.
#pragma once

#include <string>

// With a star in the place of each such word.
std::string filterInvalidWords(std::string text);
