// How messages lie on the line between the game and its servers: the length of what follows, the message's
// id, the number of the request that it belongs to, and its content. The three numbers take four bytes each,
// the highest first.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct WireMessage {
    uint32_t id = 0;
    uint32_t request = 0; // a reply brings its request's number back; 0 where there is no request
    std::string content;
};

constexpr size_t LONGEST_MESSAGE = 4 << 20; // bytes of content

std::string toWire(const WireMessage& message);

// Puts messages together from the pieces in which they arrive.
class WireReader {
public:
    void add(std::string_view piece) { bytes += piece; }
    // The next whole message, or nothing yet.
    std::optional<WireMessage> next();
    // What has arrived can't be a message, so nothing after it can be understood either.
    bool isBroken() const { return broken; }

private:
    std::string bytes;
    size_t start = 0; // of what hasn't been read
    bool broken = false;
};
