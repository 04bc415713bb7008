#include "app/scenes/login/loginScene.h"

#include "app/boot/assetUpdate.h"
#include "app/boot/bootloader.h"
#include "app/boot/environment.h"
#include "app/language/languageConfig.h"
#include "app/models/models.h"
#include "app/scenes/login/loginLogic.h"
#include "app/screens/sceneManager.h"
#include "app/sdk/bridge.h"
#include "engine/controls/button.h"
#include "engine/controls/percentBar.h"
#include "engine/engine.h"
#include "engine/files/store.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/layout/skeleton.h"
#include "engine/text/label.h"

#include <algorithm>

namespace {

constexpr double LONGEST_CHECK = 3; // seconds
constexpr auto REMEMBERED_ID = "defaultFacebookId";
// The versions of the native app are compared as texts.
constexpr auto LAST_SHELL_WITHOUT_LOGOUT = "1.10.3053";

// Without looking for an update.
void openLogin() {
    LoginScene::Arguments arguments;
    arguments.isForceReenter = true;
    arguments.looksForUpdate = false;
    sceneManager().openScene<LoginScene>(arguments);
}

} // namespace

void LoginScene::onOpened(const Arguments& arguments) {
    rootView->add(std::make_shared<Sprite>("ui/loginUI/background.png"))->setAnchor({0, 0});
    rootView->add(std::make_shared<Skeleton>("ui/loginUI/loading"))->loop("finish");
    layout = engine().layouts.make("ui/loginUI/loginUI.csb");
    layout->name = "loginUI";
    rootView->add(layout);
    for (const auto* later : {"update1", "update2", "loadingTip", "Node_1/playBtn_guest",
                              "Node_1/playBtn_faceBook", "Node_1/loadingTip"})
        show(later, false);
    if (arguments.looksForUpdate)
        return checkForUpdate();
    show("checkForUpdateTip", false);
    offerLogin();
}

void LoginScene::show(std::string_view name, bool isShown) {
    part(*layout, "panel/" + std::string(name)).setVisible(isShown);
}

void LoginScene::checkForUpdate() {
    AssetUpdate& update = assetUpdate();
    const std::string& server = environment().assetsServer;
    if (!server.empty())
        update.requestUpdateInfo(server);
    const double longest = server.empty() ? 0 : LONGEST_CHECK;
    checking = life.createTimer(0, [=, this, &update, elapsed = 0.0](double seconds) mutable {
        elapsed += seconds;
        if (!update.updateInfo && elapsed < longest)
            return;
        checking.stop();
        endCheck();
    });
}

void LoginScene::endCheck() {
    show("checkForUpdateTip", false);
    const auto& info = assetUpdate().updateInfo;
    if (!info) {
        if (!environment().assetsServer.empty())
            logLine("Can't look for an update: " + assetUpdate().missingInfoReason);
        return offerLogin();
    }
    const auto& tooOld = info->notSupportedRuntime;
    if (std::find(tooOld.begin(), tooOld.end(), bridge().runtimeVersion()) != tooOld.end()) {
        logLine("This native shell is too old: " + bridge().runtimeVersion());
        return show("update2", true); // the game can't go on
    }
    const ReleaseVersion& current = bootloader().getVersion();
    const auto target = info->latestMajorVersion.find(current.majorMinor());
    if (target == info->latestMajorVersion.end() || target->second == current.text())
        return offerLogin();
    installUpdate(target->second);
}

void LoginScene::installUpdate(const std::string& target) {
    const auto showProgress = [this](double percent) {
        const int whole = static_cast<int>(percent);
        part<Label>(*layout, "panel/update1/text")
            .setText(languageConfig().getString("updating_tips", whole));
        part<PercentBar>(*layout, "panel/update1/loadingBar").setPercent(whole);
    };
    showProgress(0);
    show("update1", true);
    assetUpdate().updateAssets({.target = target,
                                .assetsServer = environment().assetsServer,
                                .onProgress = showProgress,
                                .onSuccess =
                                    [] {
                                        changeToNewAssets();
                                        openLogin();
                                    },
                                .onFailure =
                                    [this] {
                                        assetUpdate().updateInfo->updateFailed = true;
                                        show("update1", false);
                                        offerLogin();
                                    }});
}

void LoginScene::offerLogin() {
    backKey = engine().notices.backKey.connect([] {
        if (bridge().isAndroid())
            endApplication();
    });
    const std::string remembered = engine().deviceStore[REMEMBERED_ID].text();
    if (!remembered.empty())
        return logIn(remembered);
    show("Node_1/playBtn_guest", true);
    show("Node_1/playBtn_faceBook", true);
    part<Button>(*layout, "panel/Node_1/playBtn_guest").setClickHandler([this] { logIn(""); });
    part<Button>(*layout, "panel/Node_1/playBtn_faceBook").setClickHandler([this] { askSocialLogin(); });
}

void LoginScene::askSocialLogin() {
    if (!bridge().isAndroid())
        // A developer's own account, since a desktop has no social login.
        return logInAs(environment().fakeMobileCode);
    const Json where{{"verifyUrl", environment().verifyUrl}, {"verifyPort", environment().verifyPort}};
    // The answer may come long afterwards, when the player has already logged in otherwise or left this
    // screen.
    bridge().call("login", {writeJson(where)}, life.whileOpen([this](const std::string& text) {
        const Json answer = parseJson(text).value;
        const Json& id = answer["data"]["sdkUserId"];
        if (answer["result"].integer() == 1 && !isLoggingIn)
            logInAs(id.isNumber() ? writeJson(id) : id.text());
    }));
}

void LoginScene::logInAs(const std::string& socialId) {
    if (socialId.empty())
        return;
    engine().deviceStore.set(REMEMBERED_ID, socialId); // the next start logs in by itself
    logIn(socialId);
}

void LoginScene::logIn(const std::string& socialId) {
    isLoggingIn = true;
    show("Node_1/playBtn_guest", false);
    show("Node_1/playBtn_faceBook", false);
    show("Node_1/loadingTip", true);
    guarded([&] { loginLogic().run(layout, socialId); });
}

void restartGame() {
    sceneManager().destroyCurrentScene();
    restartApplication();
    // Where the phone does that, nobody sees what follows.
    changeToNewAssets();
    openLogin();
}

void logOut() {
    engine().deviceStore.set(REMEMBERED_ID, "");
    // Done first, since closing windows may still send something for this player.
    sceneManager().destroyCurrentScene();
    if (bridge().isAndroid() && bridge().runtimeVersion() > LAST_SHELL_WITHOUT_LOGOUT)
        bridge().call("logout", {""});
    openLogin();
}
