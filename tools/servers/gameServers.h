// The game's servers, with everything that is needed to try out the game: the login server, the game server,
// and the web port for reports. They use the real protocol, and can be made to fail in many ways.
//
//     GameServers servers({});
//     servers.setFault(Fault::SILENT, "synchronizeRequest");
//
// They run on a separate thread. `defineMethods` lists the function for every method.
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
    LATE, // answers after the game has given up
    CUT,  // closes the connection in the middle of the reply, or after a report
    GARBAGE,
    UNKNOWN,  // sends a message that the game doesn't know
    TOO_LONG, // sends a message that never ends
    TWICE,
    REFUSED,
    IMPOSSIBLE, // sends a reply with impossible numbers
    MERGE_OK,   // this and the next two set the result of every synchronisation
    MERGE_FAIL,
    OVERRIDE,
};

class GameServers {
public:
    struct Settings {
        std::filesystem::path accounts; // file with the accounts; without it, they are lost at the end
        int loginPort = 0;
        int webPort = 0;          // with 0, any free ports are used
        Certificate certificate;  // without it, connections aren't encrypted
        double lateness = 6;      // seconds until a LATE answer; the game waits for five
        bool isSale = false;      // some goods are sold at half price
        std::string offer;        // the pack that is offered to everybody; when empty, the packs take turns
        double dayLength = 86400; // seconds
        // Called for every message and web request, on the servers' thread.
        std::function<void(std::string_view name, const std::string& content)> hear;
    };
    explicit GameServers(Settings usedSettings);

    int loginPort() const { return ports.login; }
    int webPort() const { return ports.web; }

    // Sets what goes wrong from now on: for all messages, or for those of one method. "login",
    // "gameServerLogin" and "web" are also possible names.
    void setFault(Fault fault, const std::string& method = "");
    // Reads or changes the accounts while the servers are paused.
    void visit(const std::function<void(Accounts&)>& work);
    // Gives social players the progress of several days.
    void liveThroughDays();
    // Lets the next day begin.
    void passMidnight() {
        loop.run([this] { calendar.skip(1); });
    }
    void closeConnections() { loop.closeAll(); }
    void sendLateAnswers() { loop.hurry(); }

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
    void takeReport(serverData::Account& account, const WireMessage& message) const;
    void takeWebRequest(Peer& peer, std::string_view bytes);
    // Handles a request such as "/payment?orderId=…" from the payment service. Returns the answer's status.
    std::string_view takePaymentNotice(std::string_view path);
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
    std::map<uint32_t, Method> methods; // by the id of the request
    struct Admission {
        int64_t accountId = 0;  // 0 until the login
        bool isBinding = false; // the phone was told that its guest has become the social player
    };
    std::map<std::string, Admission> authCodes; // each can be used for one login
    std::map<std::string, Fault, std::less<>> faults;
    struct {
        int login = 0, game = 0, web = 0;
    } ports;
    ServerLoop loop; // must be the last member: its thread uses the others, so it has to end first
};
