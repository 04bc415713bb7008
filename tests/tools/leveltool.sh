#!/usr/bin/env bash
# leveltool.sh LEVELTOOL: other programs read what `leveltool play` prints, so its form must not change by accident.
set -euo pipefail
tool=$1
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT

cat >"$folder/7.json" <<'END'
{ "id": 7, "size": [2, 4], "steps": 5, "stars": [50, 900, 2000],
  "goals": [{"type": "SNOW", "num": 3}],
  "colors": ["RED", "BLUE"],
  "legend": {"R": [{"type": "JEWEL", "color": "RED"}], "B": [{"type": "JEWEL", "color": "BLUE"}],
             "i": [{"type": "ICE", "hp": 2}, {"type": "JEWEL", "color": "RED"}], "s": [{"type": "SNOW", "hp": 2}]},
  "board": ["R i # B",
            "B s B _"] }
END
cat >"$folder/expected" <<'END'
{"move": "start", "cleared": false, "round": 1, "score": 0, "stars": 0, "goals": [{"type": "SNOW", "left": 3}], "over": {"poison": false, "vines": false, "dead": false}, "board": [["JEWEL/RED", "ICE/2+JEWEL/RED", "AIR", "JEWEL/BLUE"], ["JEWEL/BLUE", "SNOW/2", "JEWEL/BLUE", ""]]}
{"move": "1,1", "cleared": true, "kind": 1, "round": 2, "score": 860, "stars": 1, "goals": [{"type": "SNOW", "left": 2}], "over": {"poison": false, "vines": false, "dead": false}, "board": [["", "ICE", "AIR", ""], ["JEWEL/BLUE", "SNOW", "JEWEL/BLUE", "JEWEL/BLUE"]]}
{"move": "2,1", "cleared": false, "why": "alone", "round": 2, "score": 860, "stars": 1, "goals": [{"type": "SNOW", "left": 2}], "over": {"poison": false, "vines": false, "dead": false}, "board": [["", "ICE", "AIR", ""], ["JEWEL/BLUE", "SNOW", "JEWEL/BLUE", "JEWEL/BLUE"]], "commands": [{"name": "NotClearable", "elementId": 6}]}
END

"$tool" play "$folder/7.json" 1,1 >"$folder/printed"
"$tool" play "$folder/7.json" --commands --seed 5 1,1 2,1 | tail -n 1 >>"$folder/printed"
diff "$folder/expected" "$folder/printed"

# A whole game repeats from its seed, and only from that one.
play() { "$tool" play assets/res/levels/111.json --seed "$1" --commands 2,2 5,1 9,9 8,2 7,7; }
[ "$(play 3)" = "$(play 3)" ]
[ "$(play 3)" != "$(play 4)" ]

# Items. The step back restores the previous board. What a player couldn't do has no effect.
boards() { "$tool" play "$folder/7.json" "$@" | sed 's/.*"cleared": \([a-z]*\),.*"board": /\1 /'; }
cat >"$folder/expected" <<'END'
false [["JEWEL/RED", "ICE/2+JEWEL/RED", "AIR", "JEWEL/BLUE"], ["JEWEL/BLUE", "SNOW/2", "JEWEL/BLUE", ""]]}
false [["JEWEL/RED", "ICE/2+JEWEL/RED", "AIR", "JEWEL/BLUE"], ["JEWEL/BLUE", "SNOW/2", "JEWEL/BLUE", ""]]}
true [["JEWEL/RED", "ICE/2+JEWEL/RED", "AIR", ""], ["JEWEL/BLUE", "SNOW", "JEWEL/BLUE", "JEWEL/BLUE"]]}
false [["JEWEL/BLUE", "ICE/2+JEWEL/RED", "AIR", ""], ["JEWEL/RED", "SNOW", "JEWEL/BLUE", "JEWEL/BLUE"]]}
false [["JEWEL/BLUE", "ICE/2+JEWEL/RED", "AIR", ""], ["JEWEL/RED", "SNOW", "JEWEL/BLUE", "JEWEL/BLUE"]]}
false [["JEWEL/RED", "ICE/2+JEWEL/RED", "AIR", "JEWEL/BLUE"], ["JEWEL/BLUE", "SNOW/2", "JEWEL/BLUE", ""]]}
END
boards save hammer:2,2 switch:1,1:2,1 switch:1,1:2,3 back | diff "$folder/expected" -
for wrong in hammer column:9 save:1 back jump; do
    if "$tool" play "$folder/7.json" "$wrong" >/dev/null 2>&1; then
        echo "$wrong is no move here"
        exit 1
    fi
done

# The packaged levels keep to the rules for their order.
"$tool" road >"$folder/printed" || { cat "$folder/printed" && exit 1; }

# The same files and numbers give the same lines. One friendly tap wins this level; nobody can win the next one.
cat >"$folder/8.json" <<'END'
{ "id": 8, "size": [2, 2], "steps": 3, "stars": [1, 2, 3], "goals": [{"type": "SNOW", "num": 1}],
  "colors": ["RED"], "legend": {"s": [{"type": "SNOW"}]}, "board": [". .", ". s"] }
END
sed 's/"id": 8/"id": 9/; s/"num": 1/"num": 2/' "$folder/8.json" >"$folder/9.json"
"$tool" measure "$folder/8.json" "$folder/9.json" --plays 3 >"$folder/printed"
"$tool" measure "$folder/8.json" "$folder/9.json" --plays 3 | diff "$folder/printed" -
[ "$(grep -c ' 100% .* 100% ' "$folder/printed")" = 1 ]
[ "$(grep -c ' never .* 0% .* SNOW 1 .* 0% .* SNOW 1' "$folder/printed")" = 1 ]
"$tool" measure "$folder/8.json" --plays 3 2>&1 | diff <(sed 3q "$folder/printed") -
sed 's/"stars": \[1, /"stars": [99999, /; s/, 3\]/, 99999]/; s/, 2, /, 99999, /' "$folder/8.json" >"$folder/10.json"
"$tool" measure "$folder/10.json" --plays 3 2>&1 | grep "10.json: stars: .* 106 wins earn none"

# `shake` prints nothing for boards that always come to rest.
[ -z "$("$tool" shake "$folder/7.json" "$folder/8.json" --moves 50 --seeds 3)" ]

# In this list of levels, nobody can win the first one, and everybody wins the others at once. The numbers in
# measured.txt are used until the design changes.
tool=$(realpath "$tool")
mkdir -p "$folder"/assets/res/{levels,config} "$folder/app/game/levels"
cp "$folder"/[89].json "$folder/assets/res/levels"
cp assets/res/config/mapConfig.json "$folder/assets/res/config"
printf '{"levels": [9%s], "hideLevels": [8%s]}' "$(printf ', 8%.0s' {2..420})" "$(printf ', 8%.0s' {2..24})" \
    >"$folder/assets/res/config/levelConfig.json"
cd "$folder"
firstCity() { "$tool" road 2>&1 | grep -cE "$1"; }
"$tool" measure --plays 3 --keep >printed
diff printed app/game/levels/measured.txt
[ "$(firstCity '1-15 +\| +1.0 +80.0 .* 94 |^level 1 .* (is a peak|holds up 100 of 100)')" = 3 ]
sed -i '/^ *9 /s/ 0:0 / 0:100 /g' app/game/levels/measured.txt
[ "$(firstCity '1-15 +\| +1.0 +1.0 .* 15 ')" = 1 ]
echo >>assets/res/levels/9.json
[ "$(firstCity '1-15 +\| +1.0 +80.0 .* 94 |^measuring 9')" = 2 ]
sed -i 's/9, 8, 8/9, 9, 9/' assets/res/config/levelConfig.json
[ "$(firstCity '^level 3 .* as do the two before it')" = 1 ]
