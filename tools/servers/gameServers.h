// The game's servers, as far as the game needs them to be tried out: the login server, the game server and
// the web port that takes reports of use. They speak the real protocol, and can be told to fail in many ways.
//
//     GameServers servers({});
//     servers.setFault(Fault::SILENT, "synchronizeRequest");
//
// They run on a thread of their own. `defineMethods` names the rules of every method.
#pragma once

#include "tools/servers/accounts.h"
#include "tools/servers/calendar.h"
#include "tools/servers/friends.h"
#include "tools/servers/gifts.h"
#include "tools/servers/serverLoop.h"
#include "tools/servers/store.h"

#include <filesystem>
#include <functional>
#include <map>
#include <string>

struct WireMessage;

enum class Fault {
    NONE,
    SILENT,
    LATE, // after the game has given up
    CUT,  // the connection ends in the middle of the reply
    GARBAGE,
    UNKNOWN,  // a message that the game doesn't know
    TOO_LONG, // one without end
    TWICE,
    REFUSED,
    IMPOSSIBLE, // a reply whose numbers can't be
    MERGE_OK,   // the last three: whatever the outcome of a synchronisation is
    MERGE_FAIL,
    OVERRIDE,
};

class GameServers {
public:
    struct Settings {
        std::filesystem::path accounts; // the file; empty: they are forgotten at the end
        int loginPort = 0;
        int webPort = 0;          // these two: 0 is any that is free
        Certificate certificate;  // empty: the connections are plain
        double lateness = 6;      // seconds; the game waits for five
        bool isSale = false;      // some goods cost half
        std::string offer;        // the pack that everybody is offered; empty: each in its turn
        double dayLength = 86400; // seconds
        // Hears of every message and web request, on the servers' thread.
        std::function<void(std::string_view name, const std::string& content)> hear;
    };
    explicit GameServers(Settings usedSettings);

    int loginPort() const { return ports.login; }
    int webPort() const { return ports.web; }

    // What goes wrong from now on: everywhere, or with the messages of one method ("login", "gameServerLogin"
    // and "web" are also names).
    void setFault(Fault fault, const std::string& method = "");
    // Looks at the accounts or changes them, while the servers hold still.
    void visit(const std::function<void(Accounts&)>& work);
    // Who plays behind a social id has been here for days.
    void liveThroughDays();
    // It is tomorrow.
    void passMidnight() {
        loop.run([this] { calendar.skip(1); });
    }
    void closeConnections() { loop.closeAll(); }

private:
    using Message = google::protobuf::Message;
    struct Visitor;
    struct Method {
        std::string name;
        std::unique_ptr<Message> request;
        std::unique_ptr<Message> response;
        std::function<void(serverData::Account&, const Message&, Message&)> answer;
    };
    template <typename Definition, typename Answer>
    void define(const Definition& definition, Answer answer);
    void defineMethods();
    void defineFriends();

    void receive(Peer& peer, std::string_view bytes, void (GameServers::*take)(Peer&, const WireMessage&));
    void takeLogin(Peer& peer, const WireMessage& message);
    void takeMessage(Peer& peer, const WireMessage& message);
    static void takeReport(serverData::Account& account, const WireMessage& message);
    void takeWebRequest(Peer& peer, std::string_view bytes);
    // "/payment?orderId=…", from the payment service
    bool takePaymentNotice(std::string_view path);
    static void deliver(Peer& peer, const serverData::Account& account);
    void reply(Peer& peer, const WireMessage& request, std::string_view name, Message& response);
    Fault faultOf(std::string_view name) const;
    void hear(std::string_view name, const std::string& content) const;

    const Settings settings;
    const GoodsStore store{settings.isSale};
    const Gifts gifts{settings.offer};
    Calendar calendar{settings.dayLength};
    Accounts accounts;
    Friends friends{accounts};
    std::map<uint32_t, Method> methods;       // by the id of the request
    std::map<std::string, int64_t> authCodes; // each good for one login
    std::map<std::string, Fault, std::less<>> faults;
    struct {
        int login = 0, game = 0, web = 0;
    } ports;
    ServerLoop loop; // the last: it ends before what its thread uses
};
