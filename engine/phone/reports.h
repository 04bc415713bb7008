// What players' phones tell the people who make the game. A phone's port hands in the services that it uses.
// The ones here write to the log, which is what a desktop needs.
#pragma once

#include <string>

// Where a script error happened, and to whom.
class CrashReporter {
public:
    virtual ~CrashReporter() = default;

    virtual void setUserId(const std::string& userId);
    virtual void setUserValue(const std::string& name, const std::string& value);
    virtual void setTag(int tagId);
    virtual void reportScriptError(const std::string& message, const std::string& stack);
};

// How the game is used, and what is bought.
class UsageAnalytics {
public:
    virtual ~UsageAnalytics() = default;

    virtual void event(const std::string& name, const std::string& text);
    // Money that was paid; `source` names the way of payment.
    virtual void payment(double amount, int source, const std::string& item, int count, double price);
    // Something bought with the game's own currency.
    virtual void purchase(const std::string& item, int count, double price);
};
