// What the files of a player hold, as bytes: a message of clientData.proto with a checksum at its end.
#pragma once

#include "app/models/account/accountInfo.h"
#include "app/models/account/playerRecord.h"
#include "app/models/levels/levelRecords.h"

#include <string>
#include <string_view>

// False for what was cut, changed or emptied. Only what passes may be decoded.
bool isWholeMessage(std::string_view bytes);

std::string encode(const AccountRecord& account);
std::string encode(const PlayerRecord& player);
std::string encode(const LevelProgress& progress);

AccountRecord decodeAccount(std::string_view bytes);
PlayerRecord decodePlayer(std::string_view bytes);
LevelProgress decodeProgress(std::string_view bytes);
