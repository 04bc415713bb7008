/*
 * Plays each level at random with several seeds, and reports the games that end in an exception.
 * Faults of the level files are reported in the same way, and either kind makes the exit code 1.
 * By default, each design gets 20 games, with 1000 passed to each as its number of moves.
 */
#include "tools/levelAssets/levelFiles.h"
#include "tools/levelPlayers/randomGame.h"
#include "tools/leveltool/commands.h"

#include <exception>
#include <iostream>

int shakeLevels(const Words& words) {
    int moves = 1000, seeds = 20;
    const auto files = parseFiles(words, {{"--moves", moves, 1}, {"--seeds", seeds, 1}});
    bool isSound = true;
    const auto tell = [&](const std::string& fault) {
        std::cout << fault << std::endl;
        isSound = false;
    };
    for (const auto& file : files) {
        const LevelReading level = readLevelFile(file);
        for (const auto& fault : level.faults)
            tell(fault);
        for (int seed = 1; level.design && seed <= seeds; ++seed) {
            // Stands outside the try block, so that the handler can still ask the game for its
            // round. As the handler is inside the loop, the other seeds are played even after one
            // has failed.
            RandomGame game(level.design, static_cast<unsigned>(seed));
            try {
                game.playThrough(moves);
            } catch (const std::exception& error) {
                tell(file.string() + ": seed " + std::to_string(seed) + ", round " +
                     std::to_string(game.model().stats.round) + ": " + error.what());
            }
        }
    }
    return isSound ? 0 : 1;
}
