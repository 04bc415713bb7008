// Reads the tables of the assets that designers tune, such as `config/itemConfig.json`.
//
//     readTable("config/prices.json", [this](const SourceValue& table, Faults& faults) {
//         for (const SourceValue& row : table.items) {
//             Properties price(row, faults);
//             ...
//
// What is wrong with the file is logged, each with its line; the rest of the table counts.
#pragma once

#include "base/dataFile.h"

#include <functional>
#include <string>

void readTable(const std::string& file,
               const std::function<void(const SourceValue& table, Faults& faults)>& read);
