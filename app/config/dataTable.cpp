/*
 * Reads and parses a table, passes it to the caller's function and then logs the faults.
 */
#include "app/config/dataTable.h"

#include "base/readOnce.h"
#include "engine/engine.h"
#include "engine/files/files.h"

void readTable(const std::string& file,
               const std::function<void(const SourceValue& table, Faults& faults)>& read) {
    Faults faults(file);
    const auto table = ReadOnce::get(file, [&] {
        const auto text = engine().files.read(file);
        return text ? std::make_shared<const SourceValue>(parseSource(*text, faults)) : nullptr;
    });
    // The table is null when the file can't be read, and then the caller's function isn't run.
    if (table)
        read(*table, faults);
    else
        faults.add(0, "there is no such file");
    // Comes last, since both the parser and the caller's function add faults.
    for (const std::string& line : faults.lines)
        logLine(line);
}
