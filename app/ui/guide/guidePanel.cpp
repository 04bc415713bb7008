/*
 * Builds the panel of a guide step from its layout, then brings it to life: clips and a fox for
 * the speech bubbles, a second skeleton under "img", and a city's skeleton when the step has one.
 * Parts that a layout lacks are skipped, so the same code serves panels with different contents.
 * The skeletons become children of the panel's nodes and so belong to the returned tree.
 */
#include "app/ui/guide/guidePanel.h"

#include "app/config/cityAniNameConfig.h"
#include "app/utils/loadResourcesAsync.h"
#include "engine/engine.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/skeleton.h"

#include <array>
#include <string_view>
#include <vector>

namespace {

constexpr auto FOX = "skeletons/guide/fox", FRIEND = "skeletons/guide/friend";
constexpr Vec2 FOX_PLACE{20, 10};
// About 0.43. The 26.0 matters: with two integers the division would give 0.
constexpr double BUBBLE_SPEED = 26.0 / 60;

// The fox smiles, laughs or just looks, at random. He has his own random numbers, since those of the board
// must not depend on him.
void playMood(Skeleton& fox, const std::shared_ptr<Random>& chance) {
    static const std::array<std::vector<std::string_view>, 3> MOODS{{
        {"03qiehuankaixin", "04kaixindaiji", "05kaixinqiehuanchanggui", "02changguidaiji", "02changguidaiji"},
        {"02changguidaiji", "02changguidaiji", "02changguidaiji"},
        {"06qiehuanweixiao", "07weixiaodaiji", "08weixiaoqiehuanchanggui", "02changguidaiji",
         "02changguidaiji"},
    }};
    // The bounds are the first and last index of MOODS, so they must change when a mood is added
    // or removed.
    const auto& mood = MOODS[static_cast<size_t>(chance->integer(0, 2))];
    for (const std::string_view animation : mood)
        fox.thenPlay(animation, &animation == &mood.back() ? [&fox, chance] { playMood(fox, chance); }
                                                           : Skeleton::OnEnd());
}

void showCity(Node& panel, const PanelSpec::City& city) {
    const CityLook* const look = cityAniNameConfig().getCity(city.mapId);
    if (!look)
        return;
    // Without a parent's name, or when the layout has no such part, the city goes directly onto
    // the panel.
    Node* const place = city.parent.empty() ? nullptr : findPart(panel, city.parent);
    (place ? *place : panel).add(std::make_shared<Skeleton>(look->skeleton))->loop("finish");
}

} // namespace

void addGuideFiles(LoadResourcesAsync& loading) {
    loading.addImage("ui/guide/bubble.png");
    loading.addPlists(
        {"skeletons/guide/guide.plist", "gameEffect/light/light.plist", "ui/large/large.plist"});
}

NodePtr makeGuidePanel(const PanelSpec& spec) {
    const NodePtr panel = engine().layouts.make(spec.path);
    for (const std::string name : {"guideUi_1", "guideUi_2"}) {
        Node* const bubble = panel->child(name);
        if (!bubble)
            continue;
        ClipPlayer clips(*bubble, "ui/guide/" + name + ".csb");
        clips.setSpeed(BUBBLE_SPEED);
        clips.loop();
        if (Node* const place = bubble->child("npc")) {
            Skeleton* const fox = place->add(std::make_shared<Skeleton>(FOX));
            fox->setPosition(FOX_PLACE);
            // This has to come before playMood, which only queues animations with thenPlay behind
            // the one that is running.
            fox->play("01chuxian");
            playMood(*fox, std::make_shared<Random>(engine().layouts.newSeed()));
        }
    }
    Node* const image = panel->child("img");
    // Both the image and its part may be missing; then nobody speaks here.
    if (Node* const place = image ? image->child("npc") : nullptr) {
        Skeleton* const speaker = place->add(std::make_shared<Skeleton>(FRIEND));
        speaker->play("chuxian");
        speaker->thenLoop("daiji");
    }
    if (spec.city)
        showCity(*panel, *spec.city);
    return panel;
}
