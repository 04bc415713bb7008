#!/usr/bin/env bash
# online.sh ONLINE: when the servers end, the game that they started has to end, too.
set -euo pipefail
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

XDG_DATA_HOME=$folder "$1" >/dev/null 2>&1 &
online=$!
game=
while [ -z "$game" ]; do
    sleep 0.1
    game=$(<"/proc/$online/task/$online/children")
done
game=${game% }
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
