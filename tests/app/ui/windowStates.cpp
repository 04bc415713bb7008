#include "tools/windowStates/windowStates.h"
#include "app/language/languageConfig.h"
#include "engine/controls/button.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

namespace {

struct Case {
    std::string_view modulePath;
    WindowState state;
};

std::vector<Case> allCases() {
    std::vector<Case> cases;
    for (const WindowStatesOf& window : allWindowStates())
        for (const WindowState& state : window.make())
            cases.push_back({window.modulePath, state});
    return cases;
}

// Without this, GoogleTest prints the bytes of a case.
void PrintTo(const Case& shown, std::ostream* out) {
    *out << shown.modulePath << ", " << shown.state.name;
}

class WindowStateTest : public WindowTest, public testing::WithParamInterface<Case> {
protected:
    WindowStateTest() : WindowTest(SystemKind::ANDROID) {}
};

void expectTexts(const Node& node) {
    const auto* const label = dynamic_cast<const Label*>(&node);
    const auto* const button = dynamic_cast<const Button*>(&node);
    EXPECT_NE(label ? label->text() : button ? button->title() : "", "nil") << node.name;
    for (const NodePtr& child : node.children())
        expectTexts(*child);
}

// The fixture fails when the log reports missing parts or pictures.
TEST_P(WindowStateTest, IsWholeInBothLanguages) {
    for (const LanguageType language : {LanguageType::ENGLISH, LanguageType::CHINESE}) {
        languageConfig().setLanguage(language);
        openScene();
        GetParam().state.open();
        seconds(1);
        ASSERT_EQ(uiManager().getTopUI().moduleName, GetParam().modulePath);
        expectTexts(uiManager().getTopUI().ui->view());
    }
}

INSTANTIATE_TEST_SUITE_P(AllWindows, WindowStateTest, testing::ValuesIn(allCases()));

// ---- Taps ----

// Finds everything that can be tapped. Of a long list with equal rows, only the first two are tapped.
void findControls(Node& node, std::vector<Control*>& found) {
    if (!node.isVisible())
        return;
    auto* const control = dynamic_cast<Control*>(&node);
    if (control && control->isTouchEnabled() && control->isEnabled() &&
        std::ranges::count(found, node.name, &Node::name) < 2)
        found.push_back(control);
    for (const NodePtr& child : node.children())
        findControls(*child, found);
}

class WindowTapTest : public WindowTest, public testing::WithParamInterface<std::string_view> {};

// A tip or a window that opens after a tap may lack parts as well.
TEST_P(WindowTapTest, EveryControlTakesOne) {
    const auto window = std::ranges::find(allWindowStates(), GetParam(), &WindowStatesOf::modulePath);
    size_t tapped = 0;
    for (;; ++tapped) {
        if (uiManager().getTopUI().moduleName != GetParam()) {
            openScene();
            window->make().front().open();
            seconds(1);
        }
        std::vector<Control*> controls;
        findControls(uiManager().getTopUI().ui->view(), controls);
        if (tapped >= controls.size())
            break;
        tap(*controls[tapped]);
        seconds(0.7);
    }
    EXPECT_GT(tapped, 0);
}

std::vector<std::string_view> allWindows() {
    std::vector<std::string_view> windows;
    for (const WindowStatesOf& window : allWindowStates())
        windows.push_back(window.modulePath);
    return windows;
}

INSTANTIATE_TEST_SUITE_P(AllWindows, WindowTapTest, testing::ValuesIn(allWindows()));

// The tests above open no others.
TEST(WindowStates, AreListedForEveryWindow) {
    const std::regex pattern(R"re(modulePath = "([\w.]+)")re");
    for (const auto& file : std::filesystem::recursive_directory_iterator("app/ui")) {
        std::stringstream content;
        content << std::ifstream(file.path()).rdbuf();
        const std::string text = content.str();
        if (std::smatch found; std::regex_search(text, found, pattern))
            EXPECT_THAT(allWindows(), testing::Contains(found[1].str()));
    }
}

} // namespace
