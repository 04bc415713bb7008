#!/usr/bin/env bash
# online.sh ONLINE: when the game crashes, the player is told; when its servers end, the game has to end, too.
set -euo pipefail
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

start() {
    XDG_DATA_HOME=$folder "$1" >"$folder/log" 2>&1 &
    online=$!
    game=
    while [ -z "$game" ]; do
        sleep 0.1
        game=$(<"/proc/$online/task/$online/children")
    done
    game=${game% }
}

start "$1"
kill -KILL "$game"
wait "$online" || true
grep -q "The game has crashed" "$folder/log" || { echo "Nobody is told that the game has crashed." && exit 1; }

start "$1"
kill "$online"
for _ in {1..300}; do
    # A process that has ended may still be listed as a zombie.
    state=$(sed -n 's/^State:\s*//p' "/proc/$game/status" 2>/dev/null || true)
    [[ $state == "" || $state == Z* ]] && exit 0
    sleep 0.1
done
kill -KILL "$game"
echo "The game goes on without its servers."
exit 1
