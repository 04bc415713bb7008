#include "tools/makeUpdate/bundleMaker.h"

#include "app/boot/updateBundle.h"
#include "engine/files/json.h"
#include "engine/files/signature.h"

#include <zip.h>

#include <fstream>
#include <iterator>
#include <stdexcept>

namespace {

using Path = std::filesystem::path;

std::string contentOf(const Path& file) {
    std::ifstream input(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(input), {}};
}

constexpr auto VERSION_FILE = "version/version.json", SERVERS_FILE = "version/env.json";

std::string versionEntry(const Path& assets, std::string_view name) {
    return parseJson(contentOf(assets / VERSION_FILE)).value[name].text();
}

ReleaseVersion versionOf(const Path& assets) {
    const auto version = ReleaseVersion::parse(versionEntry(assets, "releaseVersion"));
    if (!version)
        throw std::runtime_error((assets / VERSION_FILE).string() + " names no version of three numbers");
    return *version;
}

// A game that doesn't know its servers any more could never be updated again.
void requireServers(const BundleOrder& order) {
    const auto read = [](const Path& assets) { return parseJson(contentOf(assets / SERVERS_FILE)).value; };
    const auto isSet = [](const Json& value) { return !value.text().empty() || value.number() != 0; };
    if (!exists(order.newAssets / SERVERS_FILE))
        return; // the old file stays on the phones
    const Json before = read(order.oldAssets), after = read(order.newAssets);
    for (const auto& [name, value] : before.members())
        if (isSet(value) && !isSet(after[name]))
            throw std::runtime_error("Installed games would lose their \"" + name + "\": it is missing in " +
                                     (order.newAssets / SERVERS_FILE).string());
}

void writeZip(const Path& file, const Path& folder, const std::vector<Path>& names) {
    const auto check = [&](bool isGood) {
        if (!isGood)
            throw std::runtime_error("Can't write " + file.string());
    };
    zip_t* zip = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    check(zip);
    for (const Path& name : names) {
        zip_source_t* source = zip_source_file(zip, (folder / name).c_str(), 0, -1);
        check(source && zip_file_add(zip, name.generic_string().c_str(), source, ZIP_FL_ENC_UTF_8) >= 0);
    }
    check(zip_close(zip) == 0);
}

} // namespace

std::vector<Path> changedFiles(const Path& oldAssets, const Path& newAssets) {
    std::vector<Path> changed;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(newAssets)) {
        const Path name = entry.path().lexically_relative(newAssets);
        const Path before = oldAssets / name;
        if (entry.is_regular_file() && (!exists(before) || contentOf(before) != contentOf(entry.path())))
            changed.push_back(name);
    }
    return changed;
}

void makeBundle(const BundleOrder& order) {
    const UpdateBundle bundle{versionOf(order.oldAssets), versionOf(order.newAssets)};
    if (bundle.from == bundle.target)
        throw std::runtime_error("Both folders hold version " + bundle.target.text());
    requireServers(order);
    const Path latest = order.server / bundle.folder(true);
    const Path zip = latest / bundle.zipName();
    const Path manifest = latest / bundle.manifestName();
    create_directories(latest);
    writeZip(zip, order.newAssets, changedFiles(order.oldAssets, order.newAssets));

    const std::string message = bundle.signedText(fileDigest(zip));
    const std::string signature = sign(message, order.secretKey);
    if (!isSigned(message, signature, versionEntry(order.oldAssets, "updateKey")))
        throw std::runtime_error("No phone would take the bundle: the \"updateKey\" in " +
                                 (order.oldAssets / VERSION_FILE).string() +
                                 " doesn't belong to this secret key");
    const Json entry{{"fileSize", file_size(zip)}, {"signature", signature}};
    const Json description{{"version", bundle.target.text()}, {"assets", Json{{bundle.zipName(), entry}}}};
    std::ofstream(manifest) << writeJson(description, JsonForm::INDENTED) << '\n';

    const Path own = order.server / bundle.folder(false);
    create_directories(own);
    for (const Path& file : {zip, manifest})
        copy_file(file, own / file.filename(), std::filesystem::copy_options::overwrite_existing);
}
