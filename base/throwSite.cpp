#include "base/throwSite.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <stdlib.h>

// Nothing else may be included here. Any header that throws would first declare __cxa_throw as the compiler
// does, and this file's declaration would contradict it.
namespace std {
class type_info;
}

namespace {

thread_local ThrowSite lastSite;
using Throw = void (*)(void*, std::type_info*, void (*)(void*));

} // namespace

const ThrowSite& lastThrowSite() {
    return lastSite;
}

// Every `throw` of the program calls this; the C++ runtime's own function does the rest.
extern "C" [[noreturn]] void __cxa_throw(void* exception, std::type_info* type, void (*destroy)(void*)) {
    lastSite.count = backtrace(lastSite.frames, ThrowSite::MOST_FRAMES);
    const auto runtimeThrow = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    runtimeThrow(exception, type, destroy);
    abort();
}
