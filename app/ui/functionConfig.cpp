#include "app/ui/functionConfig.h"

#include "app/config/dataTable.h"
#include "app/screens/windows.h"

#include <algorithm>

void FunctionConfig::read() {
    functions.clear();
    readTable("config/functionConfig.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& value : table.items) {
            const size_t knownFaults = faults.lines.size();
            Properties row(value, faults);
            const FunctionRecord record{row.member<FunctionName>("name"),
                                        row.text("asset"),
                                        row.text("unopenedAsset"),
                                        row.member<AreaType>("area"),
                                        row.whole("limitLevel", 0, 9999),
                                        row.whole("priority", 0),
                                        row.text("window")};
            if (!findWindowClass(record.window))
                row.fault("window", "there is no window " + record.window);
            if (faults.lines.size() == knownFaults)
                functions.push_back(record);
        }
    });
}

const FunctionRecord* FunctionConfig::getFunctionByName(FunctionName name) const {
    const auto found = std::ranges::find(functions, name, &FunctionRecord::name);
    return found == functions.end() ? nullptr : &*found;
}

template <typename Test>
FunctionConfig::Records FunctionConfig::select(Test test) const {
    Records selected;
    for (const FunctionRecord& record : functions)
        if (test(record.limitLevel))
            selected.push_back(&record);
    std::ranges::stable_sort(selected, {}, &FunctionRecord::limitLevel);
    return selected;
}

FunctionConfig::Records FunctionConfig::getOpenedFunctions(int level) const {
    return select([=](int limitLevel) { return limitLevel <= level; });
}

FunctionConfig::Records FunctionConfig::getUnopenedFunctions(int level) const {
    return select([=](int limitLevel) { return limitLevel > level; });
}

bool FunctionConfig::isOpen(FunctionName name, int level) const {
    const FunctionRecord* const function = getFunctionByName(name);
    return function && level >= function->limitLevel;
}

const FunctionRecord* FunctionConfig::getOpeningFunction(int level) const {
    const Records opening = select([=](int limitLevel) { return limitLevel == level; });
    return opening.empty() ? nullptr : opening.front();
}
