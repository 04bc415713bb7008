#include "app/ui/mail/mailUI.h"

#include "app/network/rpcService.h"
#include "app/utils/commonUtil.h"
#include "app/utils/helper.h"
#include "engine/controls/button.h"
#include "engine/controls/scrollView.h"
#include "engine/text/label.h"
#include "messages/client2server.pb.h"
#include "tests/app/ui/windowTest.h"

using namespace clientToServerMsg;

namespace {

class MailTest : public WindowTest {
protected:
    // The mails have to be set before the window is pushed, because the window picks its first
    // page by them. The second that follows lets it finish opening.
    void open(std::vector<MailRecord> mails) {
        openScene();
        mailHelper().setMails(std::move(mails));
        uiManager().pushUi<MailUI>();
        seconds(1);
    }
    ScrollView& list() { return inWindow<ScrollView>("panel/scrollView"); }
    Node& row(size_t index) { return *list().content().children()[index]; }
    bool isShown(const std::string& name) { return inWindow("panel/" + name).isVisible(); }
};

// The time equals the id, so a mail with a higher id is also the later one.
MailRecord mail(int64_t id, MailType type, const std::string& content = "") {
    return {.mailId = id, .type = type, .time = id, .content = content};
}

TEST_F(MailTest, OpensWhereThereIsMail) {
    const MailRecord asked = mail(1, MailType::ASK_FOR_STRENGTH), wanted = mail(2, MailType::ADD_FRIEND),
                     news = mail(3, MailType::GM);
    // Friend requests go before gifts, and gifts before news. Without mail the gift page is the
    // one that opens.
    const struct {
        std::vector<MailRecord> mails;
        const char* tab;
    } cases[] = {{{}, "giftBtn"},
                 {{news}, "sysBtn"},
                 {{asked, news}, "giftBtn"},
                 {{asked, wanted, news}, "friendBtn"}};
    for (const auto& [mails, tab] : cases) {
        SCOPED_TRACE(tab);
        open(mails);
        // The button of the page on show is disabled, and that is how these tests tell which page
        // is open.
        EXPECT_FALSE(inWindow<Button>("panel/" + std::string(tab)).isEnabled());
        for (const auto* whenEmpty : {"mail_empty", "mail_addFriends"})
            EXPECT_EQ(isShown(whenEmpty), mails.empty());
        EXPECT_EQ(isShown("ok"), !mails.empty());
    }
}

TEST_F(MailTest, AnOpenedMailStaysWithinTheList) {
    // One word without a space, so the opened mail can't rely on gaps between words to break its
    // lines.
    const std::string longText = std::string(2000, 'w');
    open({mail(1, MailType::GM, std::string(33, 'a')), mail(2, MailType::GM, longText),
          mail(3, MailType::GM, "Hello! 🎉\n\nBye")});
    EXPECT_EQ(part<Label>(row(0), "mail_sys_off/text").text(), std::string(33, 'a'));
    // A folded row shows up to 33 characters: the 33 letters of the first mail stay whole, while
    // these 2000 are cut to 33 and get three dots.
    EXPECT_EQ(part<Label>(row(1), "mail_sys_off/text").text(), std::string(33, 'w') + "...");
    EXPECT_EQ(part<Label>(row(2), "mail_sys_off/text").text(), "Hello! Bye") << "the title stands above it";
    const double height = list().innerSize().height;
    tap(part(row(1), "mail_sys_off/turnBtn"));
    const Label& text = part<Label>(row(1), "mail_sys_on/text");
    EXPECT_GT(list().innerSize().height, height);
    EXPECT_LT(text.size().height, list().innerSize().height);
    // Scrolled to the end, the last row has to finish at the bottom of the content, which shows
    // that the rows below moved down by as much as the opened mail grew.
    list().jumpToPercent(100);
    frames(2);
    const double end = row(2).position().y - 126; // lower end of the last mail
    EXPECT_NEAR(end, 0, 1);
    list().jumpToPercent(0);
    frames(2);
    // Folding the mail again has to bring back exactly the height measured before it was opened.
    tap(part(row(1), "mail_sys_on/turnBtn"));
    EXPECT_EQ(list().innerSize().height, height);
}

TEST_F(MailTest, ATapCountsForTheMailOnWhichTheFingerCameDown) {
    const MailRecord older = mail(1, MailType::GIVE_STRENGTH), tapped = mail(2, MailType::GIVE_STRENGTH);
    std::vector<int64_t> accepted;
    // Notes the ids that the window asks to accept. The question is never answered, so no mail
    // goes away because of the tap.
    rpcService().standIn = [&](const RpcService::Question& question) {
        if (const auto* const request = dynamic_cast<const ProcMailRequest*>(question.request.get()))
            accepted.assign(request->mailids().begin(), request->mailids().end());
    };
    open({tapped});
    const Vec2 place = part(row(0), "accept").worldMiddle();
    machine.touches.begin(*machine.stage.running(), 1, place);
    seconds(0.1);
    // The list changes while the finger is still down. The release at the same place must still
    // accept mail 2, which was there when the touch began, and not the mail that may have moved
    // under the finger.
    mailHelper().setMails({older, tapped});
    seconds(0.1);
    machine.touches.end(1, place);
    EXPECT_EQ(accepted, std::vector<int64_t>{2});
    frames(2);
    EXPECT_EQ(list().content().children().size(), 2);

    // This touch is never ended. The list must follow the records all the same and shrink from two
    // rows to one.
    machine.touches.begin(*machine.stage.running(), 1, {5, 5}); // a thumb that rests there
    mailHelper().setMails({tapped});
    seconds(1);
    EXPECT_EQ(list().content().children().size(), 1);
}

TEST_F(MailTest, NewMailIsShownAtOnceUnlessThePlayerHasChosenAPage) {
    const MailRecord answeredElsewhere = mail(1, MailType::GM);
    const struct {
        std::vector<MailRecord> known;
        const char *chosen, *shown;
    } cases[] = {{{}, nullptr, "friendBtn"},
                 {{answeredElsewhere}, nullptr, "friendBtn"},
                 {{}, "sysBtn", "sysBtn"},
                 {{answeredElsewhere}, "giftBtn", "giftBtn"}};
    for (const auto& [known, chosen, shown] : cases) {
        SCOPED_TRACE(known.size());
        SCOPED_TRACE(shown);
        // The answer is kept here and called later, so that a page can be chosen while the request
        // is still on its way.
        std::function<void()> answer;
        rpcService().standIn = [&](const RpcService::Question& question) {
            auto* const reply = dynamic_cast<GetMailResponse*>(question.reply.get());
            if (!reply)
                return;
            // The reply holds a gift and a friend request. Without a chosen page the window moves
            // to the friend page, even from the news page on which a known mail had opened it; a
            // chosen page stays.
            for (const MailType type : {MailType::GIVE_STRENGTH, MailType::ADD_FRIEND})
                reply->add_mail()->set_type(static_cast<int>(type));
            answer = question.answer;
        };
        open(known);
        if (chosen)
            tap(inWindow("panel/" + std::string(chosen)));
        answer();
        EXPECT_FALSE(inWindow<Button>("panel/" + std::string(shown)).isEnabled());
    }
}

// The servers may not have the mail any more, or the player has had enough gifts for a day.
TEST_F(MailTest, WhatWasNotAcceptedIsAskedForAgain) {
    for (const ErrorCode code : {ErrorCode::NOT_AVAILABLE, ErrorCode::SUCCESS})
        for (const bool isStillThere : {false, true}) {
            SCOPED_TRACE(isStillThere);
            // Without this, opening the window would run the answers of the previous case, which
            // could take away the mail just set.
            rpcService().standIn = {};
            open({mail(1, MailType::GIVE_STRENGTH)});
            // The reply never lists an accepted id, so even the code SUCCESS means that mail 1 was
            // not accepted. The window then asks for the mails again, and that second reply
            // decides whether the mail stays.
            rpcService().standIn = [=](const RpcService::Question& question) {
                if (auto* const refused = dynamic_cast<ProcMailResponse*>(question.reply.get()))
                    refused->set_errorcode(static_cast<int>(code));
                if (auto* const list = dynamic_cast<GetMailResponse*>(question.reply.get());
                    list && isStillThere) {
                    list->add_mail()->set_mailid(1);
                    list->mutable_mail(0)->set_type(static_cast<int>(MailType::GIVE_STRENGTH));
                }
                if (question.reply)
                    question.answer();
            };
            const size_t before = machine.stage.running()->children().size();
            tap(part(row(0), "accept"));
            const bool isTold = machine.stage.running()->children().size() > before;
            EXPECT_EQ(isTold, isStillThere); // that this is all for today
            seconds(1);
            EXPECT_EQ(mailHelper().getMailCount(), isStillThere ? 1 : 0);
            EXPECT_EQ(isShown("mail_empty"), !isStillThere);
        }
}

TEST_F(MailTest, TellsThatAListOfFriendsIsFull) {
    // Accepting tells the player when fewer requests were answered than were sent: one of one is
    // fine, one of two through "ok" is not. A refusal that isn't answered stays silent.
    const struct {
        const char* button;
        int accepted; // how many requests the servers answer
        bool isTold;
    } cases[] = {
        {"accept", 0, true}, {"refuse", 0, false}, {"accept", 1, false}, {"ok", 1, true}, {"ok", 2, false}};
    for (const auto& [button, accepted, isTold] : cases) {
        SCOPED_TRACE(button);
        SCOPED_TRACE(accepted);
        rpcService().standIn = {};
        open({mail(1, MailType::ADD_FRIEND), mail(2, MailType::ADD_FRIEND)});
        rpcService().standIn = [accepted](const RpcService::Question& question) {
            if (auto* const answered = dynamic_cast<ProcMailResponse*>(question.reply.get()))
                for (int mailId = 1; mailId <= accepted; ++mailId)
                    answered->add_mailids(mailId);
            // The new list holds whatever was not answered. With one accepted, only mail 2 comes
            // back; with two, the list is empty.
            if (auto* const list = dynamic_cast<GetMailResponse*>(question.reply.get()))
                for (int mailId = accepted + 1; mailId <= 2; ++mailId) {
                    GetMailResponse::Mail& left = *list->add_mail();
                    left.set_mailid(mailId);
                    left.set_type(static_cast<int>(MailType::ADD_FRIEND));
                }
            if (question.reply)
                question.answer();
        };
        // The "ok" button acts on both requests, the others on the first row alone. Comparing with
        // a std::string compares the letters and not the pointers.
        tap(button == std::string("ok") ? inWindow("panel/ok") : part(row(0), button));
        // A notice would be the newest child of the stage. If the last child has no label named
        // "text", the pointer is null and counts as no notice.
        Node& last = *machine.stage.running()->children().back();
        const auto* const text = dynamic_cast<const Label*>(getChildByName(last, "text"));
        EXPECT_EQ(text && text->text() == getStr("add_friend_tips_3"), isTold);
        seconds(2);
        EXPECT_EQ(mailHelper().getMailCount(), 2 - accepted);
    }
}

} // namespace
