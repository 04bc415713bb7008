// The format of messages between the game and its servers: the length of everything that follows, the id of
// the message, the number of its request, and the content. Each of the three numbers has four bytes, the
// highest first.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct WireMessage {
    uint32_t id = 0;
    uint32_t request = 0; // a reply has the number of its request; 0 when there is no request
    std::string content;
};

constexpr size_t LONGEST_MESSAGE = 4 << 20; // bytes of content

std::string toWire(const WireMessage& message);

// Puts messages together from the pieces in which they arrive.
class WireReader {
public:
    void add(std::string_view piece) { bytes += piece; }
    // The next complete message; empty when there is none yet.
    std::optional<WireMessage> next();
    // Whether the data can't be a message. Then nothing after it can be read either.
    bool isBroken() const { return broken; }

private:
    std::string bytes;
    size_t start = 0; // where the unread data begins
    bool broken = false;
};
