// Checks what the servers send before anything uses it. A wrong or forged reply may then cost or bring gold,
// items and levels, but can't do any other harm.
#pragma once

#include <string>

namespace google::protobuf {
class Message;
}

// The most stars that a city may have, in replies and in the player's file.
constexpr int MOST_CITY_STARS = 1'000'000;

// Describes a value that can't be right, such as "star: 4"; empty when all are possible. What is only shown,
// such as the name of a friend, is shortened instead.
std::string settleReply(google::protobuf::Message& message);
