// The game's one connection to its servers. It logs in at the login server, which names the game server, and
// then there; from then on messages flow. What they mean is RpcService's business, its only user.
//
// What proves who plays (the device code, the social id and the code that the login server hands out) travels
// here and nowhere else: not into the log, nor into an address.
#pragma once

#include "engine/core/timers.h"
#include "engine/network/sockets.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace google::protobuf {
class Message;
}

class MsgService {
public:
    enum class State {
        DISCONNECTED,
        CONNECTTING_GSINFO, // the login server
        LOGINING_GSINFO,
        CONNECTTING_GS, // the game server
        LOGINING_GS,
        LOGINED_GS,
    };

    struct Player {
        std::string deviceId;
        std::string socialId; // empty for a guest
        int64_t accountId = 0;
    };
    // Who logs in.
    std::function<Player()> askPlayer;
    // Hears which account that is, and whether the servers had never seen its social id before.
    std::function<void(int64_t accountId, bool isNewSocialId)> accountHandler;

    // Hears how a login ended. It may begin the next one.
    std::function<void(bool isLogined)> loginHandler;
    // Hear what comes after that: messages, and once that there will be no more.
    std::function<void(const WireMessage& message)> recvHandler;
    std::function<void()> lossHandler;

    // Closes what is open; nothing of it is heard any more.
    void init();
    bool isLogined() const { return state == State::LOGINED_GS; }
    // Only while disconnected.
    void login();
    // Only while logged in.
    void sendMsg(uint32_t id, uint32_t request, const google::protobuf::Message& message);

private:
    // One of the two servers, and the time that its login may take.
    void connect(SocketAddress address, void (MsgService::*onReady)());
    void sendLogin();
    void sendGameServerLogin();
    void receive(const WireMessage& message);
    void onLoginResponse(const WireMessage& message);
    void onGameServerLoginResponse(const WireMessage& message);
    void lose(const std::string& reason);
    void endLogin(const std::string& line);

    State state = State::DISCONNECTED;
    std::unique_ptr<Socket> socket;
    Timer waiting;
    std::string authCode; // from the login server, for the game server
};
