/*
 * Turns the exception being handled into a message and a stack, then passes both to the hook of
 * the current Errors object or, lacking one, to the log. The message is found by throwing the
 * exception again and catching it by type; the stack is what the last throw on this thread
 * recorded. So both reporting functions belong inside a handler.
 */
#include "base/errors.h"

#include "base/log.h"
#include "base/throwSite.h"

#include <cxxabi.h>
#include <dlfcn.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>

namespace {

std::string readableName(const char* mangled) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(mangled, nullptr, nullptr, &status), &std::free);
    // The names of C functions aren't mangled, so demangling fails and they are returned as they
    // are.
    return status == 0 ? name.get() : mangled;
}

std::string describeStack(const ThrowSite& site) {
    std::string text;
    for (int i = 1; i < site.count; ++i) { // frame 0 is the hook itself
        // A frame holds the place behind the call. When the call never returns, another function may begin
        // there.
        const char* const call = static_cast<const char*>(site.frames[i]) - 1;
        Dl_info info;
        if (dladdr(call, &info) && info.dli_sname)
            text += readableName(info.dli_sname) + "\n";
    }
    return text;
}

} // namespace

ErrorReport describeCurrentException() {
    ErrorReport report;
    report.stack = describeStack(lastThrowSite());
    try {
        // Outside a handler there is nothing to throw again, and the program is terminated.
        throw;
    } catch (const std::exception& error) {
        report.message = error.what();
    } catch (...) {
        report.message = "an error without a message";
    }
    return report;
}

void reportCurrentException() {
    const ErrorReport report = describeCurrentException();
    const Errors* errors = Errors::current();
    if (!errors || !errors->hook) {
        logLine("Error: " + report.message + "\n" + report.stack);
        return;
    }
    try {
        errors->hook(report);
    } catch (...) {
        logLine("The error hook itself failed on: " + report.message);
    }
}

void require(bool condition, std::string_view message) {
    if (!condition)
        throw std::logic_error(std::string(message));
}
