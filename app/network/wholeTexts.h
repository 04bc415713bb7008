// An old phone may hand over halves of characters, in what its player types or in its own name. With one of
// them in a text, the servers could read nothing of the message.
#pragma once

#include <string>

namespace google::protobuf {
class Message;
}

// The message as it is sent: without halves of characters.
std::string wholeBytesOf(const google::protobuf::Message& message);
