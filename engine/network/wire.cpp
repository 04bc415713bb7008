/*
 * Turns messages into bytes and back. WireReader collects pieces in `bytes` and moves `start` past
 * each message it hands out, so callers repeat next() until it returns nothing.
 */
#include "engine/network/wire.h"

namespace {

constexpr size_t NUMBER = 4;        // bytes
constexpr size_t HEAD = 2 * NUMBER; // message id and request number, which are included in the length

void append(std::string& bytes, uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes += static_cast<char>(number >> shift);
}

uint32_t numberAt(const std::string& bytes, size_t place) {
    uint32_t number = 0;
    // Without the cast, a byte from 0x80 up could be negative and overwrite the higher bytes.
    for (size_t i = 0; i < NUMBER; ++i)
        number = number << 8 | static_cast<unsigned char>(bytes[place + i]);
    return number;
}

} // namespace

std::string toWire(const WireMessage& message) {
    std::string bytes;
    bytes.reserve(NUMBER + HEAD + message.content.size());
    // Content of 5 bytes gives the length 13 and 17 bytes in all.
    append(bytes, static_cast<uint32_t>(HEAD + message.content.size()));
    append(bytes, message.id);
    append(bytes, message.request);
    return bytes += message.content;
}

std::optional<WireMessage> WireReader::next() {
    if (broken || bytes.size() - start < NUMBER)
        return {};
    const size_t length = numberAt(bytes, start);
    // Checked before waiting for the rest, so that a nonsensical length doesn't make the reader
    // collect data without end.
    broken = length < HEAD || length > HEAD + LONGEST_MESSAGE;
    if (broken || bytes.size() - start - NUMBER < length) {
        // Read data is dropped only here, once for many messages rather than after each.
        bytes.erase(0, start);
        start = 0;
        return {};
    }
    const size_t head = start + NUMBER;
    start = head + length;
    return WireMessage{numberAt(bytes, head), numberAt(bytes, head + NUMBER),
                       bytes.substr(head + HEAD, length - HEAD)};
}
