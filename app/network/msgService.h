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
        std::string socialId;  // empty for a guest
        bool isSynced = false; // whether the servers may have heard of his record before
        int64_t accountId = 0;
    };
    // Asked at each login for the player who logs in.
    std::function<Player()> askPlayer;
    // Receives the player's account id, and whether his social id has taken over the phone's guest. The
    // servers repeat that until the phone has synchronised. The login waits until `goOn` is called.
    std::function<void(int64_t accountId, bool isNewSocialId, std::function<void()> goOn)> accountHandler;

    // Receives whether the login succeeded. It may start the next login.
    std::function<void(bool isLogined)> loginHandler;
    // Called after the login: with each message, and once when the connection is lost.
    std::function<void(const WireMessage& message)> recvHandler;
    std::function<void()> lossHandler;

    // Closes the connection. No handler is called for it any more.
    void init();
    bool isLogined() const { return state == State::LOGINED_GS; }
    // Only allowed while disconnected.
    void login();
    // Only allowed while logged in.
    void sendMsg(uint32_t id, uint32_t request, const google::protobuf::Message& message);

private:
    // Connects to one of the two servers, and gives up when the login there takes too long.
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
    std::string authCode; // the login server gives it out, the game server asks for it
};
