/*
 * Keeps the payment points in the table's order and searches them from the front, so the first row
 * wins if an id or codename occurs twice.
 */
#include "app/config/buyitemConfig.h"

#include "app/config/dataTable.h"

#include <algorithm>

void BuyitemConfig::read() {
    points.clear();
    readTable("config/buyitemConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            Properties row(value, faults);
            points.push_back({row.whole("id", 0), row.text("codename"), row.text("name")});
        }
    });
}

int BuyitemConfig::idEnum(std::string_view codename) const {
    const auto found = std::ranges::find(points, codename, &PaymentPoint::codename);
    return found == points.end() ? 0 : found->id;
}

// The pointer leads into the list that `read` clears, so it mustn't be kept across a reload.
const PaymentPoint* BuyitemConfig::getById(int id) const {
    const auto found = std::ranges::find(points, id, &PaymentPoint::id);
    return found == points.end() ? nullptr : &*found;
}
