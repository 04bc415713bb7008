// Directions. The board, its guns and its water number them differently, so each has a type of its own.
#pragma once

#include "app/game/define/gridPos.h"
#include "base/enumKeys.h"

#include <cstdint>

// For neighbours, the sides that ropes close, conveyors, and the push of a blast.
enum class Direction : uint8_t { RIGHT = 1, DOWN, LEFT, UP, UP_LEFT, UP_RIGHT, DOWN_LEFT, DOWN_RIGHT };

template <>
inline constexpr auto enumKeys<Direction> = std::to_array<EnumKey<Direction>>({
    {Direction::RIGHT, "RIGHT"},
    {Direction::DOWN, "DOWN"},
    {Direction::LEFT, "LEFT"},
    {Direction::UP, "UP"},
    {Direction::UP_LEFT, "UP_LEFT"},
    {Direction::UP_RIGHT, "UP_RIGHT"},
    {Direction::DOWN_LEFT, "DOWN_LEFT"},
    {Direction::DOWN_RIGHT, "DOWN_RIGHT"},
});

// The order in which the rules visit a cell's neighbours. It is fixed, so that a game can be repeated
// exactly.
inline constexpr std::array NEIGHBOUR_DIRECTIONS{Direction::RIGHT, Direction::LEFT, Direction::DOWN,
                                                 Direction::UP};

constexpr GridPos neighbour(GridPos pos, Direction direction) {
    switch (direction) {
    case Direction::RIGHT:
        return {pos.row, pos.column + 1};
    case Direction::DOWN:
        return {pos.row + 1, pos.column};
    case Direction::LEFT:
        return {pos.row, pos.column - 1};
    case Direction::UP:
        return {pos.row - 1, pos.column};
    case Direction::UP_LEFT:
        return {pos.row - 1, pos.column - 1};
    case Direction::UP_RIGHT:
        return {pos.row - 1, pos.column + 1};
    case Direction::DOWN_LEFT:
        return {pos.row + 1, pos.column - 1};
    case Direction::DOWN_RIGHT:
        return {pos.row + 1, pos.column + 1};
    }
    return pos;
}

// Where a gun or a cannon shoots.
enum class HeadingType : uint8_t { RIGHT = 1, DOWN, LEFT, UP };

template <>
inline constexpr auto enumKeys<HeadingType> = std::to_array<EnumKey<HeadingType>>({
    {HeadingType::RIGHT, "RIGHT"},
    {HeadingType::DOWN, "DOWN"},
    {HeadingType::LEFT, "LEFT"},
    {HeadingType::UP, "UP"},
});

constexpr GridPos neighbour(GridPos pos, HeadingType heading) {
    return neighbour(pos, static_cast<Direction>(heading));
}

// Whether a door, a rope or a bear is horizontal or vertical.
enum class DoorHeading : uint8_t { LANDSCAPE = 1, PORTRAIT };

template <>
inline constexpr auto enumKeys<DoorHeading> = std::to_array<EnumKey<DoorHeading>>({
    {DoorHeading::LANDSCAPE, "LANDSCAPE"},
    {DoorHeading::PORTRAIT, "PORTRAIT"},
});

// Where water flows; `NONE` is the cell where it enters the board.
enum class WaterDirection : uint8_t {
    NONE,
    LEFT,
    RIGHT,
    UP,
    DOWN,
    UP_LEFT,
    UP_RIGHT,
    DOWN_LEFT,
    DOWN_RIGHT,
};

template <>
inline constexpr auto enumKeys<WaterDirection> = std::to_array<EnumKey<WaterDirection>>({
    {WaterDirection::NONE, "NONE"},
    {WaterDirection::LEFT, "LEFT"},
    {WaterDirection::RIGHT, "RIGHT"},
    {WaterDirection::UP, "UP"},
    {WaterDirection::DOWN, "DOWN"},
    {WaterDirection::UP_LEFT, "UP_LEFT"},
    {WaterDirection::UP_RIGHT, "UP_RIGHT"},
    {WaterDirection::DOWN_LEFT, "DOWN_LEFT"},
    {WaterDirection::DOWN_RIGHT, "DOWN_RIGHT"},
});

// Diagonal water has an animation of its own.
constexpr bool isSlashDirection(WaterDirection direction) {
    return direction >= WaterDirection::UP_LEFT;
}
