/*
 * Fetches the mail, keeps it sorted by type and time, and applies the server's answers about mails
 * that were dealt with. `sync` turns a reply into records and hands them to `setMails`, which
 * replaces the lists. `takeMailAnswer` reads those lists to learn what kinds of mail an answer
 * concerns, credits the awards and then deletes the mails. Changes to the lists are announced with
 * `mail_change`.
 */
#include "app/models/friends/mailHelper.h"

#include "app/event/eventBus.h"
#include "app/models/account/messageRecords.h"
#include "app/models/friends/friendHelper.h"
#include "app/models/reports/taskInfoStatistics.h"
#include "app/network/rpcService.h"
#include "base/log.h"
#include "messages/client2server.pb.h"

#include <algorithm>

using namespace clientToServerMsg;

namespace {

MailRecord recordOf(const GetMailResponse::Mail& mail) {
    // For a mail without a sender, protobuf returns a default message here, so the fields below
    // can be read without a check.
    const GetMailResponse::Sender& sender = mail.playerinfo();
    MailRecord record{.mailId = mail.mailid(),
                      .type = static_cast<MailType>(mail.type()),
                      .time = mail.time(),
                      .nickname = sender.nickname(),
                      .headImage = sender.headimage(),
                      .maxPassedLevelId = sender.maxpassedlevelid(),
                      .totalStar = sender.totalstar(),
                      .content = mail.content()};
    for (const commonMessage::AwardItem& item : mail.showitems())
        record.showItems.push_back({item.itemid(), item.count()});
    return record;
}

// The counting has to come before the deletion at the end, since the lists are what tells a mail's
// type.
void takeMailAnswer(const ProcMailRequest& request, const ProcMailResponse& reply) {
    const std::vector<int64_t> dealtWith(reply.mailids().begin(), reply.mailids().end());
    // A late answer may find the mails gone from the list. Then they may have been of any type.
    const auto countOf = [&](MailType type) {
        const std::vector<MailRecord> mails = mailHelper().getMailListByType(type);
        // Say the answer names mails 1, 2 and 3, where 1 is a gift, 2 a friend request and 3 is
        // gone. Then gifts count 2 (1 and 3), and friend requests also 2 (2 and 3).
        return std::ranges::count_if(dealtWith, [&](int64_t mailId) {
            return std::ranges::count(mails, mailId, &MailRecord::mailId) > 0 ||
                   !mailHelper().hasMail(mailId);
        });
    };
    const auto gifts = countOf(MailType::GIVE_STRENGTH);
    if (request.result() == static_cast<int>(MailClientOptCode::AGREE) && countOf(MailType::ADD_FRIEND) > 0)
        friendHelper().sync(); // the reply doesn't describe the new friends
    // `receiveOrder` runs only when there are awards, and its result decides whether the gifts
    // count for the tasks.
    const bool isNew =
        reply.awarditems_size() > 0 && receiveOrder(reply.orderid(), recordsOf(reply.awarditems()));
    if (isNew && gifts > 0)
        taskInfoStatistics().setRecvStrengthStatistics(static_cast<int>(gifts));
    // The reply gives ids without types, so the ids are tried on each of these lists; where they
    // don't occur, nothing is removed.
    for (const MailType type :
         {MailType::GIVE_STRENGTH, MailType::ASK_FOR_STRENGTH, MailType::ADD_FRIEND, MailType::GM})
        mailHelper().deleteMailByType(type, dealtWith);
}

} // namespace

MailHelper::MailHelper() {
    rpcService().registerModelHandler(rpc::procMailRequest, takeMailAnswer, [this] { sync(); });
}

void MailHelper::sync(std::function<void()> callback) {
    rpcService().ask(rpc::getMailRequest, plainRequest(),
                     [callback = std::move(callback)](const GetMailResponse& reply) {
                         // A failed answer leaves the old mail in place, and the callback isn't
                         // called.
                         if (errorCodeOf(reply) != ErrorCode::SUCCESS)
                             return;
                         std::vector<MailRecord> mails;
                         for (const GetMailResponse::Mail& mail : reply.mail())
                             if (mail.type() >= static_cast<int>(MailType::ADD_FRIEND) &&
                                 mail.type() <= static_cast<int>(MailType::GM))
                                 mails.push_back(recordOf(mail));
                             else
                                 logLine("There is mail of a kind that only a newer game knows: " +
                                         std::to_string(mail.type()));
                         // The lists are replaced first, so the callback already sees the new
                         // mail.
                         mailHelper().setMails(std::move(mails));
                         if (callback)
                             callback();
                     });
}

void MailHelper::setMails(std::vector<MailRecord> mails) {
    // Sorting before the split gives each type's list its order by time; mails of the same time
    // keep the server's order.
    std::ranges::stable_sort(mails, {}, &MailRecord::time);
    mailsByType.clear();
    for (MailRecord& mail : mails)
        mailsByType[mail.type].push_back(std::move(mail));
    eventBus().dispatch(eventType::mail_change);
}

int MailHelper::getMailCount() const {
    size_t count = 0;
    for (const auto& [type, mails] : mailsByType)
        count += mails.size();
    return static_cast<int>(count);
}

bool MailHelper::hasMail(int64_t mailId) const {
    return std::ranges::any_of(mailsByType, [mailId](const auto& entry) {
        return std::ranges::find(entry.second, mailId, &MailRecord::mailId) != entry.second.end();
    });
}

// Returns a copy, so a caller can go through it while mails are deleted. A type without mail gives
// an empty list.
std::vector<MailRecord> MailHelper::getMailListByType(MailType type) const {
    const auto found = mailsByType.find(type);
    return found == mailsByType.end() ? std::vector<MailRecord>() : found->second;
}

void MailHelper::deleteMailByType(MailType type, const std::vector<int64_t>& mailIds) {
    // For a type without an entry, the brackets create an empty list, which changes neither the
    // count nor the searches. The event goes out even if nothing was removed.
    std::erase_if(mailsByType[type], [&](const MailRecord& mail) {
        return std::ranges::find(mailIds, mail.mailId) != mailIds.end();
    });
    eventBus().dispatch(eventType::mail_change);
}
