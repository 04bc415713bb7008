#include "app/ui/signIn/signInAward.h"

#include "app/config/itemConfig.h"
#include "app/models/days/signInHelper.h"
#include "app/screens/sceneManager.h"
#include "app/sound/sound.h"
#include "app/ui/award/awardAnimation.h"
#include "app/utils/commonUtil.h"
#include "engine/controls/button.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/particles.h"
#include "engine/text/label.h"

namespace {

constexpr double TAKE_OFF = 0.8; // seconds until the award flies off
constexpr auto LAYOUT = "ui/signIn/signInAward.csb";

void showItem(Node& view, std::string_view icon, int itemId) {
    if (const ItemRow* const item = itemConfig().getById(itemId))
        part<Sprite>(view, icon).setPicture(item->icon);
}

Node& starOf(Node& view, int day) {
    return part(view, "weekAward/ball/" + std::to_string(day));
}

// Lets the star drop into its place in the ball.
void dropStar(Node& star) {
    constexpr double FRAME = 1.0 / 30;
    star.run(sequence(together(fadeIn(5 * FRAME), scaleTo(5 * FRAME, 1.6)), scaleTo(3 * FRAME, 1.7),
                      scaleTo(FRAME, 0.9), call([&star] {
                          star.add(std::make_shared<Particles>("particles/particle_qiandaostar.plist"))
                              ->setPosition({10, 10});
                      }),
                      scaleTo(3 * FRAME, 1.04, 1), scaleTo(4 * FRAME, 1)));
}

void showWeek(Node& view, int day, const std::function<void()>& onEnd) {
    const SigninInfo& week = *signInHelper().info;
    const AwardItem gift = week.fullShowItem;
    const bool isFull = week.receivedDays() == SigninInfo::DAYS;
    showItem(view, "weekAward/ball/icon", gift.itemId);
    for (int index = 1; index <= SigninInfo::DAYS; ++index)
        starOf(view, index).setVisible(week.day(index).isReceived);
    starOf(view, day).setScale(0.36);
    starOf(view, day).setOpacity(0);
    part<Label>(view, "text").setText(getStr(isFull ? "sign_in_tips_5" : "sign_in_tips_7"));
    auto& ok = part<Button>(view, "ok");
    part<Label>(ok, "text").setText(getStr(isFull ? "sign_in_tips_4" : "sign_in_tips_6"));

    ClipPlayer(view, LAYOUT).play("turn", [&view, &ok, day, gift, isFull, onEnd] {
        dropStar(starOf(view, day));
        ok.setClickHandler([&view, &ok, gift, isFull, onEnd] {
            sound().playButtonEffect();
            ok.setTouchEnabled(false);
            if (isFull)
                playAwardAnimation({gift}, part(view, "weekAward/ball/icon").worldPosition());
            ClipPlayer(view, LAYOUT).play("fadeOut_week", [&view, end = onEnd] {
                view.removeFromParent();
                end();
            });
        });
        ok.setTouchEnabled(true);
    });
}

} // namespace

void showSigninAward(int day, std::function<void()> onEnd) {
    const AwardItem award = signInHelper().info->day(day).award;
    // Above all windows that are open, and below what flies from here.
    Node& view = *sceneManager().getCurrentScene()->rootView->add(engine().layouts.make(LAYOUT));
    showItem(view, "dayAward/icon", award.itemId);
    part<Label>(view, "dayAward/count").setText(std::to_string(award.count));
    ClipPlayer(view, LAYOUT).play("fadeIn_day");
    auto& ok = part<Button>(view, "ok");
    ok.setClickHandler([&view, &ok, award, day, onEnd = std::move(onEnd)] {
        sound().playButtonEffect();
        ok.setTouchEnabled(false);
        playAwardAnimation({award}, part(view, "dayAward/icon").worldPosition());
        view.run(sequence(delay(TAKE_OFF), call([&view, day, onEnd] { showWeek(view, day, onEnd); })));
    });
}
