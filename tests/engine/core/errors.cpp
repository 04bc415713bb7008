/*
 * Breaks a promise inside guarded() and checks that the hook receives the message and a stack that
 * names the failed function.
 */
#include "base/errors.h"

#include <gmock/gmock.h>

namespace {

TEST(Errors, TellWhichFunctionLedToThem) {
    Errors errors;
    ErrorReport reported;
    errors.hook = [&reported](const ErrorReport& report) { reported = report; };
    guarded([] { require(false, "a broken promise"); });
    EXPECT_EQ(reported.message, "a broken promise");
    EXPECT_THAT(reported.stack, testing::HasSubstr("require(bool"));
}

} // namespace
