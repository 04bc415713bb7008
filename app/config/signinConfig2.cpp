/*
 * Takes `goldCost`, from 0 to 10000, out of the table and passes over its other properties.
 */
#include "app/config/signinConfig2.h"

#include "app/config/dataTable.h"

void SigninConfig2::read() {
    readTable("config/signinConfig2.json", [this](const SourceValue& table, Faults& faults) {
        Properties config(table, faults);
        goldCost = config.whole("goldCost", 0, 10'000);
        config.ignoreRest();
    });
}
