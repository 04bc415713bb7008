#include "engine/files/unzip.h"

#include <zip.h>

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <memory>
#include <stdexcept>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;
using Entry = std::unique_ptr<zip_file_t, decltype(&zip_fclose)>;

// Thrown by `unpack` with the reason, which `unzip` returns.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

Archive open(const Files::Path& path) {
    int code = 0;
    if (zip_t* archive = zip_open(path.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, &code))
        return {archive, &zip_discard};
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    const std::string reason = zip_error_strerror(&error);
    zip_error_fini(&error);
    throw Refusal(reason);
}

// Whether the name means the same on every system: parts with slashes between them, none of which is special.
bool isPlainName(std::string_view name) {
    if (name.ends_with('/'))
        name.remove_suffix(1);
    const auto isOdd = [](char letter) {
        return static_cast<unsigned char>(letter) < ' ' || letter == '\\' || letter == ':' || letter == 127;
    };
    if (std::any_of(name.begin(), name.end(), isOdd))
        return false;
    while (true) {
        const std::string_view part = name.substr(0, name.find('/'));
        if (part.empty() || part == "." || part == "..")
            return false;
        if (part.size() == name.size())
            return true;
        name.remove_prefix(part.size() + 1);
    }
}

// Whether the entry is a file or a folder, and not a link or a device.
bool isPlainKind(zip_t* archive, zip_uint64_t index) {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
    const auto kind = (attributes >> 16) & S_IFMT;
    return kind == 0 || kind == S_IFREG || kind == S_IFDIR;
}

// Returns the number of bytes. Throws when there are more than `most`.
uint64_t unpackFile(zip_t* archive, zip_uint64_t index, const Files::Path& path, uint64_t most) {
    const Entry entry(zip_fopen_index(archive, index, 0), &zip_fclose);
    if (!entry)
        throw Refusal(zip_strerror(archive));
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    uint64_t bytes = 0;
    char part[64 * 1024];
    zip_int64_t count = 0;
    while ((count = zip_fread(entry.get(), part, sizeof part)) > 0) {
        bytes += static_cast<uint64_t>(count);
        if (bytes > most)
            throw Refusal("too large");
        file.write(part, count);
    }
    if (count < 0)
        throw Refusal(zip_file_strerror(entry.get()));
    if (!file.flush())
        throw Refusal("can't write " + path.string());
    return bytes;
}

// Returns the names of the unpacked files.
std::vector<std::string> unpack(zip_t* archive, const Files::Path& folder, const UnzipLimits& limits) {
    const zip_int64_t count = zip_get_num_entries(archive, 0);
    if (count > limits.entries)
        throw Refusal("too many entries");
    std::vector<std::string> names;
    uint64_t bytes = 0;
    for (zip_int64_t i = 0; i < count; ++i) {
        const auto index = static_cast<zip_uint64_t>(i);
        const char* found = zip_get_name(archive, index, 0);
        const std::string name = found ? found : "";
        if (!isPlainName(name) || !isPlainKind(archive, index))
            throw Refusal(fmt::format("it holds the odd entry \"{}\"", name));
        if (name.ends_with('/')) {
            std::filesystem::create_directories(folder / name);
            continue;
        }
        bytes += unpackFile(archive, index, folder / name, limits.bytes - bytes);
        names.push_back(name);
    }
    return names;
}

// Writes everything to the disk at once. Doing that file by file takes many times as long.
void flushDisk(const Files::Path& folder) {
    const int handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0)
        return;
    ::syncfs(handle);
    ::close(handle);
}

} // namespace

std::string unzip(Files& files, const Files::Path& archive, const Files::Path& folder, UnzipLimits limits) {
    const Files::Path beside = folder.string() + ".unpacking";
    std::string reason;
    try {
        if (!files.remove(beside) || !files.makeFolder(beside))
            throw Refusal("can't write " + beside.string());
        const auto names = unpack(open(archive).get(), beside, limits);
        flushDisk(beside);
        for (const std::string& name : names)
            if (!files.move(beside / name, folder / name))
                throw Refusal("can't write " + (folder / name).string());
    } catch (const std::exception& error) { // also catches errors of the file system
        reason = error.what();
    }
    files.remove(beside);
    return reason;
}
