/*
 * Lets both simulated players play each given level, or all packaged ones, and prints its table
 * row as soon as it is measured. Faults and warnings go to the error stream, apart from the table.
 * A level without a design is skipped and makes the exit code 1, whereas wins without a star don't
 * change it.
 */
#include "tools/levelAssets/levelFiles.h"
#include "tools/leveltool/commands.h"
#include "tools/leveltool/measuredLevels.h"

#include <iostream>

int measureLevels(const Words& words) {
    Words rest = words;
    // Taken out beforehand, because parseOptions expects a number after each option it knows and
    // refuses the others.
    const bool isKept = std::erase(rest, "--keep") > 0;
    int plays = 100, threads = USUAL_THREADS;
    const auto files = parseFiles(rest, {{"--plays", plays, 1}, {"--threads", threads, 1}});
    std::cout << MEASURED_HEADING;
    bool isSound = true;
    for (const auto& file : files) {
        const LevelReading level = readLevelFile(file);
        for (const auto& fault : level.faults)
            std::cerr << fault << "\n";
        if (!level.design) {
            isSound = false;
            continue;
        }
        const MeasuredLevel measured = measureLevel(file, level.design, plays, threads);
        std::cout << measured.row << std::endl;
        if (measured.winsWithoutStar > 0)
            std::cerr << file.string() << ": stars: the first is too high, since " << measured.winsWithoutStar
                      << " wins earn none\n";
        if (isKept) {
            // Read again, since somebody else may be measuring at the same time.
            MeasuredTable table(findAssets());
            table.set(level.design->id, measured);
            table.save();
        }
    }
    return isSound ? 0 : 1;
}
