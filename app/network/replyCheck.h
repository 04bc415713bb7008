// A server may give and take gold, items and levels; it can't do more. What it sends is looked at before
// anything believes it.
#pragma once

#include <string>

namespace google::protobuf {
class Message;
}

// What in this message can't be, such as "star: 4"; empty when all is possible.
std::string impossibleValue(const google::protobuf::Message& message);
