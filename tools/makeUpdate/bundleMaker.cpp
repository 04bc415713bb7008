/*
 * Turns two folders of assets into a zip of the files that differ and a signed manifest that
 * describes it, and refuses to do so where installed games would be harmed. Control runs from the
 * version numbers through the checks to the zip, then to its digest, the signature and the
 * manifest, so each step builds on what the earlier ones left. The manifests of earlier updates
 * serve as a record of what each version holds, and the presence of this update's own manifest
 * marks it as finished. Problems are told by throwing std::runtime_error.
 */
#include "tools/makeUpdate/bundleMaker.h"

#include "app/boot/updateBundle.h"
#include "base/dataFile.h"
#include "engine/files/checksum.h"
#include "engine/files/json.h"
#include "engine/files/signature.h"

#include <zip.h>

#include <fstream>
#include <iterator>
#include <numeric>
#include <set>
#include <stdexcept>

namespace {

using Path = std::filesystem::path;

// Reads in binary mode, since checksums and comparisons need the exact bytes. A file that can't be
// opened gives an empty string, not an exception.
std::string contentOf(const Path& file) {
    std::ifstream input(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(input), {}};
}

constexpr auto VERSION_FILE = "version/version.json", SERVERS_FILE = "version/env.json",
               PROGRAM_FILE = "version/program"; // the build writes it
constexpr auto MANIFEST = ".project.manifest";

std::string versionEntry(const Path& assets, std::string_view name) {
    return parseJson(contentOf(assets / VERSION_FILE)).value[name].text();
}

// Throws when the text under "releaseVersion" can't be parsed, so callers need no check of their
// own before they use the version.
ReleaseVersion versionOf(const Path& assets) {
    const auto version = ReleaseVersion::parse(versionEntry(assets, "releaseVersion"));
    if (!version)
        throw std::runtime_error((assets / VERSION_FILE).string() + " names no version of three numbers");
    return *version;
}

// A game that doesn't know its servers any more could never be updated again.
void requireServers(const BundleOrder& order) {
    const auto read = [](const Path& assets) { return parseJson(contentOf(assets / SERVERS_FILE)).value; };
    // Set means some text or a number other than 0, which covers both addresses and ports. A port
    // that was 9000 and is now 0 stops the update.
    const auto isSet = [](const Json& value) { return !value.text().empty() || value.number() != 0; };
    if (!exists(order.newAssets / SERVERS_FILE))
        return; // the old file stays on the phones
    const Json before = read(order.oldAssets), after = read(order.newAssets);
    // Walks through the old names, so the new file may add others, and a value that was empty
    // before may stay empty.
    for (const auto& [name, value] : before.members())
        if (isSet(value) && !isSet(after[name]))
            throw std::runtime_error("Installed games would lose their \"" + name + "\": it is missing in " +
                                     (order.newAssets / SERVERS_FILE).string());
}

size_t countLevels(const Path& assets, std::string_view kind) {
    Faults faults("levelConfig.json"); // told by the check of all levels
    const SourceValue file = parseSource(contentOf(assets / "res/config/levelConfig.json"), faults);
    Properties table(file, faults);
    table.ignoreRest();
    return table.list(kind).size();
}

// One number for all files of a version.
Json contentsOf(const Path& assets) {
    // Directory iterators promise no order. The set sorts the lines, so equal folders give the
    // same number on each machine. The name stands beside the checksum, so a renamed file changes
    // the number too.
    std::set<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(assets))
        if (entry.is_regular_file())
            files.insert(fmt::format("{} {}\n", entry.path().lexically_relative(assets).generic_string(),
                                     checksum(contentOf(entry.path()))));
    return checksum(std::accumulate(files.begin(), files.end(), std::string()));
}

// Whoever has a version gets only what has changed since. If others had got other files with the same number,
// that difference would stay for ever. So each manifest also notes what its two versions hold.
void requireKnownContents(const Path& manifests, const Json& contents) {
    // Say an earlier manifest notes 1.0.0 and 1.0.2, and now 1.0.1 shall lead to 1.0.2. The number
    // for 1.0.2 must then equal the noted one, while 1.0.1 is new here and passes.
    for (const auto& entry : std::filesystem::directory_iterator(manifests)) {
        if (!entry.path().string().ends_with(MANIFEST))
            continue;
        const Json known = parseJson(contentOf(entry.path())).value["contents"];
        for (const auto& [version, number] : contents.members())
            if (known.has(version) && known[version] != number)
                throw std::runtime_error("Players have got other files as version " + version +
                                         ", and would never get these. Changes need a new number, as " +
                                         "\"releaseVersion\" in assets/" + VERSION_FILE);
    }
}

void writeZip(const Path& file, const Path& folder, const std::vector<Path>& names) {
    const auto check = [&](bool isGood) {
        if (!isGood)
            throw std::runtime_error("Can't write " + file.string());
    };
    // Truncating drops what an interrupted run may have left under this name, so no old entries
    // get into the new zip.
    zip_t* zip = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    check(zip);
    for (const Path& name : names) {
        // Start 0 and length -1 take the whole file. This only notes where the data is: libzip
        // reads it when the zip is closed.
        zip_source_t* source = zip_source_file(zip, (folder / name).c_str(), 0, -1);
        check(source && zip_file_add(zip, name.generic_string().c_str(), source, ZIP_FL_ENC_UTF_8) >= 0);
    }
    // The zip gets written here, so a full disk or an unreadable file shows up only in this
    // result.
    check(zip_close(zip) == 0);
}

} // namespace

// Names are relative to the asset folder, so the same name finds the file in both folders and
// later serves as its name in the zip. Folders themselves are left out.
std::vector<Path> changedFiles(const Path& oldAssets, const Path& newAssets) {
    std::vector<Path> changed;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(newAssets)) {
        const Path name = entry.path().lexically_relative(newAssets);
        const Path before = oldAssets / name;
        // The test for existence comes first, so that a new file counts as changed even when it is
        // empty.
        if (entry.is_regular_file() && (!exists(before) || contentOf(before) != contentOf(entry.path())))
            changed.push_back(name);
    }
    return changed;
}

void requireSameProgram(const BundleOrder& order, const Path& ownAssets) {
    // Fewer or equally many levels pass: 100 before and 120 after throws, 120 and then 100
    // doesn't. This comes before the comparison of programs, so that additional levels get the
    // message that explains them.
    for (const auto& [kind, name] : {std::pair("levels", "levels"), {"hideLevels", "hidden levels"}}) {
        const size_t before = countLevels(order.oldAssets, kind), after = countLevels(order.newAssets, kind);
        if (after > before)
            throw std::runtime_error(
                fmt::format("Players have a program for {0} {2}. {1} {2} need a new program: no "
                            "update can bring them",
                            before, after, name));
    }
    const std::string program = contentOf(order.newAssets / PROGRAM_FILE);
    if (program != contentOf(order.oldAssets / PROGRAM_FILE))
        throw std::runtime_error(
            "The new assets belong to another program than players have. Make the update from "
            "the sources of theirs, as tools/makeUpdate/README.md tells");
    // The checks that follow in the tool read the data with its own code. Their verdict holds for
    // the phones only if that code belongs to the same program.
    if (program != contentOf(ownAssets / PROGRAM_FILE))
        throw std::runtime_error(
            "This tool belongs to another program than the new assets. Use the one that was "
            "built together with them");
}

void makeBundle(const BundleOrder& order) {
    const UpdateBundle bundle{versionOf(order.oldAssets), versionOf(order.newAssets)};
    if (bundle.from == bundle.target)
        throw std::runtime_error("Both folders hold version " + bundle.target.text());
    // Stands before the first folder is created, so a refusal here leaves the server folder
    // untouched.
    requireServers(order);
    const Path latest = order.server / bundle.folder(true);
    const Path zip = latest / bundle.zipName();
    const Path manifest = latest / bundle.manifestName();
    // Must come before the search through the manifests, since iterating over a missing folder
    // throws. For a first update the folder is simply empty.
    create_directories(latest);
    const Json contents{{bundle.from.text(), contentsOf(order.oldAssets)},
                        {bundle.target.text(), contentsOf(order.newAssets)}};
    requireKnownContents(latest, contents);
    if (exists(manifest))
        throw std::runtime_error("This update was made already: " + manifest.string());
    writeZip(zip, order.newAssets, changedFiles(order.oldAssets, order.newAssets));

    // The digest is taken from the closed zip. Whatever changes the zip after this makes the
    // signature worthless.
    const std::string message = bundle.signedText(fileDigest(zip));
    const std::string signature = sign(message, order.secretKey);
    // Checked with the key from the old assets, because those are what the phones hold when the
    // bundle arrives. A new key in the new assets can't help them yet.
    if (!isSigned(message, signature, versionEntry(order.oldAssets, "updateKey")))
        throw std::runtime_error("No phone would take the bundle: the \"updateKey\" in " +
                                 (order.oldAssets / VERSION_FILE).string() +
                                 " doesn't belong to this secret key");
    const Json entry{{"fileSize", file_size(zip)}, {"signature", signature}};
    const Json description{{"version", bundle.target.text()},
                           {"assets", Json{{bundle.zipName(), entry}}},
                           {"contents", contents}};
    const Path own = order.server / bundle.folder(false);
    create_directories(own);
    // May overwrite, since a run that broke off before the last line leaves its copy here and has
    // to be repeatable.
    copy_file(zip, own / zip.filename(), std::filesystem::copy_options::overwrite_existing);
    // The stream is a temporary that closes at the end of this statement, so the next one copies a
    // complete file.
    std::ofstream(own / manifest.filename()) << writeJson(description, JsonForm::INDENTED) << '\n';
    copy_file(own / manifest.filename(), manifest); // done last: without it, the update can be made again
}
