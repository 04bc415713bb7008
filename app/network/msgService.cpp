#include "app/network/msgService.h"

#include "app/boot/bootloader.h"
#include "app/boot/environment.h"
#include "app/messages/rpcEnum.h"
#include "app/network/platformConfig.h"
#include "app/network/replyCheck.h"
#include "app/network/rpcDefine.h"
#include "app/network/wholeTexts.h"
#include "engine/engine.h"
#include "messages/client2server.pb.h"

#include <fmt/format.h>

#include <algorithm>

using namespace clientToServerMsg;

namespace {

constexpr double LONGEST_LOGIN = 5; // seconds for connecting and logging in, at each of the two servers

// Whether the text is a plain host name or number. Anything else could turn the address into another one.
bool isHost(std::string_view host) {
    return !host.empty() && std::ranges::all_of(host, [](unsigned char letter) {
        return std::isalnum(letter) ||
               std::string_view(".-:[]").find(static_cast<char>(letter)) != std::string_view::npos;
    });
}

} // namespace

void MsgService::init() {
    socket.reset();
    waiting.stop();
    authCode.clear();
    state = State::DISCONNECTED;
}

void MsgService::login() {
    require(!socket, "GSINFO already connected!");
    state = State::CONNECTTING_GSINFO;
    const Environment& servers = environment();
    connect({.host = servers.gsinfoIp, .port = servers.gsinfoPort}, &MsgService::sendLogin);
}

void MsgService::connect(SocketAddress address, void (MsgService::*onReady)()) {
    waiting.stop();
    waiting = engine().timers.after(LONGEST_LOGIN, [this] { lose("the server doesn't answer"); });
    address.authority = bootloader().serverAuthority();
    socket = engine().sockets.connect(std::move(address),
                                      {.onReady = [this, onReady] { (this->*onReady)(); },
                                       .onMessage = [this](const WireMessage& message) { receive(message); },
                                       .onClosed = [this](const std::string& reason) { lose(reason); }});
}

void MsgService::sendLogin() {
    state = State::LOGINING_GSINFO;
    const Player player = askPlayer();
    LoginRequest request;
    request.set_deviceid(player.deviceId);
    request.set_fbid(player.socialId);
    request.set_issynced(player.isSynced);
    request.set_pftype(platformConfig().pfID);
    request.set_version(bootloader().getVersion().text());
    logLine("登陆gsInfo");
    sendMsg(loginMsgId::loginRequest, 0, request);
}

void MsgService::sendGameServerLogin() {
    state = State::LOGINING_GS;
    GameServerLoginRequest request;
    request.set_authcode(std::exchange(authCode, {}));
    request.set_accountid(askPlayer().accountId);
    request.set_pftype(platformConfig().pfID);
    request.set_version(bootloader().getVersion().text());
    logLine("登陆gs");
    sendMsg(loginMsgId::gameServerLoginRequest, 0, request);
}

void MsgService::sendMsg(uint32_t id, uint32_t request, const google::protobuf::Message& message) {
    socket->send({id, request, wholeBytesOf(message)});
}

void MsgService::receive(const WireMessage& message) {
    if (state == State::LOGINED_GS)
        return recvHandler(message);
    if (state == State::LOGINING_GSINFO && message.id == loginMsgId::loginResponse)
        return onLoginResponse(message);
    if (state == State::LOGINING_GS && message.id == loginMsgId::gameServerLoginResponse)
        return onGameServerLoginResponse(message);
    // For example goods that the servers send without being asked. They come again after the login.
    logLine(fmt::format("Message {} comes during the login, and is ignored", message.id));
}

void MsgService::onLoginResponse(const WireMessage& message) {
    LoginResponse response;
    const bool isRead = response.ParseFromString(message.content);
    if (isRead && response.errorcode() != static_cast<int>(ErrorCode::SUCCESS))
        return endLogin(fmt::format("登陆gsInfo失败: error code {}", response.errorcode()));
    if (!isRead || !settleReply(response).empty() || response.accountid() == 0 || response.port() == 0 ||
        !isHost(response.ip()))
        return endLogin("登陆gsInfo失败: the reply can't be");
    socket.reset();
    waiting.stop();
    authCode = response.authcode();
    logLine("登陆gsInfo成功");
    state = State::CONNECTTING_GS;
    accountHandler(response.accountid(), response.isnewfbid(), [this, response] {
        connect({.host = response.ip(), .port = response.port()}, &MsgService::sendGameServerLogin);
    });
}

void MsgService::onGameServerLoginResponse(const WireMessage& message) {
    GameServerLoginResponse response;
    if (!response.ParseFromString(message.content) ||
        response.errorcode() != static_cast<int>(ErrorCode::SUCCESS))
        return endLogin(fmt::format("登陆gs失败: error code {}", response.errorcode()));
    waiting.stop();
    state = State::LOGINED_GS;
    logLine("登陆gs成功");
    loginHandler(true);
}

void MsgService::lose(const std::string& reason) {
    const bool isLoginServer = state == State::CONNECTTING_GSINFO || state == State::LOGINING_GSINFO;
    const std::string line = (isLoginServer ? "断开gsInfo: " : "断开gs: ") + reason;
    if (!isLogined())
        return endLogin(line);
    logLine(line);
    init();
    lossHandler();
}

void MsgService::endLogin(const std::string& line) {
    logLine(line);
    init();
    loginHandler(false);
}
