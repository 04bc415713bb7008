/*
 * Works out the channel by system and remembers it: Android asks the native side, iOS stays at
 * NONE, and other systems count as DESKTOP.
 */
#include "app/sdk/channelsDef.h"

#include "app/sdk/bridge.h"
#include "base/log.h"
#include "engine/engine.h"

#include <charconv>

namespace {

Channel fromText(const std::string& text) {
    int id = 0;
    // A text that doesn't start with a number leaves `id` at 0, which is NONE, so the next call
    // asks again. "5" gives VAREK.
    std::from_chars(text.data(), text.data() + text.size(), id);
    return static_cast<Channel>(id);
}

} // namespace

Channel ChannelsDef::getCurrentChannelId() {
    const auto id = [this] { return std::to_string(static_cast<int>(channel)); };
    if (channel != Channel::NONE) {
        logLine("already get channelId, return it = " + id());
        return channel;
    }
    logLine("now get channelId...");
    switch (engine().system) {
    case SystemKind::ANDROID:
        bridge().call("getPlatformConfig", {}, [](const std::string& answer) {
            if (ChannelsDef* const asked = ChannelsDef::current()) // a late answer is kept for the next call
                asked->channel = fromText(answer);
        });
        logLine("getCurrentChannelId = " + id() + " [platform = android]");
        break;
    case SystemKind::IOS:
        logLine("getCurrentChannelId = " + id() + " [platform = ios]");
        break;
    default:
        channel = Channel::DESKTOP;
        logLine("getCurrentChannelId = " + id() + " [platform = pc]");
    }
    return channel;
}
