#include "app/stat/statLogger.h"

#include "engine/engine.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr size_t FULL_SIZE = 10240; // bytes

// Returns 0 for a text that isn't a number.
int numberOf(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

int firstLineNumber(std::string_view text) {
    return numberOf(text.substr(0, text.find('\n')));
}

} // namespace

StatLogger::StatLogger(Files::Path usedFolder)
    : folder(std::move(usedFolder)),
      info(engine().files, folder / "info", [](std::string_view text) { return firstLineNumber(text) > 0; }) {
    if (info.content())
        index = firstLineNumber(*info.content());
    // The file "info" may be old or missing. The index must never fall back to files that have been uploaded,
    // or new records would be taken for old ones.
    for (const std::string& name : engine().files.list(folder))
        index = std::max(index, numberOf(name));
}

void StatLogger::log(std::string_view record) {
    if (fileSize > FULL_SIZE)
        ++index;
    if (!fileSize || fileSize > FULL_SIZE)
        fileSize = engine().files.size(file(index)).value_or(0);
    info.save(std::to_string(index) + "\n");
    const std::string entry = std::to_string(record.size()).append("\n").append(record);
    engine().files.append(file(index), entry);
    *fileSize += entry.size();
}

std::vector<std::string> StatLogger::readAllMsg(int fileIndex, int skipped) {
    fileSize.reset();
    std::vector<std::string> records;
    const std::string content = engine().files.read(file(fileIndex)).value_or("");
    for (std::string_view rest = content; !rest.empty();) {
        const size_t lineEnd = std::min(rest.find('\n'), rest.size());
        const auto size = static_cast<size_t>(numberOf(rest.substr(0, lineEnd)));
        if (size == 0 || rest.size() - lineEnd <= size) {
            // Records written behind the damage couldn't be read, so new ones go to a new file.
            if (fileIndex == index)
                info.save(std::to_string(++index) + "\n");
            if (records.empty())
                engine().files.remove(file(fileIndex));
            break;
        }
        if (--skipped < 0)
            records.emplace_back(rest.substr(lineEnd + 1, size));
        rest.remove_prefix(lineEnd + 1 + size);
    }
    return records;
}
