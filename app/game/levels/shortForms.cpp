/*
 * Parses the short texts for cells, moves, paths and weights. Each parser puts a Scanner on its
 * text, takes numbers and signs from the left and makes sure that nothing is left over. The first
 * mistake ends the parsing with an exception, so a caller never gets half a result.
 */
#include "app/game/levels/shortForms.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace {

// No difficulty number gets this high. The limit keeps a typing mistake from filling the memory.
constexpr int MAX_WEIGHTS = 1000;

[[noreturn]] void refuse(const std::string& reason) {
    throw std::invalid_argument(reason);
}

// Reads a short form from left to right, and skips blanks.
class Scanner {
public:
    // Blanks are skipped here and after each sign or number, so rest never begins with one and the
    // other methods needn't care.
    explicit Scanner(std::string_view text) : rest(text), whole(text) { skipBlanks(); }

    bool atEnd() const { return rest.empty(); }

    bool accept(char sign) {
        if (rest.empty() || rest.front() != sign)
            return false;
        rest.remove_prefix(1);
        skipBlanks();
        return true;
    }

    void expect(char sign) {
        if (!accept(sign))
            unexpected(fmt::format("'{}'", sign));
    }

    template <typename Number>
    Number number() {
        Number value{};
        // Stops at the first sign that isn't part of the number, so "1-3" gives 1 and leaves "-3".
        // A minus in front is accepted, and a number too large for the type is refused like a
        // missing one.
        const auto result = std::from_chars(rest.data(), rest.data() + rest.size(), value);
        if (result.ec != std::errc{})
            unexpected("a number");
        rest.remove_prefix(result.ptr - rest.data());
        skipBlanks();
        return value;
    }

    void expectEnd() const {
        if (!atEnd())
            unexpected("nothing more");
    }

private:
    void skipBlanks() {
        while (!rest.empty() && rest.front() == ' ')
            rest.remove_prefix(1);
    }

    // The text "3:x" leads to: "3:x" has "x" where a number belongs.
    [[noreturn]] void unexpected(const std::string& wanted) const {
        const auto found = rest.empty() ? "the end" : fmt::format("\"{}\"", rest);
        refuse(fmt::format("\"{}\" has {} where {} belongs", whole, found, wanted));
    }

    std::string_view rest;
    std::string_view whole;
};

void demandOnBoard(GridPos pos, BoardSize size) {
    if (pos.row < 1 || pos.row > size.rows || pos.column < 1 || pos.column > size.columns) {
        refuse(fmt::format("cell {} lies outside the board of {} rows and {} columns", cellText(pos),
                           size.rows, size.columns));
    }
}

GridPos scanCell(Scanner& scanner, BoardSize size) {
    GridPos pos;
    pos.row = scanner.number<int>();
    scanner.expect(':');
    pos.column = scanner.number<int>();
    demandOnBoard(pos, size);
    return pos;
}

// Reads ranges such as "1-3,7".
std::vector<std::pair<int, int>> scanRanges(Scanner& scanner) {
    std::vector<std::pair<int, int>> ranges;
    do {
        const auto first = scanner.number<int>();
        // A single number becomes a range with equal ends, so "1-3,7" gives 1 to 3 and 7 to 7.
        const auto last = scanner.accept('-') ? scanner.number<int>() : first;
        if (last < first)
            refuse(fmt::format("the range {}-{} runs backwards", first, last));
        ranges.emplace_back(first, last);
    } while (scanner.accept(','));
    return ranges;
}

} // namespace

std::string cellText(GridPos pos) {
    return fmt::format("{}:{}", pos.row, pos.column);
}

GridPos parseCell(std::string_view text, BoardSize size) {
    Scanner scanner(text);
    const auto pos = scanCell(scanner, size);
    scanner.expectEnd();
    return pos;
}

std::vector<GridPos> parseCells(std::string_view text, BoardSize size) {
    Scanner scanner(text);
    std::vector<GridPos> cells;
    do {
        const auto rows = scanRanges(scanner);
        scanner.expect(':');
        const auto columns = scanRanges(scanner);
        // Combines each range of rows with each range of columns, so "1-2:3,5" gives 1:3, 2:3,
        // 1:5, 2:5 in this order.
        for (const auto& [firstRow, lastRow] : rows) {
            for (const auto& [firstColumn, lastColumn] : columns) {
                // Ranges never run backwards, so the first and last corner vouch for all cells
                // between them. Checking them before the loops stops a huge range before it adds
                // any cell.
                demandOnBoard({firstRow, firstColumn}, size);
                demandOnBoard({lastRow, lastColumn}, size);
                for (int row = firstRow; row <= lastRow; ++row) {
                    for (int column = firstColumn; column <= lastColumn; ++column) {
                        const GridPos pos{row, column};
                        if (std::find(cells.begin(), cells.end(), pos) != cells.end())
                            refuse(fmt::format("cell {} is named twice", cellText(pos)));
                        cells.push_back(pos);
                    }
                }
            }
        }
    } while (scanner.accept(';'));
    scanner.expectEnd();
    return cells;
}

std::pair<GridPos, GridPos> parseMove(std::string_view text, BoardSize size) {
    Scanner scanner(text);
    const auto from = scanCell(scanner, size);
    scanner.expect('>');
    const auto to = scanCell(scanner, size);
    scanner.expectEnd();
    return {from, to};
}

std::vector<GridPos> parsePath(std::string_view text, BoardSize size) {
    Scanner scanner(text);
    std::vector<GridPos> path{scanCell(scanner, size)};
    while (scanner.accept('>')) {
        const auto corner = scanCell(scanner, size);
        // A straight step changes either the row or the column. From 2:1 both 4:4, which changes
        // both, and 2:1, which changes neither, are refused.
        if ((corner.row != path.back().row) == (corner.column != path.back().column)) {
            refuse(fmt::format("the way from {} to {} is no straight line", cellText(path.back()),
                               cellText(corner)));
        }
        while (path.back() != corner) {
            auto next = path.back();
            // Each difference of comparisons is 1, 0 or -1, so next moves one cell towards the
            // corner: from 2:1 to 2:4 it adds 2:2, 2:3 and 2:4.
            next.row += (corner.row > next.row) - (corner.row < next.row);
            next.column += (corner.column > next.column) - (corner.column < next.column);
            // The first cell counts too, so a path can't close into a ring.
            if (std::find(path.begin(), path.end(), next) != path.end())
                refuse("the path crosses itself at " + cellText(next));
            path.push_back(next);
        }
    }
    scanner.expectEnd();
    return path;
}

std::vector<double> parseWeights(std::string_view text) {
    Scanner scanner(text);
    std::vector<double> weights;
    // The body runs before the end is tested, so an empty text is refused for its missing number.
    do {
        const auto weight = scanner.number<double>();
        const auto count = scanner.accept('x') ? scanner.number<int>() : 1;
        // A count below 1 is sorted out before it is added to the unsigned size. The limit holds
        // for the sum: "4x600 3x600" fails at the second part, before its weights are added.
        if (count < 1 || count > MAX_WEIGHTS || weights.size() + count > MAX_WEIGHTS)
            refuse(fmt::format("\"{}\" lists no or too many weights", text));
        weights.insert(weights.end(), count, weight);
    } while (!scanner.atEnd());
    return weights;
}
