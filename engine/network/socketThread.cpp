/*
 * Runs one connection on a thread of its own. The thread connects, reports readiness, then sends
 * and receives in turns until either side ends it, and finally reports why. The main thread
 * reaches it only through `waiting`, `isEnding` and a wake-up of the poll; in the other direction,
 * everything goes through the main queue. Whoever owns the object must call end() before
 * destroying it, since the destructor waits for the thread.
 */
#include "engine/network/socketThread.h"

#include "engine/core/mainQueue.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <csignal>
#include <utility>

namespace {

// Milliseconds without a confirmation from the other side, after which the connection is closed.
constexpr int LONGEST_SILENCE = 10'000;

// The result of setsockopt is ignored, so a system that refuses the option still gets its
// connection.
int prepare(void*, curl_socket_t socket, curlsocktype) {
    ::setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &LONGEST_SILENCE, sizeof LONGEST_SILENCE);
    return CURL_SOCKOPT_OK;
}

// Otherwise, writing to a closed connection would end the program.
void ignoreBrokenLines() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    ::pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}

} // namespace

// The order of the members matters here: `thread` is declared last, so run() starts only when the
// handles, the reader and the flags exist. The comma expression initializes the library before the
// first handle is made.
SocketThread::SocketThread(MainQueue& usedQueue, SocketAddress usedAddress,
                           std::weak_ptr<SocketListener> heardBy)
    : mainQueue(usedQueue),
      address(std::move(usedAddress)),
      listener(std::move(heardBy)),
      multi((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init())),
      handle(curl_easy_init()),
      thread([this] { run(); }) {}

SocketThread::~SocketThread() {
    // This only waits and doesn't ask the thread to stop. Without an earlier end(), it would block
    // until the connection closes by itself.
    thread.join();
    // Only after the join, since the thread polls on `multi` until then. The thread has already
    // released `handle` itself.
    curl_multi_cleanup(multi);
    curl_global_cleanup();
}

void SocketThread::send(const std::string& bytes) {
    {
        const std::lock_guard lock(mutex);
        waiting += bytes;
    }
    // Interrupts the poll in carry(), which could otherwise leave the bytes lying for up to a
    // minute. While the connection is still being made, they stay in `waiting` until carry()
    // begins.
    curl_multi_wakeup(multi);
}

void SocketThread::end() {
    // Set before the wake-up, so that the woken loop sees it.
    isEnding = true;
    curl_multi_wakeup(multi);
}

void SocketThread::tell(std::function<void(const SocketListener&)> notice) {
    // The notice holds the listener weakly, so a notice still queued when the Socket is destroyed
    // does nothing. The lock keeps the listener alive during the call, even if the callback
    // destroys its own Socket.
    mainQueue.post([heardBy = listener, notice = std::move(notice)] {
        if (const auto held = heardBy.lock())
            notice(*held);
    });
}

void SocketThread::run() {
    ignoreBrokenLines();
    std::string reason = connect();
    if (reason.empty() && !isEnding) {
        tell([](const SocketListener& held) { held.onReady(); });
        reason = carry();
    }
    // The handle must leave `multi` before it is freed. Both happen on this thread, the only one
    // that uses the handle after the start.
    curl_multi_remove_handle(multi, handle);
    curl_easy_cleanup(handle);
    tell([reason](const SocketListener& held) { held.onClosed(reason); });
    // Last, because Sockets destroys threads that have ended, and the join should then take hardly
    // any time.
    ended = true;
}

std::string SocketThread::connect() {
    const bool isEncrypted = !address.authority.empty();
    // The library only makes the connection. HTTP itself isn't used on it.
    const std::string url =
        (isEncrypted ? "https://" : "http://") + address.host + ":" + std::to_string(address.port);
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    // The transfer counts as finished once the connection stands, including the TLS handshake for
    // https. After that, curl_easy_send and curl_easy_recv carry raw bytes.
    curl_easy_setopt(handle, CURLOPT_CONNECT_ONLY, 1L);
    curl_easy_setopt(handle, CURLOPT_PROXY, "");
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // doesn't wait for the look-up of a host name
    curl_easy_setopt(handle, CURLOPT_TCP_KEEPALIVE, 1L);
    curl_easy_setopt(handle, CURLOPT_SOCKOPTFUNCTION, &prepare);
    if (isEncrypted) {
        // The library copies the certificate, so this local description may go out of scope. The
        // cast is needed because the field isn't const; nothing is written through it.
        curl_blob certificate{const_cast<char*>(address.authority.data()), address.authority.size(),
                              CURL_BLOB_COPY};
        curl_easy_setopt(handle, CURLOPT_CAINFO_BLOB, &certificate);
        curl_easy_setopt(handle, CURLOPT_CAPATH, nullptr); // no other authority is accepted
        curl_easy_setopt(handle, CURLOPT_SSL_ENABLE_ALPN, 0L);
    }
    curl_multi_add_handle(multi, handle);
    // One handle is running. The count falls to 0 when it has connected or failed, which ends the
    // loop.
    int count = 1;
    while (!isEnding && curl_multi_perform(multi, &count) == CURLM_OK && count > 0)
        curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    // There is no message when end() or an error of the library stopped the loop early.
    const CURLMsg* const end = curl_multi_info_read(multi, &count);
    if (!end)
        return "no connection";
    return end->data.result == CURLE_OK ? "" : curl_easy_strerror(end->data.result);
}

std::string SocketThread::carry() {
    curl_socket_t socket = CURL_SOCKET_BAD;
    curl_easy_getinfo(handle, CURLINFO_ACTIVESOCKET, &socket);
    std::string reason;
    while (!isEnding) {
        sendWaiting();
        if (!receive(reason))
            return reason;
        // Writability is only awaited while something is left to send. An idle socket is nearly
        // always writable, so asking for it each time would make the poll return at once and the
        // loop spin.
        const short events = CURL_WAIT_POLLIN | (sending.empty() ? 0 : CURL_WAIT_POLLOUT);
        curl_waitfd line{socket, events, 0};
        curl_multi_poll(multi, &line, 1, 60'000, nullptr);
    }
    return reason;
}

// Returns whether the connection is still open.
bool SocketThread::receive(std::string& reason) {
    char piece[16 << 10];
    // Reads until the library has nothing more. With encryption, it may already hold decrypted
    // data that a poll of the socket wouldn't show.
    for (;;) {
        size_t length = 0;
        const CURLcode result = curl_easy_recv(handle, piece, sizeof piece, &length);
        if (result == CURLE_AGAIN)
            return true;
        if (result != CURLE_OK || length == 0) {
            reason = result == CURLE_OK ? "the server has closed the line" : curl_easy_strerror(result);
            return false;
        }
        reader.add({piece, length});
        // One piece can complete several messages. Those before a broken one are still delivered,
        // since the check comes afterwards.
        while (auto message = reader.next())
            tell([kept = std::move(*message)](const SocketListener& held) { held.onMessage(kept); });
        if (reader.isBroken()) {
            reason = "the server doesn't send messages";
            return false;
        }
    }
}

void SocketThread::sendWaiting() {
    {
        const std::lock_guard lock(mutex);
        // Takes everything at once and frees the lock before the network is used, so send() never
        // waits for the server.
        sending += std::exchange(waiting, {});
    }
    // Even when nothing can be sent any more, earlier data from the server can still be read.
    while (canSend && !sending.empty()) {
        size_t length = 0;
        const CURLcode result = curl_easy_send(handle, sending.data(), sending.size(), &length);
        if (result == CURLE_AGAIN)
            return;
        canSend = result == CURLE_OK;
        // The library may accept only a part: of 10 bytes with 6 accepted, the last 4 stay for the
        // next round.
        sending.erase(0, length);
    }
    // What is left can't be sent any more. Keeping it would make carry() go on polling for
    // writability.
    if (!canSend)
        sending.clear();
}
