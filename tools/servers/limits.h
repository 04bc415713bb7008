// How much a phone may send at once. A forged request could otherwise stop the servers for minutes, and fill
// the file with the accounts.
#pragma once

#include <cstddef>

namespace google::protobuf {
class Message;
}

// In bytes. After a thousand starts without the servers, a phone sends 214 KB.
constexpr size_t LONGEST_REQUEST = 512 << 10;

bool holdsTooMuch(const google::protobuf::Message& request);
