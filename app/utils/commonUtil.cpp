/*
 * Looks up texts by key in the current language and writes a number of seconds as a clock.
 */
#include "app/utils/commonUtil.h"

#include "app/language/languageConfig.h"
#include "app/utils/helper.h"

std::string getStr(std::string_view key) {
    return languageConfig().getString(key);
}

// Hours don't wrap into days: 90000 seconds give 25 hours.
std::string getCountDownStr(int seconds) {
    const TimeSplit split = secondsToDate(seconds);
    return fillText("%02d:%02d:%02d", {split.hours, split.minutes, split.seconds});
}
