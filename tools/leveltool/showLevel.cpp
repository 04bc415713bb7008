/*
 * Prints what a level file holds: its size, stars and goals, the drawing of its board, and a list
 * of what stands on it. showLevel reads the file and names its faults, and if there is a design,
 * print writes it out. The numbers for the list come partly from countBoard and partly from the
 * design's own lists of ropes, vines, belts and bears.
 */
#include "app/game/levels/boardCount.h"
#include "tools/levelAssets/levelFiles.h"
#include "tools/leveltool/commands.h"

#include <iomanip>
#include <iostream>

namespace {

// What a level doesn't have gets no line at all.
void printCount(int count, const std::string& what) {
    if (count > 0)
        std::cout << std::setw(3) << count << "  " << what << "\n";
}

void print(const LevelDesign& design) {
    std::cout << "level " << design.id << ": " << design.rows << " rows, " << design.columns << " columns, "
              << design.steps << " steps\nstars:";
    for (const int score : design.stars)
        std::cout << " " << score;
    std::cout << "\n";
    for (const auto& goal : design.goals) {
        std::cout << "goal: " << keyOf(goal.type);
        // Relies on the real colours standing before NONE in ElementColor; a goal without a colour
        // shows its type alone.
        if (goal.color < ElementColor::NONE)
            std::cout << "/" << keyOf(goal.color);
        if (goal.type == GoalType::FENG_CHE)
            std::cout << "/" << goal.hp;
        std::cout << " " << goal.num << "\n";
    }
    std::cout << "\n";
    for (const auto& row : design.drawing)
        std::cout << row << "\n";
    std::cout << "\n";
    const auto count = countBoard(design);
    for (const auto& [element, number] : count.elements)
        printCount(number, element);
    printCount(static_cast<int>(design.ropes.size()), "ROPE");
    printCount(static_cast<int>(design.vines.size()), "VINE");
    printCount(static_cast<int>(design.belts.size()), "CONVEYOR");
    int group = 0; // the level starts with only one of the groups
    for (const auto& bears : design.bearGroups)
        printCount(static_cast<int>(bears.size()), "BEAR, group " + std::to_string(++group));
    printCount(count.randomJewels, "random jewels");
    printCount(count.emptyCells, "empty cells");
}

} // namespace

int showLevel(const Words& files) {
    // Takes exactly one word, and as that isn't checked for options, it is always used as a file
    // name.
    if (files.size() != 1) {
        std::cerr << "leveltool show FILE\n";
        return 2;
    }
    const auto level = readLevelFile(files.front());
    for (const auto& fault : level.faults)
        std::cerr << fault << "\n";
    if (!level.design)
        return 1;
    print(*level.design);
    return 0;
}
