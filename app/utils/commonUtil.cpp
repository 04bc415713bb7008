#include "app/utils/commonUtil.h"

#include "app/game.h"
#include "app/language/languageConfig.h"
#include "app/sdk/bridge.h"

void restartApplication() {
    game().bridge.restartApplication();
}

std::string getStr(std::string_view key) {
    return game().languageConfig.getString(key);
}

std::string getCountDownStr(int seconds) {
    return fillText("%02d:%02d:%02d", {seconds / 3600, seconds / 60 % 60, seconds % 60});
}
