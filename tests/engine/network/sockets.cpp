/*
 * Drives the engine's socket client against real servers that a ServerLoop runs on this machine. A
 * test opens a socket and sends messages whose id picks the server's behaviour in `answer`. It
 * then runs frames until the callbacks have written what it waits for. They append "ready",
 * "<request> <content>" or "closed: <reason>" to the shared `notes`, so that one list shows both
 * what was told and in which order. Tests that open several sockets clear `notes` before opening
 * the next.
 */
#include "engine/network/sockets.h"

#include "tests/engine/engineTest.h"
#include "tests/engine/network/certificates.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr uint32_t ECHO = 1;     // the server sends the message back
constexpr uint32_t FAREWELL = 2; // the server answers three times, and closes the connection
constexpr uint32_t NONSENSE = 3; // the server sends something that isn't a message
constexpr uint32_t CUT = 4;      // the server closes the connection in the middle of an answer
// the server answers with one byte of content more than a message may have
constexpr uint32_t TOO_LONG = 5;

class SocketTest : public EngineTest {
protected:
    SocketTest() {
        // This server ignores what it gets. Only the port of the second one is kept, so the tests
        // talk to `answer`.
        loop.listen([](Peer&, std::string_view) {});
        port = loop.listen(answer);
    }

    static void answer(Peer& peer, std::string_view bytes) {
        // A message may arrive in pieces, and several may arrive at once. The reader therefore
        // stays with the connection from one call to the next; a new one here would lose the
        // beginning of a message.
        if (!peer.memory)
            peer.memory = std::make_shared<WireReader>();
        WireReader& reader = *static_cast<WireReader*>(peer.memory.get());
        reader.add(bytes);
        while (const auto message = reader.next()) {
            const std::string wire = toWire(*message);
            switch (message->id) {
            case ECHO:
                peer.send(wire);
                break;
            case FAREWELL:
                peer.send(wire + wire + wire);
                peer.closeWhenSent();
                break;
            case NONSENSE:
                peer.send("GET / HTTP/1.1\r\n\r\n");
                break;
            case CUT:
                // With its last byte missing, the message isn't complete, so the client has
                // nothing to tell but the end.
                peer.send(std::string_view(wire).substr(0, wire.size() - 1));
                peer.closeWhenSent();
                break;
            case TOO_LONG:
                peer.send(toWire({.content = std::string(LONGEST_MESSAGE + 1, 'x')}));
                break;
            }
        }
        // Once the bytes have stopped making sense, no later message can be found in them.
        if (reader.isBroken())
            peer.closeWhenSent();
    }

    void open(SocketAddress address) {
        // The assignment destroys the socket of an earlier case, but only after the new one has
        // been made.
        socket = machine.sockets.connect(
            std::move(address),
            {.onReady = note("ready"),
             .onMessage =
                 [this](const WireMessage& message) {
                     notes.push_back(std::to_string(message.request) + " " + message.content);
                 },
             .onClosed = [this](const std::string& reason) { notes.push_back("closed: " + reason); }});
    }

    ServerLoop loop;
    int port = 0;
    std::unique_ptr<Socket> socket;
};

TEST_F(SocketTest, MessagesTravelBothWaysInTheirOrder) {
    open({.host = "localhost", .port = port});
    const std::string large(LONGEST_MESSAGE, 'x');
    socket->send({ECHO, 1, "first"}); // waits until the connection is ready
    EXPECT_THAT(notes, ElementsAre());
    framesUntil([&] { return notes.size() == 2; });
    // Exactly LONGEST_MESSAGE is still allowed; TOO_LONG tries one byte more.
    socket->send({ECHO, 2, large});
    // The length must be given, or the string would end before its zero byte. The highest request
    // number would show up as -1 if it were read with a sign.
    socket->send({ECHO, 0xFFFFFFFF, std::string("\0\n", 2)});
    framesUntil([&] { return notes.size() == 4; });
    EXPECT_THAT(notes, ElementsAre("ready", "1 first", "2 " + large, "4294967295 " + std::string("\0\n", 2)));
}

TEST_F(SocketTest, WhatHasArrivedIsToldBeforeTheEnd) {
    struct Case {
        uint32_t id;
        int answers;
        std::string reason; // a part of the text
    };
    for (const Case& each : {Case{FAREWELL, 3, "closed"},
                             {CUT, 0, "closed"},
                             {NONSENSE, 0, "messages"},
                             {TOO_LONG, 0, "messages"}}) {
        SCOPED_TRACE(each.id);
        notes.clear();
        open({.host = "127.0.0.1", .port = port});
        socket->send({each.id, 7, "x"});
        framesUntil([&] { return !notes.empty() && notes.back().starts_with("closed"); });
        // For FAREWELL, 3 answers make 4 entries, and the first is overwritten: "ready", "7 x", "7
        // x", "7 x". The notes must have one more, the reason for the end, which is compared
        // separately and then taken off.
        std::vector<std::string> expected(each.answers + 1, "7 x");
        expected[0] = "ready";
        ASSERT_EQ(notes.size(), expected.size() + 1);
        EXPECT_THAT(notes.back(), HasSubstr(each.reason));
        notes.pop_back();
        EXPECT_EQ(notes, expected);
    }
}

TEST_F(SocketTest, NothingComesFromALineThatWasLetGo) {
    open({.host = "127.0.0.1", .port = port});
    framesUntil([&] { return !notes.empty(); });
    socket->send({FAREWELL, 1, "late"});
    // After this, the answers have arrived and wait for the next frame.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    // Nothing has run a frame since the answers came, so they are still untold. Letting go of the
    // socket must drop them, and the end of the connection too.
    socket.reset();
    frames(3);
    EXPECT_THAT(notes, ElementsAre("ready"));
}

TEST_F(SocketTest, ALineThatNeverStandsEndsOnce) {
    for (const char* host : {"127.0.0.1", "no such name", ""}) {
        notes.clear();
        open({.host = host, .port = 1});
        framesUntil([&] { return !notes.empty(); });
        // The first note has come; these frames would bring out a second one.
        frames(3);
        EXPECT_THAT(notes, ElementsAre(HasSubstr("closed: "))) << host;
    }
}

TEST_F(SocketTest, OnlyServersWithTheRightCertificateAreSpokenTo) {
    const Certificate authority = makeAuthority("Makers");
    // It has the same name as the real authority, so comparing names wouldn't tell them apart.
    const Certificate stranger = makeAuthority("Makers");
    struct Case {
        const char* what;
        int port;
        bool isTrusted;
    };
    const Case cases[] = {
        {"the right one", loop.listen(answer, 0, makeCertificate("127.0.0.1", authority)), true},
        {"of another authority", loop.listen(answer, 0, makeCertificate("127.0.0.1", stranger)), false},
        {"for another server", loop.listen(answer, 0, makeCertificate("127.0.0.2", authority)), false},
        {"none", port, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        notes.clear();
        open({.host = "127.0.0.1", .port = each.port, .authority = authority.certificate});
        // This is sent before the connection is ready. With a wrong certificate there must be no
        // "ready" and no answer, just the end.
        socket->send({FAREWELL, 1, "secret"});
        framesUntil([&] { return !notes.empty() && notes.back().starts_with("closed"); });
        if (each.isTrusted)
            EXPECT_THAT(notes, ElementsAre("ready", "1 secret", "1 secret", "1 secret", HasSubstr("closed")));
        else
            EXPECT_THAT(notes, ElementsAre(HasSubstr("closed")));
    }
}

} // namespace
