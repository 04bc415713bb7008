// Numbers that the game shares with its servers. Saved files and the servers hold them, so never change one.
#pragma once

// Who created an entry in the log of items.
enum class ItemType { SERVER = 0, CLIENT = 1 };

// What happened to an item, for the log of items.
enum class ItemLife { CLIENT_CREATE = 1, USE = 2, LOCAL_USE = 3, EXPIRE = 4 };

// Why it happened, for the log of items.
enum class ItemEvent { LEVEL_SUCCESS = 1, USE_ITEM_IN_GAME = 2, USE_ITEM_OUT_GAME = 3, EXPIRE = 4 };

// The server's answer when it compares the player's levels with those on the phone.
enum class SyncResult {
    MERGE_OK = 1,   // both have the same
    MERGE_FAIL = 2, // the phone has more, and must send all its levels
    OVERRIDE = 3,   // the server has more, which replace those on the phone
};

// How a level ended.
enum class GameResult { WIN = 1, LOSE = 2, ESCAPE = 3 };

// The `errorCode` of every reply.
enum class ErrorCode {
    IO_ERROR = -1, // set by the game itself when no answer came
    SUCCESS = 0,
    LOGIN_REFUSED = 1,
    NOT_AVAILABLE = 2, // this server doesn't offer the method
    ALREADY_RECEIVED = 101,
    CAN_NOT_RECEIVE = 102,
    BUILD_ALREADY_RECEIVED = 301,
    BUILD_NOT_ENOUGH_GOLD = 302,
    BUILD_NOT_FULL_CITY = 303,
    FRIEND_ALREADY_FRIEND = 401,
    FRIEND_EXCEED_LIMIT = 402,
    FRIEND_NOT_EXIST = 403,
    TASK_ALREADY_FINISHED = 501,
    TASK_NOT_EXIST = 502,
    UPDATE_ALREADY_RECEIVED = 601,
};

enum class MailType { ADD_FRIEND = 1, ASK_FOR_STRENGTH = 2, GIVE_STRENGTH = 3, GM = 4 };
enum class MailClientOptCode { AGREE = 1, REFUSE = 2 };
enum class SigninReceiveStatus { NOT_RECEIVED = 0, RECEIVED = 1 };
enum class TaskType { DAILY_TASK = 1, EXP_TASK = 2 };
enum class PushGiftType { PRIVATE_GIFT = 1, MORESTEPS_GIFT = 2, STRONGTH_GIFT = 3 };
