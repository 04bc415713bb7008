// Checks that the test servers survive whatever a client sends.
#include "engine/network/wire.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"
#include "tools/servers/items.h"
#include "tools/servers/limits.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <limits>
#include <list>

using namespace clientToServerMsg;
using google::protobuf::FieldDescriptor;

namespace {

// Sets every number to `value`, and adds one entry to every list.
void fill(google::protobuf::Message& message, int value) {
    const auto& reflection = *message.GetReflection();
    const auto& type = *message.GetDescriptor();
    for (int i = 0; i < type.field_count(); ++i) {
        const FieldDescriptor* const field = type.field(i);
        const bool isList = field->is_repeated();
        if (field->message_type() == &type)
            continue; // it would never end
        if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE)
            fill(*(isList ? reflection.AddMessage(&message, field)
                          : reflection.MutableMessage(&message, field)),
                 value);
        else if (field->cpp_type() == FieldDescriptor::CPPTYPE_INT32)
            isList ? reflection.AddInt32(&message, field, value)
                   : reflection.SetInt32(&message, field, value);
        else if (field->cpp_type() == FieldDescriptor::CPPTYPE_INT64)
            isList ? reflection.AddInt64(&message, field, value)
                   : reflection.SetInt64(&message, field, value);
    }
}

TEST_F(OnlineTest, ImpossibleNumbersDoNoHarm) {
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    phone.sync();
    int answers = 0;
    const auto ask = [&]<typename Request, typename Response>(const RpcMethod<Request, Response>& method,
                                                              int value) {
        SCOPED_TRACE(std::string(method.name) + " " + std::to_string(value));
        Request request;
        fill(request, value);
        const int before = answers;
        rpcService().act(method, request, [&](const Response&) { ++answers; });
        EXPECT_TRUE(phone.waitFor([&] { return answers > before; }, 0.001));
    };
    for (const int value : {0, -1, 1, 2'000'000'000, std::numeric_limits<int>::min()}) {
        const auto askAll = [&](const auto&... methods) { (ask(methods, value), ...); };
        askAll(rpc::synchronizeRequest, rpc::synchronizeLevelRequest, rpc::synchronizeCityInfoRequest,
               rpc::addFriendRequest, rpc::recommendFriendRequest, rpc::removeFriendRequest,
               rpc::getFriendCityInfoRequest, rpc::getFriendLevelRank, rpc::procMailRequest,
               rpc::askFriendForStrengthRequest, rpc::getSigninAward2Request, rpc::getTaskRewardRequest,
               rpc::starAwardRequest, rpc::buyItem, rpc::getPushGiftRequest, rpc::getNewbieGiftRequest,
               rpc::getCityRewardRequest, rpc::getCityLevelOneRewardRequest, rpc::reduceBuildCdRequest,
               rpc::infiniteModeInviteRequest);
        InfiniteModeWin run;
        fill(run, value);
        rpcService().report(rpc::infiniteModeWinRequest, run);
    }
    EXPECT_EQ(phone.sync(), ErrorCode::SUCCESS);
}

// For each former start, the servers look through the bag.
TEST(Limits, HoldAnHonestPhoneButNoForgedOne) {
    const auto addItems = [](auto& message, int count) {
        for (int number = 1; number <= count; ++number)
            message.add_items()->set_itemid(itemIdOf("muChui"));
    };
    const struct {
        const char* phone;
        int starts, nested, items, itemsInAccount, wins;
        bool isForged;
    } cases[] = {
        {"a thousand starts without a network", 1000, 0, 700, 700, 500, false},
        {"a hundred, with a bag from many years", 100, 0, 30'000, 30'000, 500, false},
        {"a start within a start", 1, 1, 250, 250, 0, false},
        {"many starts", 19'000, 0, 0, 0, 0, true},
        {"many starts within a start", 1, 19'000, 0, 0, 0, true},
        {"many starts and items", 4000, 0, 40'000, 0, 0, true},
        {"many starts, and items from earlier messages", 4000, 0, 0, 80'000, 0, true},
        {"many items", 0, 0, 80'000, 0, 0, true},
        {"many wins", 0, 0, 0, 0, 20'001, true},
    };
    for (const auto& [phone, starts, nested, items, itemsInAccount, wins, isForged] : cases) {
        SynchronizeRequest request;
        addItems(request, items);
        addItems(*request.mutable_agreedsum(), items);
        for (int start = 0; start < starts; ++start)
            request.add_formerreports();
        for (int start = 0; start < nested; ++start)
            request.mutable_formerreports(0)->add_former();
        for (int win = 0; win < wins; ++win)
            request.add_changedwinlevel();
        serverData::Account account;
        addItems(account, itemsInAccount);
        EXPECT_EQ(holdsTooMuch(request, account), isForged) << phone;
    }
}

TEST_F(OnlineTest, ATooLongRequestIsRefusedAndTheGameGoesOn) {
    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    phone.sync();
    SynchronizeRequest request;
    request.set_phone(std::string(LONGEST_MESSAGE, 'x'));
    std::optional<ErrorCode> end;
    rpcService().act(rpc::synchronizeRequest, request,
                     [&](const SynchronizeResponse& reply) { end = errorCodeOf(reply); });
    EXPECT_TRUE(phone.waitFor([&] { return end.has_value(); }, 0.01));
    EXPECT_EQ(end, ErrorCode::IO_ERROR);
    EXPECT_EQ(phone.sync(), ErrorCode::SUCCESS);
}

TEST(Accounts, AFullDiskLeavesTheOldFile) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "accounts", beside = folder / "accounts.new";
    const auto saved = [&] { return Accounts(file).all.accounts_size(); };
    Accounts accounts(file);
    accounts.logIn("Ann", "");
    std::filesystem::create_symlink("/dev/full", beside); // no byte can be written there
    accounts.logIn("Bob", "");
    EXPECT_EQ(saved(), 1);
    EXPECT_FALSE(accounts.save()); // so that a payment isn't confirmed
    std::filesystem::remove(beside);
    EXPECT_TRUE(accounts.save());
    EXPECT_EQ(saved(), 2);
}

// A connection that the test controls, without a game.
class Line {
public:
    explicit Line(int port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(::connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        const timeval longestWait{5, 0};
        ::setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &longestWait, sizeof longestWait);
    }
    ~Line() { close(); }

    bool send(const std::string& text) const {
        return ::send(socket, text.data(), text.size(), MSG_NOSIGNAL) > 0;
    }
    std::string receive() const {
        char text[16] = "";
        return {text, static_cast<size_t>(std::max<ssize_t>(::recv(socket, text, sizeof text, 0), 0))};
    }
    void end() const { ::shutdown(socket, SHUT_RDWR); }
    void close() { ::close(std::exchange(socket, -1)); }

private:
    int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
};

TEST(ServerLoop, WhoNeverReadsLocksNobodyOut) {
    ServerLoop loop;
    const int port = loop.listen([](Peer& peer, std::string_view bytes) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1)); // until then, more data has arrived
        peer.send(bytes);
    });
    const Line deaf(port);
    std::thread sending([&] {
        const std::string much(1 << 20, 'x');
        while (deaf.send(much))
            continue;
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    const Line other(port);
    other.send("hello");
    EXPECT_EQ(other.receive(), "hello");
    deaf.end();
    sending.join();
}

// Otherwise, a stranger with many silent connections keeps all players out.
TEST(ServerLoop, StrangersMakeRoomFirst) {
    ServerLoop loop(3);
    const int port = loop.listen([](Peer& peer, std::string_view bytes) {
        peer.isKnown = peer.isKnown || bytes == "login";
        peer.send(bytes);
    });
    const Line player(port);
    player.send("login");
    EXPECT_EQ(player.receive(), "login");
    const Line silent[] = {Line(port), Line(port), Line(port), Line(port)};
    for (const Line* const line : {&silent[3], &player}) {
        line->send("hello");
        EXPECT_EQ(line->receive(), "hello");
    }
    EXPECT_EQ(silent[0].receive(), "");

    std::list<Line> others;
    for (int number = 0; number < 3; ++number) {
        others.emplace_back(port).send("login");
        EXPECT_EQ(others.back().receive(), "login");
    }
    EXPECT_EQ(player.receive(), "") << "the oldest one, if all have logged in";
}

TEST(ServerLoop, TellsEverybodyWhileSomebodyLeaves) {
    ServerLoop loop;
    const int port = loop.listen(
        [&](Peer&, std::string_view bytes) { loop.forEachPeer([&](Peer& peer) { peer.send(bytes); }); });
    Line leaving(port), listening(port), speaking(port);
    // Waits until the loop knows all of them.
    for (const Line* const line : {&leaving, &listening, &speaking}) {
        line->send("?");
        line->receive();
    }
    loop.run([&] { // both happen before the loop checks the connections again
        leaving.close();
        speaking.send("hello");
    });
    std::string heard;
    while (heard.find("hello") == heard.npos) {
        const std::string more = listening.receive();
        ASSERT_NE(more, "");
        heard += more;
    }
}

} // namespace
