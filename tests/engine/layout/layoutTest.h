// An engine for which the test writes the layouts and particles.
#pragma once

#include "engine/files/files.h"
#include "engine/layout/layouts.h"
#include "tests/engine/engineTest.h"

#include <fstream>

class LayoutTest : public EngineTest {
protected:
    LayoutTest() {
        machine.files.searchFirst("res"); // contains the font
        machine.files.searchFirst(assets.path);
        machine.log.setSink([this](std::string_view line) { log.emplace_back(line); });
    }

    // "x.layout.json" is then the layout "x".
    void write(const std::string& file, const std::string& text) const {
        const auto path = std::filesystem::path(assets.path) / file;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }

    Node* show(const std::string& layout) { return scene->add(machine.layouts.make(layout)); }

    TemporaryFolder assets;
    std::vector<std::string> log;
};
