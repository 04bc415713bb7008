/*
 * Copies records field by field into protobuf messages and back, with one fromMessage and one
 * toMessage for each kind of record. The account sum builds on the items: its lists are flattened
 * into one repeated field by toMessages and grouped again by fromMessages. A field that is added
 * to a record must be added to both directions, or it falls back to its default after saving and
 * loading. The flag functions at the end turn a set of numbers into a list of truth values and
 * back.
 */
#include "app/models/account/messageRecords.h"

// The type is cast without a check, so a number that ItemType doesn't list is kept and goes back
// unchanged through toMessage.
ItemRecord fromMessage(const commonMessage::Item& message) {
    return {
        .itemId = message.itemid(),
        .count = message.count(),
        .createTime = message.createtime(),
        .type = static_cast<ItemType>(message.type()),
        .objectId = message.objectid(),
        .cdkey = message.cdkey(),
        .isUnlimited = message.isunlimited(),
    };
}

void toMessage(const ItemRecord& item, commonMessage::Item& message) {
    message.set_itemid(item.itemId);
    message.set_count(item.count);
    message.set_createtime(item.createTime);
    message.set_type(static_cast<int>(item.type));
    message.set_objectid(item.objectId);
    // Left unset when there is no key, so that the field takes no room in the saved bytes. An
    // older value in the message would stay, so the message should be a new one, as toMessages
    // provides.
    if (item.cdkey != 0)
        message.set_cdkey(item.cdkey);
    if (item.isUnlimited)
        message.set_isunlimited(true);
}

LevelDetail fromMessage(const commonMessage::LevelDetail& message) {
    return {
        .levelId = message.levelid(),
        .star = message.star(),
        .score = message.score(),
        .failNumBeforeWin = message.failnumbeforewin(),
        .failAndEscapeNumBeforeWin = message.failandescapenumbeforewin(),
        .factFail = message.factfail(),
        .difficulty = message.difficulty(),
    };
}

// Unlike the optional fields of an item, these are set even when they are zero, so a message that
// is used again keeps no older value in them.
void toMessage(const LevelDetail& detail, commonMessage::LevelDetail& message) {
    message.set_levelid(detail.levelId);
    message.set_star(detail.star);
    message.set_score(detail.score);
    message.set_failnumbeforewin(detail.failNumBeforeWin);
    message.set_failandescapenumbeforewin(detail.failAndEscapeNumBeforeWin);
    message.set_factfail(detail.factFail);
    message.set_difficulty(detail.difficulty);
}

WinRecord fromMessage(const commonMessage::WinLevel& message) {
    return {
        .levelId = message.levelid(),
        .fromStar = message.fromstar(),
        .toStar = message.tostar(),
        .highScore = message.highscore(),
        .time = message.time(),
    };
}

void toMessage(const WinRecord& win, commonMessage::WinLevel& message) {
    message.set_levelid(win.levelId);
    message.set_fromstar(win.fromStar);
    message.set_tostar(win.toStar);
    message.set_highscore(win.highScore);
    message.set_time(win.time);
}

FailRecord fromMessage(const commonMessage::FailLevel& message) {
    return {
        .levelId = message.levelid(),
        .failNumBeforeWin = message.failnumbeforewin(),
        .failAndEscapeNumBeforeWin = message.failandescapenumbeforewin(),
        .factFail = message.factfail(),
        .difficulty = message.difficulty(),
    };
}

void toMessage(const FailRecord& fail, commonMessage::FailLevel& message) {
    message.set_levelid(fail.levelId);
    message.set_failnumbeforewin(fail.failNumBeforeWin);
    message.set_failandescapenumbeforewin(fail.failAndEscapeNumBeforeWin);
    message.set_factfail(fail.factFail);
    message.set_difficulty(fail.difficulty);
}

AccountSum fromMessage(const commonMessage::AccountSum& message) {
    return {
        .number = message.number(),
        .gold = static_cast<int>(message.gold()),
        .silver = static_cast<int>(message.silver()),
        .items = fromMessages(message.items()),
    };
}

void toMessage(const AccountSum& sum, commonMessage::AccountSum& message) {
    message.set_number(sum.number);
    message.set_gold(sum.gold);
    message.set_silver(sum.silver);
    // toMessages only appends. Without this, a message that is filled twice would hold the items
    // of both times.
    message.clear_items();
    toMessages(sum.items, *message.mutable_items());
}

// Items with the ids 5, 7, 5 become two lists: 5 with the first and third item in that order, and
// 7 with the second. recordsOf keeps the order 5, 7, 5 instead.
ItemLists fromMessages(const ItemMessages& messages) {
    ItemLists lists;
    for (const commonMessage::Item& message : messages)
        lists[message.itemid()].push_back(fromMessage(message));
    return lists;
}

std::vector<ItemRecord> recordsOf(const ItemMessages& messages) {
    std::vector<ItemRecord> items;
    for (const commonMessage::Item& message : messages)
        items.push_back(fromMessage(message));
    return items;
}

// The key of a list isn't written, only each record's own itemId, so the two must agree for
// fromMessages to rebuild the same lists. An empty list leaves no trace.
void toMessages(const ItemLists& lists, ItemMessages& messages) {
    for (const auto& [itemId, records] : lists)
        for (const ItemRecord& record : records)
            toMessage(record, *messages.Add());
}

std::set<int> fromFlags(const FlagList& flags) {
    std::set<int> numbers;
    for (int i = 0; i < flags.size(); ++i)
        if (flags[i])
            numbers.insert(i + 1);
    return numbers;
}

// Expects numbers from 1 upwards and an empty list of flags, since flags that are already true
// would stay so.
void toFlags(const std::set<int>& numbers, FlagList& flags) {
    // The highest number decides the length: 1 and 3 make three flags, of which the first and
    // third are then set. An empty set has no highest number to read.
    if (!numbers.empty())
        flags.Resize(*numbers.rbegin(), false);
    for (const int number : numbers)
        flags.Set(number - 1, true);
}
