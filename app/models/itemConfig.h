// The catalogue of all that a player can own, win or buy: the tables `config/itemConfig.json` and
// `config/goldAwardConfig.json` of the assets.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct ItemRow {
    int id = 0;
    std::string codename;
    std::string name; // these two begin with "@" when they are keys of a text
    std::string description;
    std::string icon;
};

class ItemConfig {
public:
    ItemConfig();

    const ItemRow* getById(int id) const; // or nothing
    // By its codename; an unknown one is a broken promise in the code.
    int idEnum(std::string_view codename) const;

    // What a gold leaf that lies on a board is worth, by its one-time key.
    int goldAward(int cdkey) const;

private:
    std::map<int, ItemRow> rows;
    std::map<std::string, int, std::less<>> ids; // by codename
    std::vector<int> goldAwards;                 // from key 1 on
};
