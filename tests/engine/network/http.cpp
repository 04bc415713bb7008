/*
 * Tests HTTP requests against a small server in the test, which gives a fixed answer for each
 * path. A request returns a Connection at once, and its callback comes in a later frame, so the
 * tests run frames until something has arrived. Dropping the Connection cancels the callback,
 * while getDetached() needs none. Answers go either into the response's text or into a file, and a
 * file may only appear once it is complete.
 */
#include "engine/network/http.h"

#include "engine/files/files.h"
#include "tests/engine/engineTest.h"
#include "tests/engine/network/testServer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Promises 100 bytes but holds 4, so a client has to wait for more or notice the end.
const std::string HALF_ANSWER = "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";

class HttpTest : public EngineTest {
protected:
    HttpResponse get(HttpRequest request) {
        std::vector<HttpResponse> responses;
        const Connection connection = machine.http.get(
            std::move(request), [&](const HttpResponse& response) { responses.push_back(response); });
        // The callback must not run inside get(), or callers would be called back before they hold
        // the connection.
        EXPECT_THAT(responses, IsEmpty());
        framesUntil([&] { return !responses.empty(); });
        // A few more frames, so that a second call of the callback would be caught.
        frames(3);
        EXPECT_EQ(responses.size(), 1u);
        return responses.empty() ? HttpResponse() : responses[0];
    }

    // With true the server keeps the connection open after its answer, without it the connection
    // ends. So "/cut" breaks off, while "/stalls" sends the same half and then goes quiet.
    TestServer server{{
        {"/text", {TestServer::ok("{\"a\": 1}")}},
        {"/moved", {"HTTP/1.1 302 Found\r\nLocation: /text\r\nContent-Length: 0\r\n\r\n"}},
        {"/toFile", {"HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n"}},
        {"/missing", {"HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone"}},
        {"/large", {TestServer::ok(std::string(5000, 'x'))}},
        {"/cut", {HALF_ANSWER}},
        {"/stalls", {HALF_ANSWER, true}},
        {"/silent", {"", true}},
        {"/nonsense", {"what?\r\n\r\n"}},
    }};
    const Files::Path file = machine.files.writable / "download/bundle.zip";
};

TEST_F(HttpTest, EveryRequestHasOneEnd) {
    struct Case {
        std::string url;
        int status;
        std::string text;
        std::string error; // a part of the message; empty when there is no error
    };
    // "rotocol" leaves out the first letter, so it fits whether the message writes it large or
    // small. A 404 is an answer and not an error, though isOk() is false for it. A redirect to a
    // file address must not be followed, and its 302 is what remains.
    const Case cases[] = {
        {server.url("/text"), 200, "{\"a\": 1}", ""},
        {server.url("/moved"), 200, "{\"a\": 1}", ""},
        {server.url("/missing"), 404, "gone", ""},
        {server.url("/large"), 200, "", "larger than 4000 bytes"},
        {server.url("/cut"), 200, "", "partial"},
        {server.url("/stalls"), 200, "", "silent"},
        {server.url("/silent"), 0, "", "silent"},
        {server.url("/toFile"), 302, "", "rotocol"},
        {server.url("/nonsense"), 0, "", "rotocol"},
        {"http://127.0.0.1:1/", 0, "", "connect"},
        {"file:///etc/hostname", 0, "", "rotocol"},
        {"", 0, "", "URL"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.url);
        const bool isSilent = each.error == "silent";
        for (const bool asFile : {false, true}) {
            // The silent cases give up after 0.2 seconds to keep the test short. The others get
            // 60, so that a slow machine doesn't fail them. The limit of 4000 bytes is below the
            // 5000 of "/large" and above the rest.
            const HttpResponse response = get({.url = each.url,
                                               .file = asFile ? file : "",
                                               .mostSilence = isSilent ? 0.2 : 60,
                                               .mostBytes = 4000});
            if (!isSilent) // a busy machine gives up before the first half has come
                EXPECT_EQ(response.status, each.status);
            EXPECT_EQ(response.error.empty(), each.error.empty()) << response.error;
            EXPECT_THAT(response.error, HasSubstr(each.error));
            const bool isOk = each.error.empty() && each.status == 200;
            EXPECT_EQ(response.isOk(), isOk);
            EXPECT_EQ(response.text, asFile ? "" : each.text);
            // There must be no incomplete file, and nothing left of one.
            const auto names = machine.files.list(file.parent_path());
            // The bool is used as a count: one name when a file was asked for and all went well,
            // otherwise an empty list. So the text of a 404 isn't kept as a file either.
            EXPECT_EQ(names, std::vector<std::string>(asFile && isOk, "bundle.zip"));
            EXPECT_EQ(machine.files.read(file), asFile && isOk ? std::optional(each.text) : std::nullopt);
            // The next case uses the same path and must not find this file.
            machine.files.remove(file);
        }
    }
}

TEST_F(HttpTest, AFileOutsideIsRefused) {
    EXPECT_EQ(get({.url = server.url("/text"), .file = playerFolder / "../stray"}).error,
              "the file can't be written");
}

TEST_F(HttpTest, ProgressIsToldUntilAllHasCome) {
    std::vector<std::pair<uint64_t, uint64_t>> progress;
    get({.url = server.url("/large"), .file = file, .onProgress = [&](uint64_t bytes, uint64_t total) {
             progress.emplace_back(bytes, total);
         }});
    ASSERT_FALSE(progress.empty());
    // No limit is set here, so all 5000 bytes come, and the last call has to report the full size
    // as both numbers.
    EXPECT_EQ(progress.back(), std::pair(uint64_t(5000), uint64_t(5000)));
}

TEST_F(HttpTest, ACancelledDownloadCanBeginAgainAtOnce) {
    Connection cancelled = machine.http.get({.url = server.url("/stalls"),
                                             .file = file,
                                             .onProgress = [&](uint64_t, uint64_t) { note("half")(); }},
                                            [](const HttpResponse&) {});
    // Waits for the first progress, so the download is really under way when it is cancelled. The
    // second one then writes to the same path at once and must not be disturbed by what the first
    // had begun.
    framesUntil([&] { return !notes.empty(); });
    cancelled.disconnect();
    EXPECT_TRUE(get({.url = server.url("/text"), .file = file}).isOk());
    EXPECT_EQ(machine.files.read(file), "{\"a\": 1}");
}

TEST_F(HttpTest, LosingTheConnectionDropsTheCallback) {
    Connection lost =
        machine.http.get({.url = server.url("/text")}, [&](const HttpResponse&) { note("lost")(); });
    // The callback may use "inside" because it runs in a later frame, after the variable has been
    // set. Disconnecting from within the own callback has to work.
    Connection inside = machine.http.get({.url = server.url("/text")}, [&](const HttpResponse&) {
        note("kept")();
        inside.disconnect();
    });
    machine.http.getDetached({.url = server.url("/text")}, [&](const HttpResponse&) { note("detached")(); });
    machine.http.getDetached({.url = server.url("/silent")}, [&](const HttpResponse&) { note("late")(); });
    lost.disconnect();
    // Two notes are enough: "lost" was disconnected before a frame ran, and "late" waits for a
    // server that doesn't answer. The two that do come may arrive in either order.
    framesUntil([&] { return notes.size() >= 2; });
    EXPECT_THAT(notes, testing::UnorderedElementsAre("kept", "detached"));
    // The silent server hasn't answered yet, and the engine ends without waiting for it.
}

} // namespace
