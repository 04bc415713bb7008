// The bytes of a player's files: a message of clientData.proto, with a checksum as its last field.
#pragma once

#include "app/models/account/accountInfo.h"
#include "app/models/account/playerRecord.h"
#include "app/models/levels/levelRecords.h"

#include <functional>
#include <string>
#include <string_view>

enum class StoredKind { ACCOUNT = 1, PLAYER, LEVELS };

// For KeptFile: whether the checksum is right. Returns false for a file that was cut, changed or emptied, and
// for a file of another kind. Such a file must not be decoded.
std::function<bool(std::string_view bytes)> isWhole(StoredKind kind);

std::string encode(const AccountRecord& account);
std::string encode(const PlayerRecord& player);
std::string encode(const LevelProgress& progress);

AccountRecord decodeAccount(std::string_view bytes);
PlayerRecord decodePlayer(std::string_view bytes);
LevelProgress decodeProgress(std::string_view bytes);
