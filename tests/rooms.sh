#!/usr/bin/env bash
# Checks the includes. The folders are like the floors of a house, listed from the top down: a file may only
# include files from its own folder and from those below. What it needs from above is passed to it. A file
# belongs to the longest folder name that fits.
set -euo pipefail
cd "$(dirname "$0")/.."

rooms=(
    app/main.cpp
    app/            # the game as a whole: game.cpp makes its services
    app/scenes/     # whole screens: login, home, a level in play
    app/ui/         # windows
    app/attempt/    # one attempt at a level, from the tap on its button to its result
    app/game/       # the drawn board and the drawn cities
    app/screens/    # what scenes and windows are based on
    app/sound/
    app/ads/
    app/models/models # what belongs to the player: makes all that follows
    app/models/backgroundSync
    app/models/syncHelper
    app/models/days/
    app/models/friends/
    app/models/     # the account, the bag, cities, levels, offers and reports lean on one another
    app/stat/       # the log of what players do
    app/network/
    app/config/     # tables
    app/utils/
    app/language/
    app/boot/
    app/fendo/      # tells the crash reports where the player is
    app/sdk/
    app/event/
    app/messages/
    engine/
    app/game/model/ # from here on the board's rules, which run without a screen
    app/game/levels/
    app/game/elementModels/
    app/game/define/
    base/
)

# The game never includes these folders, which are for its developers.
forbidden='art/|bench/|tests/|tools/'
# Only the engine may include these libraries.
libraries='SDL|cairo|curl|ft2build|sodium|utf8proc|webp|zip'

grep -rE --include='*.h' --include='*.cpp' '^#include ["<]' app engine base | awk -v rooms="${rooms[*]}" \
    -v forbidden="^($forbidden)" -v libraries="^($libraries)" '
    function floorOf(file,    i, best) {
        best = 0
        for (i = 1; i <= count; ++i)
            if (index(file, room[i]) == 1 && (!best || length(room[i]) > length(room[best])))
                best = i
        return best
    }
    BEGIN { count = split(rooms, room, " ") }
    {
        file = substr($0, 1, index($0, ":") - 1)
        match($0, /["<][^">]+/)
        included = substr($0, RSTART + 1, RLENGTH - 1)
        why = ""
        if (included ~ forbidden)
            why = "stands outside the house"
        else if (included ~ libraries && file !~ /^engine\//)
            why = "is the business of the engine"
        else if (included ~ /^app\// && file ~ /^engine\//)
            why = "belongs to the game, of which the engine knows nothing"
        else if (floorOf(included) && floorOf(file) > floorOf(included))
            why = "stands above it"
        if (why) {
            print file " includes " included ", which " why
            faults = 1
        }
    }
    END { exit faults }'

# Only code that stores or sends messages may include them; all other code works on plain structs. Their headers
# take seconds to compile, so they mustn't be included in other headers.
if grep -rnE --include='*.h' --include='*.cpp' '^#include "messages/(clientData|logMessage)|^#include <google' \
    app/{ads,attempt,boot,config,event,game,language,scenes,screens,sdk,sound,ui,utils} ||
    grep -rnE --include='*.h' '^#include "messages/client2server' app; then
    echo "These belong into the files of the models and the network."
    exit 1
fi
