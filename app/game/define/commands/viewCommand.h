// The commands that show something are plain structs; this makes them commands, and finds who plays each.
//
//     commands.push(makeCommand(ShowScore{.row = 2, .column = 3, .score = 80, .color = ElementColor::RED}));
//
//     players.on<ShowScore>([](ShowScore& score, BaseCommand& command) {
//         ...
//         command.finish();
//     });
//
// Such a struct names itself (`typeName`) and its members (`fields`, see jsonText.h). One that must not wait
// in a queue says `isQueued = false`.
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

// Who plays which struct.
class CommandPlayers {
public:
    template <typename Arguments>
    void on(std::function<void(Arguments&, BaseCommand&)> player) {
        players[typeid(ViewCommand<Arguments>)] = [player = std::move(player)](BaseCommand& command) {
            player(static_cast<ViewCommand<Arguments>&>(command).arguments, command);
        };
    }

    // False when nobody plays such commands.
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
