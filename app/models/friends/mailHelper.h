// The player's mail, as it was last fetched.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/bag/itemModelHelper.h"
#include "base/current.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

struct MailRecord {
    int64_t mailId = 0;
    MailType type = MailType::GM;
    int64_t time = 0;
    // Who sent it; not for system mail
    std::string nickname;
    int headImage = 1;
    int maxPassedLevelId = 0;
    int totalStar = 0;
    // Only for system mail
    std::string content;
    std::vector<AwardItem> showItems;
};

class MailHelper final : public Current<MailHelper> {
public:
    MailHelper();

    // Asks the server, and calls back once the list is up to date. Without an answer, nothing changes.
    void sync(std::function<void()> callback = {});

    int getMailCount() const;
    bool hasMail(int64_t mailId) const;
    // The oldest first.
    std::vector<MailRecord> getMailListByType(MailType type) const;
    void deleteMailByType(MailType type, const std::vector<int64_t>& mailIds);

    void setMails(std::vector<MailRecord> mails); // replaces all mail

private:
    std::map<MailType, std::vector<MailRecord>> mailsByType;
};

inline MailHelper& mailHelper() {
    return MailHelper::alive();
}
