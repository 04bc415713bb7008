// Converts between the game's plain records and the messages in which they are saved and sent. Only for
// source files that read and write messages: the generated header costs the compiler a second.
#pragma once

#include "app/models/account/playerRecord.h"
#include "app/models/levels/levelRecords.h"
#include "messages/commonMessage.pb.h"

#include <set>

ItemRecord fromMessage(const commonMessage::Item& message);
LevelDetail fromMessage(const commonMessage::LevelDetail& message);
WinRecord fromMessage(const commonMessage::WinLevel& message);
FailRecord fromMessage(const commonMessage::FailLevel& message);

void toMessage(const ItemRecord& item, commonMessage::Item& message);
void toMessage(const LevelDetail& detail, commonMessage::LevelDetail& message);
void toMessage(const WinRecord& win, commonMessage::WinLevel& message);
void toMessage(const FailRecord& fail, commonMessage::FailLevel& message);

AccountSum fromMessage(const commonMessage::AccountSum& message);
void toMessage(const AccountSum& sum, commonMessage::AccountSum& message);

using ItemMessages = google::protobuf::RepeatedPtrField<commonMessage::Item>;
ItemLists fromMessages(const ItemMessages& messages);
void toMessages(const ItemLists& lists, ItemMessages& messages);
// Returns the items in the order of the messages.
std::vector<ItemRecord> recordsOf(const ItemMessages& messages);

// As a message, a set of numbers is a list of truth values: the first one stands for 1.
using FlagList = google::protobuf::RepeatedField<bool>;
std::set<int> fromFlags(const FlagList& flags);
void toFlags(const std::set<int>& numbers, FlagList& flags);
