// Removes offensive words from nicknames. The table `config/invalidWord.json` lists them.
#pragma once

#include <string>

// Replaces each such word by a star.
std::string filterInvalidWords(std::string text);
