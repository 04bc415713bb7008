/*
 * Builds small archives with libzip and checks that unzip() either unpacks a whole archive or
 * changes nothing. It returns an empty text on success and otherwise the reason. An older file in
 * the target shows whether a refused archive has touched anything.
 */
#include "engine/files/unzip.h"

#include "tests/engine/temporaryFolder.h"

#include <gmock/gmock.h>
#include <zip.h>

#include <sys/stat.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Entry {
    std::string name;
    std::string content;
    // The type bits of a Unix file mode, by which an entry can claim to be a folder, a link or a
    // pipe.
    uint32_t kind = S_IFREG;
};

class UnzipTest : public testing::Test {
protected:
    UnzipTest() { files.write(target / "res/old.json", "old"); }

    void makeZip(const std::vector<Entry>& entries) {
        int error = 0;
        // Truncating lets a test call this again for each case without entries of the previous
        // archive.
        zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error);
        for (const Entry& entry : entries) {
            // The 0 leaves the bytes with the caller. libzip reads them when the archive is
            // closed, so `entries` must live until then.
            zip_source_t* source = zip_source_buffer(zip, entry.content.data(), entry.content.size(), 0);
            const auto index = static_cast<zip_uint64_t>(zip_file_add(zip, entry.name.c_str(), source, 0));
            // Stored without compression, so the content can be found and changed in the bytes of
            // the archive.
            zip_set_file_compression(zip, index, ZIP_CM_STORE, 0);
            // The Unix mode lies in the upper 16 bits, so a plain file gets 0100644 there.
            zip_file_set_external_attributes(zip, index, 0, ZIP_OPSYS_UNIX, (entry.kind | 0644u) << 16);
        }
        ASSERT_EQ(zip_close(zip), 0);
    }

    TemporaryFolder folder;
    Files files{folder / "assets", folder / "player"};
    const Files::Path archive = folder / "bundle.zip";
    const Files::Path target = files.writable / "externalAssets";
};

TEST_F(UnzipTest, UnpacksOverWhatIsThere) {
    // Names that merely begin with two dots are allowed; only a part that is exactly ".." leads
    // upwards.
    makeZip({{"version/version.json", "1.2.7"},
             {"res/", "", S_IFDIR},
             {"res/old.json", "new"},
             {"res/..dots", ""}});
    EXPECT_EQ(unzip(files, archive, target), "");
    EXPECT_EQ(files.read(target / "version/version.json"), "1.2.7");
    EXPECT_EQ(files.read(target / "res/old.json"), "new");
    EXPECT_THAT(files.list(target / "res"), ElementsAre("..dots", "old.json"));
}

TEST_F(UnzipTest, AnArchiveThatCanNotBeTrustedChangesNothing) {
    const Entry good{"res/old.json", "new"};
    const std::pair<Entry, std::string> cases[] = {
        {{"../outside", "x"}, "odd entry"},
        {{"res/../../outside", "x"}, "odd entry"},
        {{"/tmp/outside", "x"}, "odd entry"},
        {{"res/..", "x"}, "odd entry"},
        {{"res//x", "x"}, "odd entry"},
        {{"..\\outside", "x"}, "odd entry"},
        {{"C:outside", "x"}, "odd entry"},
        {{"line\nbreak", "x"}, "odd entry"},
        {{"link", "/etc", S_IFLNK}, "odd entry"},
        {{"pipe", "", S_IFIFO}, "odd entry"},
        {{"res/old.json/below", "x"}, "irectory"},
        {{"large", std::string(5000, 'x')}, "too large"},
    };
    for (const auto& [entry, reason] : cases) {
        SCOPED_TRACE(entry.name);
        // The good entry comes first, so unpacking entry by entry without checking them all
        // beforehand would already have replaced the old file.
        makeZip({good, entry});
        // The last case has 5,000 bytes against this limit of 4,000.
        EXPECT_THAT(unzip(files, archive, target, {.bytes = 4000}), HasSubstr(reason));
        EXPECT_EQ(files.read(target / "res/old.json"), "old");
        EXPECT_THAT(files.list(files.writable), ElementsAre("externalAssets"));
        EXPECT_THAT(files.list(folder.path), ElementsAre("bundle.zip", "player"));
    }
    makeZip({good, {"a", ""}, {"b", ""}});
    EXPECT_EQ(unzip(files, archive, target, {.entries = 2}), "too many entries");
}

TEST_F(UnzipTest, ADamagedArchiveChangesNothing) {
    makeZip({{"res/old.json", "new"}, {"res/text", "the very text"}});
    // The archive lies outside the player's folder, so another Files is needed to overwrite it.
    Files here(folder / "assets", folder.path);
    const std::string whole = here.read(archive).value();
    std::string changed = whole;
    // Changes one byte of the content and leaves the structure intact, so the checksum alone can
    // tell.
    changed[whole.find("very")] = 'V';
    // The first 100 bytes lack the directory, which a zip file has at its end.
    for (const std::string& damaged : {std::string(), std::string("no zip"), whole.substr(0, 100), changed}) {
        here.write(archive, damaged);
        EXPECT_NE(unzip(files, archive, target), "") << damaged.size();
        EXPECT_EQ(files.read(target / "res/old.json"), "old");
    }
    EXPECT_NE(unzip(files, folder / "none.zip", target), "");
}

} // namespace
