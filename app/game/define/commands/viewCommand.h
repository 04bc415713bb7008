// The commands that show something are plain structs. This file turns them into commands, and finds the
// function that plays each one.
//
//     commands.push(makeCommand(ShowScore{.row = 2, .column = 3, .score = 80, .color = ElementColor::RED}));
//
//     players.on<ShowScore>([](ShowScore& score, BaseCommand& command) {
//         ...
//         command.finish();
//     });
//
// Such a struct has a `typeName`, and a function `fields` that lists its members (see jsonText.h). With
// `isQueued = false`, the command never waits in a queue.
#pragma once

#include "app/game/define/commands/baseCommand.h"
#include "app/game/define/jsonText.h"

#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <utility>

template <typename Arguments>
class ViewCommand final : public BaseCommand {
public:
    explicit ViewCommand(Arguments given) : arguments(std::move(given)) {}

    void run(CommandStage& stage) override { stage.play(*this); }
    bool isQueued() const override {
        if constexpr (requires { Arguments::isQueued; })
            return Arguments::isQueued;
        else
            return true;
    }
    std::string_view getTypeName() const override { return Arguments::typeName; }
    void writeArguments(JsonText& json) const override { json.fields(arguments); }

    Arguments arguments;
};

template <typename Arguments>
std::shared_ptr<ViewCommand<Arguments>> makeCommand(Arguments arguments) {
    return std::make_shared<ViewCommand<Arguments>>(std::move(arguments));
}

// Knows the function that plays each kind of command.
class CommandPlayers {
public:
    template <typename Arguments>
    void on(std::function<void(Arguments&, BaseCommand&)> player) {
        players[typeid(ViewCommand<Arguments>)] = [player = std::move(player)](BaseCommand& command) {
            player(static_cast<ViewCommand<Arguments>&>(command).arguments, command);
        };
    }

    // Returns false when there is no function for this kind of command.
    bool play(BaseCommand& command) const {
        const auto found = players.find(typeid(command));
        if (found == players.end())
            return false;
        found->second(command);
        return true;
    }

private:
    std::unordered_map<std::type_index, std::function<void(BaseCommand&)>> players;
};
