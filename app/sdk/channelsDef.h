// The shop through which this copy of the game reached its player.
#pragma once

#include "base/current.h"
enum class Channel { NONE = 0, OPPO = 1, VIVO = 2, MIGU = 3, MEIZU = 4, VAREK = 5, DESKTOP = 999 };

class ChannelsDef final : public Current<ChannelsDef> {
public:
    // Asks the native side at each call until it has answered, and remembers that.
    Channel getCurrentChannelId();

private:
    Channel channel = Channel::NONE;
};
inline ChannelsDef& channelsDef() {
    return ChannelsDef::alive();
}
