/*
 * Falls back in order from the readable nickname to `otherwise`, which is taken as it is, and then
 * to the text `friend_no_name`.
 */
#include "app/screens/playerName.h"

#include "app/utils/commonUtil.h"
#include "engine/text/readable.h"

std::string shownName(std::string_view nickname, const std::string& otherwise) {
    const std::string name = readableLine(nickname);
    return !name.empty() ? name : !otherwise.empty() ? otherwise : getStr("friend_no_name");
}
