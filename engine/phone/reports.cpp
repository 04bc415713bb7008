/*
 * Writes reports of crashes and usage as lines to the log and does nothing else with them. The
 * methods keep no state, so they can be called in any order; each hands its parts to logParts().
 */
#include "engine/phone/reports.h"

#include "base/log.h"

#include <sstream>

namespace {

template <typename... Parts>
void logParts(const Parts&... parts) {
    // The parts are joined first, so that each report is a single call of logLine().
    std::ostringstream line;
    (line << ... << parts);
    logLine(line.str());
}

} // namespace

void CrashReporter::setUserId(const std::string& userId) {
    logParts("Crash reports: user ", userId);
}

void CrashReporter::setUserValue(const std::string& name, const std::string& value) {
    logParts("Crash reports: ", name, " = ", value);
}

void CrashReporter::setTag(int tagId) {
    logParts("Crash reports: place ", tagId);
}

void CrashReporter::reportScriptError(const std::string& message, const std::string& stack) {
    logParts("Crash report: ", message, "\n", stack);
}

void UsageAnalytics::event(const std::string& name, const std::string& text) {
    logParts("Use: ", name, " ", text);
}

// The line has another order than the parameters: payment(6, 2, "gem", 10, 0.6) gives "Use: paid 6
// through 2 for 10 x gem at 0.6".
void UsageAnalytics::payment(double amount, int source, const std::string& item, int count, double price) {
    logParts("Use: paid ", amount, " through ", source, " for ", count, " x ", item, " at ", price);
}

void UsageAnalytics::purchase(const std::string& item, int count, double price) {
    logParts("Use: bought ", count, " x ", item, " at ", price);
}
