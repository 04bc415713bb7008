// Numbers that the game and its servers share. The servers and files on phones hold them: never change one.
#pragma once

// Who made an item record.
enum class ItemType { SERVER = 0, CLIENT = 1 };

// What happened to an item, in the log of items.
enum class ItemLife { CLIENT_CREATE = 1, USE = 2, LOCAL_USE = 3, EXPIRE = 4 };

// Why it happened.
enum class ItemEvent { LEVEL_SUCCESS = 1, USE_ITEM_IN_GAME = 2, USE_ITEM_OUT_GAME = 3, EXPIRE = 4 };

// What has become of a player's levels on the server.
enum class SyncResult { MERGE_OK = 1, MERGE_FAIL = 2, OVERRIDE = 3 };

// How a level ended.
enum class GameResult { WIN = 1, LOSE = 2, ESCAPE = 3 };
