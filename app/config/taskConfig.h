// The tasks that the player can work on, as in the table `config/taskConfig.json`: daily ones and
// achievements.
#pragma once

#include "app/boot/readAssets.h"
#include "app/config/awardItem.h"
#include "app/language/twinText.h"
#include "app/messages/rpcEnum.h"
#include "base/current.h"
#include "base/enumKeys.h"

#include <map>
#include <string>

// What a task counts. Names with TODAY count what the player did today, all others what he ever did.
enum class TaskCount {
    // Must stay first: `TaskRow` starts with `counts{}`, which is the value 0. It has no key for
    // the table, so a row that still has it after `readTask` looked at the step and the chain is
    // reported and left out.
    NONE,
    // A highest value and not a total: a task with a `sum` of 20 needs level 20 passed, not twenty
    // wins.
    MAX_PASSED_LEVEL, // the highest normal level passed
    // Goes no higher than 1, so it suits a `sum` of 1, as does `PRIVILEGE_PACK`. `readTask`
    // demands a `toLocation` because of `TO_HIDE_LEVEL`, not because of this count.
    HIDDEN_LEVEL,     // 1 once the hidden level is won
    LEVELS_TODAY,
    HAMMERS,
    HAMMERS_TODAY,
    HAMMERS_BOUGHT,
    SWITCHES,
    ROCKETS,
    MORE_STEPS,
    MORE_STEPS_TODAY,
    BOMB_MAKERS_TODAY,
    THREE_STEPS_TODAY, // "three more steps" taken into a level
    REARRANGES_TODAY,
    LINE_BOMBS_TODAY,
    SURROUND_BOMBS_TODAY,
    GHOST_BOMBS_TODAY,
    // Runs of 3, 7 and 5 maps count as 7, since the longest one matters and not the total.
    VOYAGE_MAPS, // maps in the longest infinite run
    VOYAGE_MAPS_TODAY,
    GOLD,
    GOLD_TODAY,
    PRIVILEGE_PACK, // 1 once the pack is bought
    ENERGY_BOUGHT,
    ENERGY_ASKED_TODAY,
    ENERGY_GIFTS_TODAY,
    FREE_ENERGY,
    FREE_ENERGY_TODAY,
    SIGN_INS,
    SIGN_INS_TODAY,
    STAR_AWARDS,
    FRIENDS,
};
// The names that `counts` may have in the table. A new count needs an entry here before a task can
// use it; `NONE` has none, so it comes about only when the property is absent.
template <>
inline constexpr auto enumKeys<TaskCount> =
    std::to_array<EnumKey<TaskCount>>({{TaskCount::MAX_PASSED_LEVEL, "maxPassedLevel"},
                                       {TaskCount::HIDDEN_LEVEL, "hiddenLevel"},
                                       {TaskCount::LEVELS_TODAY, "levelsToday"},
                                       {TaskCount::HAMMERS, "hammers"},
                                       {TaskCount::HAMMERS_TODAY, "hammersToday"},
                                       {TaskCount::HAMMERS_BOUGHT, "hammersBought"},
                                       {TaskCount::SWITCHES, "switches"},
                                       {TaskCount::ROCKETS, "rockets"},
                                       {TaskCount::MORE_STEPS, "moreSteps"},
                                       {TaskCount::MORE_STEPS_TODAY, "moreStepsToday"},
                                       {TaskCount::BOMB_MAKERS_TODAY, "bombMakersToday"},
                                       {TaskCount::THREE_STEPS_TODAY, "threeStepsToday"},
                                       {TaskCount::REARRANGES_TODAY, "rearrangesToday"},
                                       {TaskCount::LINE_BOMBS_TODAY, "lineBombsToday"},
                                       {TaskCount::SURROUND_BOMBS_TODAY, "surroundBombsToday"},
                                       {TaskCount::GHOST_BOMBS_TODAY, "ghostBombsToday"},
                                       {TaskCount::VOYAGE_MAPS, "voyageMaps"},
                                       {TaskCount::VOYAGE_MAPS_TODAY, "voyageMapsToday"},
                                       {TaskCount::GOLD, "gold"},
                                       {TaskCount::GOLD_TODAY, "goldToday"},
                                       {TaskCount::PRIVILEGE_PACK, "privilegePack"},
                                       {TaskCount::ENERGY_BOUGHT, "energyBought"},
                                       {TaskCount::ENERGY_ASKED_TODAY, "energyAskedToday"},
                                       {TaskCount::ENERGY_GIFTS_TODAY, "energyGiftsToday"},
                                       {TaskCount::FREE_ENERGY, "freeEnergy"},
                                       {TaskCount::FREE_ENERGY_TODAY, "freeEnergyToday"},
                                       {TaskCount::SIGN_INS, "signIns"},
                                       {TaskCount::SIGN_INS_TODAY, "signInsToday"},
                                       {TaskCount::STAR_AWARDS, "starAwards"},
                                       {TaskCount::FRIENDS, "friends"}});

// Where the task's "Go" button leads.
enum class TaskScene {
    TO_PASS_LEVEL,
    // The one destination that changes how `readTask` reads a row: `toLocation` must then be given
    // and be at least 1.
    TO_HIDE_LEVEL,
    TO_USE_MU_CHUI,
    TO_USE_SWITCH,
    TO_USE_ROCKET,
    TO_USE_MORE_STEP,
    TO_USE_GOLD_LEAF,
    TO_FRIEND,
    TO_TOTAL_SIGN,
    TO_TOTAL_STRENGTH,
    TO_STAR,
    TO_TOTAL_INFINIT_GAME,
    TO_SHOP,
    // Used when neither the row nor its chain has a `toWhere`.
    TO_ORDINARY_GAME,
    TO_INFINIT_GAME,
    TO_SIGN,
    TO_MAIL,
    TO_STRENGTH,
    TO_CHAOZHILIBAO,
    TO_FULL_STRENGTH,
};
template <>
inline constexpr auto enumKeys<TaskScene> =
    std::to_array<EnumKey<TaskScene>>({{TaskScene::TO_PASS_LEVEL, "toPassLevel"},
                                       {TaskScene::TO_HIDE_LEVEL, "toHideLevel"},
                                       {TaskScene::TO_USE_MU_CHUI, "toUseMuChui"},
                                       {TaskScene::TO_USE_SWITCH, "toUseSwitch"},
                                       {TaskScene::TO_USE_ROCKET, "toUseRocket"},
                                       {TaskScene::TO_USE_MORE_STEP, "toUseMoreStep"},
                                       {TaskScene::TO_USE_GOLD_LEAF, "toUseGoldLeaf"},
                                       {TaskScene::TO_FRIEND, "toFriend"},
                                       {TaskScene::TO_TOTAL_SIGN, "toTotalSign"},
                                       {TaskScene::TO_TOTAL_STRENGTH, "toTotalStrength"},
                                       {TaskScene::TO_STAR, "toStar"},
                                       {TaskScene::TO_TOTAL_INFINIT_GAME, "toTotalInfinitGame"},
                                       {TaskScene::TO_SHOP, "toShop"},
                                       {TaskScene::TO_ORDINARY_GAME, "toOrdinaryGame"},
                                       {TaskScene::TO_INFINIT_GAME, "toInfinitGame"},
                                       {TaskScene::TO_SIGN, "toSign"},
                                       {TaskScene::TO_MAIL, "toMail"},
                                       {TaskScene::TO_STRENGTH, "toStrength"},
                                       {TaskScene::TO_CHAOZHILIBAO, "toChaozhilibao"},
                                       {TaskScene::TO_FULL_STRENGTH, "toFullStrength"}});

// Also serves as the pattern of a chain: `read` fills in what the steps share, and `readTask` gets
// a copy for each step, so no step changes what the next one starts from.
struct TaskRow {
    int taskId = 0;
    // The default lets `read` start a daily task from `{}`; chains set `EXP_TASK` themselves.
    TaskType type = TaskType::DAILY_TASK;
    // Given once for a chain, from 1 on, so all its steps share it; 0 for daily tasks.
    int order = 0; // position among the achievements
    TaskCount counts{};
    int sum = 1; // how many of `counts` complete the task
    TaskScene toWhere = TaskScene::TO_ORDINARY_GAME;
    int toLocation = 0; // number of the hidden level to win; 0 for other tasks
    // Above 0 it takes the place of `sum` in the text that `desc` makes.
    int behind = 0;     // the normal level after which the hidden one appears
    // Needs both languages, or the task is left out; may hold `{}` for the number.
    TwinText text;
    AwardItem award;

    std::string desc() const; // the text that the player reads
};

class TaskConfig final : public Current<TaskConfig> {
public:
    // The pointer leads into `tasks`, so fetch it again after the assets were read anew. Null also
    // for a task that was left out because of a fault.
    const TaskRow* getRow(int taskId) const; // or null
    // Ascending by id, with daily tasks and achievements mixed; `type` tells them apart, and
    // `order` sorts the achievements.
    const std::map<int, TaskRow>& rows() const { return tasks; }

private:
    void read();

    std::map<int, TaskRow> tasks; // by id
    // Stands after `tasks`, since members are built in the order of declaration and destroyed in
    // reverse: the map exists before the callback can first run, and outlives the connection.
    Connection reading = readAssets([this] { read(); });
};
inline TaskConfig& taskConfig() {
    return TaskConfig::alive();
}
