#include "app/config/dataTable.h"

#include "engine/engine.h"
#include "engine/files/files.h"

void readTable(const std::string& file,
               const std::function<void(const SourceValue& table, Faults& faults)>& read) {
    Faults faults(file);
    if (const auto text = engine().files.read(file))
        read(parseSource(*text, faults), faults);
    else
        faults.add(0, "there is no such file");
    for (const std::string& line : faults.lines)
        logLine(line);
}
