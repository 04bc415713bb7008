// The features that can be opened from the home screen, such as the daily sign-in, and the level from which
// on each one is available: the table `config/functionConfig.json`.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"
#include "base/enumKeys.h"

#include <string>
#include <vector>

enum class FunctionName {
    STAR_AWARD = 1,
    MAIL,
    SIGN_IN,
    RECEIVE_STRENGTH, // free energy at set hours
    NEW_PLAYER_GIFT,
    UPDATE,
    INFINITE_MODE,
    XIN_SHOU_LI_BAO,      // the newbie gift
    XIN_SHOU_SHANG_CHENG, // the newbie shop
    PUSH_GIFT,
    TASK,
    // The gift of the second day, before the player has paid; the next one is for after that.
    SECOND_DAY_TO_BUY,
    SECOND_DAY_TO_GET,
    YI_YUAN_LI_BAO, // the one-yuan gift
};
template <>
inline constexpr auto enumKeys<FunctionName> =
    std::to_array<EnumKey<FunctionName>>({{FunctionName::STAR_AWARD, "STAR_AWARD"},
                                          {FunctionName::MAIL, "MAIL"},
                                          {FunctionName::SIGN_IN, "SIGN_IN"},
                                          {FunctionName::RECEIVE_STRENGTH, "RECEIVE_STRENGTH"},
                                          {FunctionName::NEW_PLAYER_GIFT, "NEW_PLAYER_GIFT"},
                                          {FunctionName::UPDATE, "UPDATE"},
                                          {FunctionName::INFINITE_MODE, "INFINITE_MODE"},
                                          {FunctionName::XIN_SHOU_LI_BAO, "XIN_SHOU_LI_BAO"},
                                          {FunctionName::XIN_SHOU_SHANG_CHENG, "XIN_SHOU_SHANG_CHENG"},
                                          {FunctionName::PUSH_GIFT, "PUSH_GIFT"},
                                          {FunctionName::TASK, "TASK"},
                                          {FunctionName::SECOND_DAY_TO_BUY, "SECOND_DAY_TO_BUY"},
                                          {FunctionName::SECOND_DAY_TO_GET, "SECOND_DAY_TO_GET"},
                                          {FunctionName::YI_YUAN_LI_BAO, "YI_YUAN_LI_BAO"}});

// Where the icon is shown.
enum class AreaType { TOP_LEFT = 1, TOP_RIGHT, BOTTOM_LEFT };
template <>
inline constexpr auto enumKeys<AreaType> =
    std::to_array<EnumKey<AreaType>>({{AreaType::TOP_LEFT, "TOP_LEFT"},
                                      {AreaType::TOP_RIGHT, "TOP_RIGHT"},
                                      {AreaType::BOTTOM_LEFT, "BOTTOM_LEFT"}});

struct FunctionRecord {
    FunctionName name{};
    std::string asset;         // layout of the icon
    std::string unopenedAsset; // layout of the mark above the level button; empty when there is none
    AreaType area{};
    int limitLevel = 0; // available from this level on
    int priority = 0;   // icons with smaller numbers stand higher
    std::string window; // module path of the window that the icon opens
};

class FunctionConfig final : public Current<FunctionConfig> {
public:
    using Records = std::vector<const FunctionRecord*>;

    // Null for a feature that isn't in the table.
    const FunctionRecord* getFunctionByName(FunctionName name) const;
    // These lists are sorted by level.
    Records getOpenedFunctions(int level) const;
    Records getUnopenedFunctions(int level) const;
    bool isOpen(FunctionName name, int level) const;
    // The feature that becomes available at exactly this level, or null.
    const FunctionRecord* getOpeningFunction(int level) const;

private:
    void read();
    template <typename Test>
    Records select(Test test) const;

    std::vector<FunctionRecord> functions;
    Connection reading = readAssets([this] { read(); });
};

inline FunctionConfig& functionConfig() {
    return FunctionConfig::alive();
}
