#include "app/fendo/tags.h"

#include "app/sdk/bridge.h"
#include "engine/engine.h"
#include "engine/phone/reports.h"

#include <algorithm>
#include <iterator>

namespace {

struct Tag {
    std::string_view place;
    int id; // given by the crash-report service
};

constexpr Tag TAGS[] = {
    {"main", 47575},
    {"main_update", 47576},
    {"loginLogic_login", 47577},
    {"storyScene", 47578},
    {"mainScene", 47579},
    {"gameScene", 47580},
    {"loginLogic", 47589},
    {"gameScene_1", 47644},
    {"gameScene_2", 47645},
    {"gameScene_3", 47646},
    {"gameScene_4", 47647},
    {"gameScene_5", 47648},
    {"gameScene_6", 47649},
    {"gameScene_7", 47650},
    {"gameScene_8", 47651},
    {"gameScene_9", 47652},
    {"gameScene_10", 47653},
    {"gameScene_11", 47654},
    {"gameScene_12", 47655},
    {"gameScene_13", 47656},
    {"gameScene_14", 47657},
    {"gameScene_15", 47658},
    {"gameScene_16", 47659},
    {"gameScene_17", 47660},
    {"gameScene_18", 47661},
    {"gameScene_19", 47662},
    {"gameScene_20", 47663},
    {"gameScene_21", 47664},
    {"gameScene_22", 47665},
    {"gameScene_23", 47666},
    {"gameScene_24", 47668},
    {"gameScene_25", 47669},
    {"gameScene_26", 47670},
    {"gameScene_27", 47671},
    {"gameScene_28", 47672},
    {"gameScene_29", 47673},
    {"gameScene_30", 47674},
    {"gameScene_31", 47676},
    {"gameScene_32", 47677},
    {"gameScene_33", 47678},
    {"gameScene_34", 47679},
    {"gameScene_35", 47680},
    {"gameScene_36", 47681},
    {"gameScene_infinite", 47682},
    {"main_getEnvJson", 48080},
    {"main_getRuntimeVersion", 48082},
    {"main_updateInfo", 48083},
    {"main_preSDKInit", 48084},
};

} // namespace

void fendoSetTag(std::string_view place) {
    if (!bridge().isAndroid() || !bridge().hasFeature("fendo"))
        return;
    const auto tag = std::find_if(std::begin(TAGS), std::end(TAGS),
                                  [=](const Tag& other) { return other.place == place; });
    if (tag != std::end(TAGS))
        engine().phone.crashReporter->setTag(tag->id);
}
