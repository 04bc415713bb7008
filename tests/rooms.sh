#!/usr/bin/env bash
# Who may include whom: the engine nothing of the game, the board's rules only themselves and `base`, and the game never the
# libraries below the engine.
set -u
cd "$(dirname "$0")/.."
faults=0
forbid() { # forbid PATTERN FOLDER… : no #include of these folders' sources may match
    local pattern=$1
    shift
    if grep -rnE --include='*.h' --include='*.cpp' "^#include [<\"]($pattern)" "$@" 2>/dev/null; then
        faults=1
    fi
}
forbid 'engine/|app/|art/|tools/|tests/' base
forbid 'app/|art/|tools/|tests/' engine
forbid 'engine/|art/|tools/|tests/|app/(scenes|ui|controller|models|network|event|sound|language)/|app/game/(elementViews|viewCommands)/' \
    app/game/define app/game/elementModels app/game/model app/game/levels
forbid 'SDL|cairo|curl|zip|sodium|art/|tools/|tests/' app
forbid 'app/(ui|scenes|controller)/' app/models app/network app/config app/event app/stat app/messages
# Messages are for those who store and send them; everybody else works on plain structs.
forbid 'messages/(clientData|logMessage)|google/' app/{ads,boot,config,event,game,language,scenes,sdk,sound,ui,utils}
# The messages to the servers cost the compiler two seconds a file; a header would pass that on.
if grep -rnE --include='*.h' '^#include "messages/client2server' app; then
    faults=1
fi
[ $faults = 0 ] || echo "These includes point upwards, or past the engine (see README, How the code is laid out)."
exit $faults
