// Plays scores that rise from the board, and words of praise.
#include "app/event/eventBus.h"
#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/boardEvents.h"
#include "app/game/define/commands/clearCommands.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/scorePopup.h"
#include "app/game/viewCommands/viewCommands.h"
#include "app/sound/sound.h"

void addScorePlayers(CommandPlayers& players, LevelView& levelView) {
    // The command finishes as soon as the popup is set up, so the commands behind it don't wait
    // for the digits to rise.
    players.on<ShowScore>([&levelView](ShowScore& shown, BaseCommand& command) {
        showScorePopup(levelView, levelView.getGridCenter({shown.row, shown.column}),
                       {shown.score, shown.color, shown.isSmall, shown.delay});
        // Called at once with the full score, even if `shown.delay` keeps the popup itself hidden
        // for a while.
        levelView.onAddScore(shown.score);
        command.finish();
    });

    players.on<AddSpecialScoreAnimation>(
        [&levelView](AddSpecialScoreAnimation& praise, BaseCommand& command) {
            constexpr double wait = 0.05; // seconds; the mascot reacts before the words appear
            constexpr double above = 180;
            // The rank is copied because the callback runs after this handler has returned;
            // `levelView` is the view whose own timer runs it.
            levelView.scheduleOnce(wait, [&levelView, rank = praise.rank] {
                // Ranks outside 1 to 4 get neither words nor sound. The event below goes out for
                // them all the same.
                if (rank < 1 || rank > 4)
                    return;
                const auto [width, height] = levelView.size();
                // The rank picks both the words and the sound: rank 3 plays "pingJiaWenZi3" and
                // "S_Score3".
                animationUtils().playAnimation(animationConfig().get("pingJiaWenZi" + std::to_string(rank)),
                                               {.parent = &levelView,
                                                .position = {width / 2, height / 2 + above},
                                                .localZOrder = BoardOrder::PRAISE});
                sound().playEffect("S_Score" + std::to_string(rank));
            });
            command.finish();
            eventBus().dispatch(eventType::show_special_score, {.praiseLevel = praise.rank});
        });
}
