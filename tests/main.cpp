// Runs the tests of an area. Under `ctest`, a test that hangs is named, and ends the program.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <string>
#include <thread>

#include <unistd.h>

namespace {

// Watches from a thread of its own, since neither a loop nor a wait would let the test's thread look at the
// clock.
class HangWatch final : public testing::EmptyTestEventListener {
public:
    explicit HangWatch(std::chrono::seconds longestTest) : longest(longestTest) {}

    // What a suite does before, between and after its tests is told by its name alone.
    void OnTestSuiteStart(const testing::TestSuite& suite) override { watch(suite.name()); }
    void OnTestStart(const testing::TestInfo& test) override {
        watch(std::string(test.test_suite_name()) + "." + test.name());
    }
    void OnTestEnd(const testing::TestInfo& test) override { watch(test.test_suite_name()); }
    void OnTestSuiteEnd(const testing::TestSuite&) override { watching = {}; }

private:
    void watch(const std::string& name) {
        watching = std::jthread([this, name](const std::stop_token& ended) {
            std::mutex mutex;
            std::unique_lock lock(mutex);
            std::condition_variable_any waking;
            waking.wait_for(lock, ended, longest, [] { return false; });
            if (ended.stop_requested())
                return;
            std::fprintf(stderr, "%s hangs: it hasn't ended after %d seconds\n", name.c_str(),
                         static_cast<int>(longest.count()));
            ::_exit(1);
        });
    }

    const std::chrono::seconds longest;
    std::jthread watching;
};

} // namespace

int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    if (const char* const seconds = std::getenv("LONGEST_TEST")) // not set when somebody debugs a test
        testing::UnitTest::GetInstance()->listeners().Append(
            new HangWatch(std::chrono::seconds(std::atoi(seconds))));
    return RUN_ALL_TESTS();
}
