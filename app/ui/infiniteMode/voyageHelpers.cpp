/*
 * Collects possible helpers from the server's answers, which may come repeatedly, and picks out
 * those whom the player has confirmed.
 */
#include "app/ui/infiniteMode/voyageHelpers.h"

#include "app/models/friends/friendHelper.h"
#include "app/ui/infiniteMode/voyageRanking.h"
#include "messages/client2server.pb.h"

#include <algorithm>
#include <iterator>

void VoyageHelpers::add(const clientToServerMsg::InfiniteModeResponse& reply) {
    const auto& friends = friendHelper().getFriendList();
    for (int i = 0; i < reply.accountids_size(); ++i) {
        const int64_t accountId = reply.accountids(i);
        const auto known = std::ranges::find(friends, accountId, &FriendRecord::accountId);
        // The picture and nickname come from the friend list, so ids missing there are dropped. A
        // friend already collected keeps his first addition.
        if (known == friends.end() || std::ranges::count(friendsCanHelp, accountId, &Helper::accountId) > 0)
            continue;
        // Additions belong to ids by position. A missing or negative one counts as 0.
        const int addition = i < reply.additions_size() ? std::max(reply.additions(i), 0) : 0;
        friendsCanHelp.push_back(
            {accountId, addition, known->headImage, nameOfFriend(accountId, known->nickname)});
    }
}

std::vector<Helper> VoyageHelpers::chosen() const {
    std::vector<Helper> helpers;
    std::ranges::copy_if(friendsCanHelp, std::back_inserter(helpers), [this](const Helper& helper) {
        // Friends without an entry count as not chosen, so the result is empty before the first
        // confirmation.
        const auto choice = friendsChosen.find(helper.accountId);
        return choice != friendsChosen.end() && choice->second;
    });
    return helpers;
}
