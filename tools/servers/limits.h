// How much a phone may send at once. A forged request could otherwise stop the servers for minutes.
#pragma once

namespace google::protobuf {
class Message;
}
namespace serverData {
class Account;
}

bool holdsTooMuch(const google::protobuf::Message& request, const serverData::Account& account);
