#include "tools/windowStates/windowStates.h"
#include "app/language/languageConfig.h"
#include "engine/controls/button.h"
#include "engine/text/label.h"
#include "tests/app/ui/windowTest.h"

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

// GoogleTest would print the bytes of a case.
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

// The fixture looks for missing parts and pictures.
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

} // namespace
