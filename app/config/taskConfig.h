// The tasks that the player can work on, as in the table `config/taskConfig.json`: daily ones and
// achievements.
#pragma once

#include "app/boot/bootloader.h"
#include "app/config/awardItem.h"
#include "app/language/twinText.h"
#include "app/messages/rpcEnum.h"
#include "base/current.h"
#include "base/enumKeys.h"

#include <map>
#include <string>

// What a task counts, and where its "Go" leads.
enum class TaskScene {
    TO_PASS_LEVEL,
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
    // These only lead somewhere.
    TO_SHOP,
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

struct TaskRow {
    int taskId = 0;
    TaskType type = TaskType::DAILY_TASK;
    int order = 0; // among the achievements
    int sum = 1;
    TaskScene toWhere = TaskScene::TO_ORDINARY_GAME;
    int toLocation = 0; // a hidden level
    int behind = 0;     // the level that hides it
    TwinText text;
    AwardItem award;

    std::string desc() const; // as the player reads it
};

class TaskConfig final : public Current<TaskConfig> {
public:
    const TaskRow* getRow(int taskId) const; // or nothing
    const std::map<int, TaskRow>& rows() const { return tasks; }

private:
    void read();

    std::map<int, TaskRow> tasks; // by id
    Connection reading = bootloader().readAssets([this] { read(); });
};
inline TaskConfig& taskConfig() {
    return TaskConfig::alive();
}
