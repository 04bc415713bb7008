/*
 * Turns the typed text into an account id and, unless that is already a friend, sends a request
 * whose result code chooses the tip.
 */
#include "app/ui/friend/addByNumber.h"

#include "app/models/friends/friendHelper.h"
#include "app/network/rpcService.h"
#include "app/screens/life.h"
#include "app/screens/utils.h"
#include "app/utils/commonUtil.h"
#include "engine/text/readable.h"
#include "messages/client2server.pb.h"

#include <charconv>

using namespace clientToServerMsg;

void addByNumber(Life& life, Control& button, const std::string& typed) {
    const std::string text = readableLine(typed); // pasted numbers often bring blanks along
    int64_t accountId = 0;
    const char* const end = text.data() + text.size();
    // The number must fill the whole line: "12a" stops at the "a" and is refused, as are an empty
    // text and a number too big for 64 bits.
    if (const auto read = std::from_chars(text.data(), end, accountId);
        read.ec != std::errc() || read.ptr != end)
        return;
    if (friendHelper().isFriend(accountId))
        return showTextTip(getStr("add_friend_tips_2"));
    AddFriendRequest request;
    request.add_accountids(accountId);
    life.act(button, rpc::addFriendRequest, request, [](const AddFriendResponse& reply) {
        constexpr std::pair<ErrorCode, const char*> TIPS[] = {
            {ErrorCode::FRIEND_EXCEED_LIMIT, "add_friend_tips_3"},
            {ErrorCode::FRIEND_NOT_EXIST, "add_friend_tips_4"},
            {ErrorCode::FRIEND_ALREADY_FRIEND, "add_friend_tips_5"},
            {ErrorCode::SUCCESS, "add_friend_tips_6"}};
        // A code that isn't in the table shows no tip.
        for (const auto& [code, tip] : TIPS)
            if (errorCodeOf(reply) == code)
                showTextTip(getStr(tip));
    });
}
