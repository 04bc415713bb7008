// The bytes of a player's files: a message of clientData.proto, with a checksum as its last field.
#pragma once

#include "app/models/account/accountInfo.h"
#include "app/models/account/playerRecord.h"
#include "app/models/levels/levelRecords.h"

#include <string>
#include <string_view>

// Whether the checksum is right. Returns false for a file that was cut, changed or emptied, which must not be
// decoded.
bool isWholeMessage(std::string_view bytes);

std::string encode(const AccountRecord& account);
std::string encode(const PlayerRecord& player);
std::string encode(const LevelProgress& progress);

AccountRecord decodeAccount(std::string_view bytes);
PlayerRecord decodePlayer(std::string_view bytes);
LevelProgress decodeProgress(std::string_view bytes);
