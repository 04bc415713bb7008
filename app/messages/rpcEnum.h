// Numbers that the game and its servers share. The servers and files on phones hold them: never change one.
#pragma once

// Who made an item record.
enum class ItemType { SERVER = 0, CLIENT = 1 };

// What happened to an item, in the log of items.
enum class ItemLife { CLIENT_CREATE = 1, USE = 2, LOCAL_USE = 3, EXPIRE = 4 };

// Why it happened.
enum class ItemEvent { LEVEL_SUCCESS = 1, USE_ITEM_IN_GAME = 2, USE_ITEM_OUT_GAME = 3, EXPIRE = 4 };

// What has become of a player's levels on the server.
enum class SyncResult {
    MERGE_OK = 1,   // both sides have the same
    MERGE_FAIL = 2, // the phone has more: it has to send all of them
    OVERRIDE = 3,   // the server has more
};

// How a level ended.
enum class GameResult { WIN = 1, LOSE = 2, ESCAPE = 3 };

// In `errorCode` of every reply.
enum class ErrorCode {
    IO_ERROR = -1, // no answer; made on this side
    SUCCESS = 0,
    LOGIN_REFUSED = 1,
    NOT_AVAILABLE = 2, // the server doesn't offer this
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
