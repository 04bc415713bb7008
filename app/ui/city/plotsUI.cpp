/*
 * Picks a dialogue that is due at the player's current level and plays it over the current scene.
 * check looks among the unnamed plots of one moment, checkMissed among the named plots of all
 * moments, and both hand the result to show, which reports false if there is nothing to play.
 * PlotView then types one line after another, moved on by taps, and removes itself after the last.
 * A flag in the user defaults keeps a plot from being repeated outside debug mode.
 */
#include "app/ui/city/plotsUI.h"

#include "app/boot/gameMode.h"
#include "app/language/languageConfig.h"
#include "app/models/account/userDefault.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/reports/newPlayerLogger.h"
#include "app/screens/sceneManager.h"
#include "engine/controls/panel.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/skeleton.h"
#include "engine/text/fonts.h"
#include "engine/text/label.h"
#include "engine/text/lines.h"
#include "engine/text/utf8.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

// The view carries this name in the scene, which is how isShowing finds it.
constexpr auto NAME = "plot";
constexpr int BEHIND = 1, IN_FRONT = 3; // drawing orders behind and in front of the layout's dark ground
constexpr int LOGGED_PLOTS = 3;         // only these are logged, since new players meet them first
constexpr int BOUNCE_TAG = 1;

std::string shownKey(const Plot& plot) {
    // Plots without a name are told apart by their id, so plot 7 uses "was_show_plot_7".
    return "was_show_plot_" + (plot.name.empty() ? std::to_string(plot.plotId) : plot.name);
}

bool isDue(const Plot& plot) {
    // The level must match exactly: a plot for level 10 is no longer due once level 11 is passed.
    // Debug mode ignores the flag, so a plot can be watched repeatedly.
    return plot.maxPassedLevelId == levelInfo().getMaxPassedLevelId() &&
           (gameMode().debug || !userDefault()[shownKey(plot)].boolean(false));
}

const Plot* findDue(PlotTime time) {
    const auto& plots = plotsConfig().plotsAt(time);
    // Named plots are passed over here and left to findMissed.
    const auto found =
        std::ranges::find_if(plots, [](const Plot& plot) { return plot.name.empty() && isDue(plot); });
    // The pointer leads into the configured table, so show copies the plot before the dialogue
    // begins.
    return found == plots.end() ? nullptr : &*found;
}

const Plot* findMissed() {
    for (const auto& plots : plotsConfig().plots)
        for (const Plot& plot : plots)
            if (!plot.name.empty() && isDue(plot))
                return &plot;
    return nullptr;
}

// Breaks the text into lines beforehand, so that no word jumps to the next line while it is being typed.
std::string inLines(std::string text, const Label& label) {
    const Typeface& typeface = engine().fonts.typeface(label.style().font);
    std::vector<LinePart> parts;
    std::vector<size_t> places; // where each character begins, in bytes
    for (size_t i = 0; i < text.size(); ++i)
        if ((text[i] & 0xC0) != 0x80)
            places.push_back(i);
    for (const char32_t character : charactersOf(text))
        parts.push_back({character, typeface.advance(character) * label.style().size});
    // The lines are counted in characters but the breaks are set in bytes, which needs one place
    // for each character. If the counts differ, the text is left unbroken.
    if (parts.size() != places.size())
        return text;
    const std::vector<Line> lines = breakEvenly(parts, label.size().width);
    // Goes from the last line to the first, since an inserted byte would shift the places behind
    // it. The first line needs no break before it.
    for (size_t i = lines.size(); i-- > 1;) {
        const size_t begin = places[lines[i].begin];
        // A space at the break is replaced: in "good day", a line that begins at byte 5 turns byte
        // 4 into a line break. Text without spaces, such as Chinese, gets an additional byte, and
        // a break that is already there is kept.
        if (text[begin - 1] == ' ')
            text[begin - 1] = '\n';
        else if (text[begin - 1] != '\n')
            text.insert(begin, 1, '\n');
    }
    return text;
}

// One dialogue on the screen. It is a child of the scene, and ends with it.
class PlotView final : public Node {
public:
    PlotView(const Plot& shownPlot, std::function<void()> endListener)
        : plot(shownPlot),
          onEnd(std::move(endListener)) {
        name = NAME;
        setPosition({Scene::SIZE.width / 2, Scene::SIZE.height / 2});
        stand(left, plot.left);
        stand(right, plot.right);
        // No one speaks yet; changeSpeaker shows the mark for the first line.
        for (const Side* side : {&left, &right})
            side->mark.setVisible(false);
        text.setText("");
        Panel& ground = part<Panel>(layout, "bkg");
        ground.setTouchEnabled(true);
        ground.setClickHandler([this] { onTap(); });
    }

    void start() { playNext(); }

private:
    struct Side {
        Sprite& picture;
        Node& mark;
        int actor = 0;
    };

    static void stand(Side& side, const PlotActor& actor) {
        // An expression belongs to the actor and not to the side, so it stays while the same actor
        // goes on and goes when another takes the place.
        if (side.actor != actor.id)
            removeExpression(side);
        side.actor = actor.id;
        // An actor id of 0 leaves the side empty.
        side.picture.setVisible(actor.id != 0);
        if (actor.id != 0)
            side.picture.setPicture(actor.picture);
    }

    static void removeExpression(const Side& side) {
        if (Node* before = side.picture.child("expression"))
            before->removeFromParent();
    }

    void onTap() {
        // The first tap completes a line that is still being typed, and only the next one moves
        // on.
        if (typing.isRunning())
            showText(spoken.size());
        else
            playNext();
    }

    void playNext() {
        if (next == plot.dialogues.size()) {
            // Removal from the scene may drop the last other owner, and onEnd is a member that is
            // still needed afterwards.
            const NodePtr alive = shared_from_this();
            removeFromParent();
            return onEnd();
        }
        const PlotLine& line = plot.dialogues[next++];
        // Consecutive lines of one actor stay on the same side. A different actor takes the other
        // side, even if it means replacing the one who stood there.
        if (!speaker || speaker->actor != line.actor.id)
            changeSpeaker();
        stand(*speaker, line.actor);
        if (line.bounces)
            bounce(line);
        const bool isChinese = languageConfig().getLanguage() == LanguageType::CHINESE;
        spoken = inLines(isChinese ? line.chinese : line.english, text);
        text.setText(spoken);
        // Places the box for the whole text, so that it doesn't move while typing.
        text.setPosition({text.position().x, text.size().height / 2});
        text.setText("");
        // Runs on every frame and works from the total time, so the speed doesn't depend on the
        // frame rate. The speed counts bytes: at 40, half a second shows up to 20 bytes.
        typing = every(0, [this, elapsed = 0.0](double seconds) mutable {
            elapsed += seconds;
            showText(static_cast<size_t>(elapsed * plotsConfig().speechSpeed));
        });
    }

    // The two sides speak in turns.
    void changeSpeaker() {
        if (speaker) {
            speaker->picture.setOrder(BEHIND);
            speaker->mark.setVisible(false);
        }
        // Without a speaker, this picks the left side, so the first line is spoken there.
        speaker = speaker == &left ? &right : &left;
        speaker->picture.setOrder(IN_FRONT);
        speaker->mark.setVisible(true);
    }

    void bounce(const PlotLine& line) {
        Side& side = *speaker;
        // A bounce that is still running is stopped, so that two don't change the scale at once.
        side.picture.stopAction(BOUNCE_TAG);
        side.picture.run(sequence(scaleTo(3 / 24.0, 1, 1.05), scaleTo(3 / 24.0, 1, 0.97),
                                  scaleTo(4 / 24.0, 1, 1), call([this, &side, &line] {
                                      // The bounce takes 10/24 of a second, and a quick tap may
                                      // have changed the speaker by then; the expression would
                                      // appear on the wrong side. The captured line belongs to the
                                      // view's own copy of the plot.
                                      if (speaker == &side && !line.expression.empty())
                                          express(side, line);
                                  })),
                         BOUNCE_TAG);
    }

    static void express(const Side& side, const PlotLine& line) {
        removeExpression(side);
        Skeleton& expression = *side.picture.add(std::make_shared<Skeleton>("plots/biaoqing"));
        expression.name = "expression";
        expression.setPosition(line.expressionPlace);
        expression.play(line.expression);
    }

    // Shows as many whole characters as fit into this number of bytes.
    void showText(size_t bytes) {
        bytes = std::min(bytes, spoken.size());
        // Steps back to the beginning of a character that would be cut: with characters of three
        // bytes each, 4 bytes become 3.
        while (bytes < spoken.size() && (spoken[bytes] & 0xC0) == 0x80)
            --bytes;
        text.setText(std::string_view(spoken).substr(0, bytes));
        // Both ways of finishing a line end here, by time and by tap, so onTap can tell from the
        // timer whether the line is complete.
        if (bytes == spoken.size())
            typing.stop();
    }

    const Plot plot; // a copy, since an update may replace the table
    const std::function<void()> onEnd;
    // The members below are initialised from the layout, so it has to be declared before them.
    Node& layout = *add(engine().layouts.make("ui/story/newStoryMode/newStoryMode_main.csb"));
    Label& text = part<Label>(layout, "textBox/text");
    Side left{part<Sprite>(layout, "left_act"), part(layout, "textBox/leftImg")};
    Side right{part<Sprite>(layout, "right_act"), part(layout, "textBox/rightImg")};
    Side* speaker = nullptr;
    size_t next = 0; // index of the next line
    std::string spoken;
    Timer typing;
};

void show(const Plot* plot, std::function<void(bool isShown)> callback) {
    if (!plot)
        return callback(false);
    if (plot->name.empty() && plot->plotId <= LOGGED_PLOTS)
        newPlayerLogger().logByName(fmt::format("plot_{}_begin", plot->plotId));
    // Kept by value for the callback, which runs long after the pointer to the plot was valid for
    // certain.
    const std::string key = shownKey(*plot);
    const auto view = std::make_shared<PlotView>(*plot, [key, callback = std::move(callback)] {
        userDefault().set(key, true);
        callback(true);
    });
    sceneManager().getCurrentScene()->rootView->add(view);
    // A named plot gets its flag only when it has been played to the end, so checkMissed can offer
    // it again after an interruption.
    if (plot->name.empty())
        userDefault().set(key, true); // whoever leaves in the middle doesn't see it again
    // Comes after the view was added and the flag set, because a plot without lines ends right
    // here and removes the view again.
    view->start();
}

} // namespace

void plotsUI::check(PlotTime time, std::function<void(bool isShown)> callback) {
    // An empty function would throw when called, so it is replaced by one that does nothing.
    if (!callback)
        callback = [](bool) {};
    show(findDue(time), std::move(callback));
}

void plotsUI::checkMissed(std::function<void(bool isShown)> callback) {
    show(findMissed(), std::move(callback));
}

bool plotsUI::hasPlotInLogin() {
    // Only looks: nothing is shown and no flag is set, so the plot is still due for a later check.
    return findDue(PlotTime::main_from_login) != nullptr;
}

bool plotsUI::isShowing() {
    const SceneBase* const scene = sceneManager().getCurrentScene();
    // Also false while there is no scene.
    return scene && scene->rootView->child(NAME);
}
