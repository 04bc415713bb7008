// Reports from players' phones to the makers of the game. The port to a phone replaces these classes by the
// services that it uses. The ones here write to the log, which is enough for a desktop.
#pragma once

#include <string>

// Reports script errors, and the player who had them.
class CrashReporter {
public:
    virtual ~CrashReporter() = default;

    virtual void setUserId(const std::string& userId);
    virtual void setUserValue(const std::string& name, const std::string& value);
    virtual void setTag(int tagId);
    virtual void reportScriptError(const std::string& message, const std::string& stack);
};

// Reports how the game is used, and what players buy.
class UsageAnalytics {
public:
    virtual ~UsageAnalytics() = default;

    virtual void event(const std::string& name, const std::string& text);
    // Reports a payment with real money. `source` stands for the payment service.
    virtual void payment(double amount, int source, const std::string& item, int count, double price);
    // Reports a purchase with the game's own currency.
    virtual void purchase(const std::string& item, int count, double price);
};
