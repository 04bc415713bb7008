// Keeps objects that are expensive to make, so that they can be used again.
#pragma once

#include "base/errors.h"

#include <functional>
#include <memory>
#include <vector>

template <typename Object>
class Pool {
public:
    using Create = std::function<std::shared_ptr<Object>()>;

    explicit Pool(Create createFunc, size_t max = 999999) : create(std::move(createFunc)), max(max) {
        require(create != nullptr, "must has a create func.");
    }

    // Returns the object that was freed last, or a new one.
    std::shared_ptr<Object> obtain() {
        if (freeObjects.empty())
            return create();
        auto object = std::move(freeObjects.back());
        freeObjects.pop_back();
        return object;
    }

    // Takes an object back. It is reset, if it can be, even when the pool is full and drops it.
    void free(std::shared_ptr<Object> object) {
        if (!object)
            return;
        if constexpr (requires { object->reset(); })
            object->reset();
        if (freeObjects.size() < max)
            freeObjects.push_back(std::move(object));
    }
    void freeAll(const std::vector<std::shared_ptr<Object>>& objects) {
        for (const auto& object : objects)
            free(object);
    }
    void clear() { freeObjects.clear(); }
    size_t getNumberOfFreeObjects() const { return freeObjects.size(); }

private:
    const Create create;
    const size_t max;
    std::vector<std::shared_ptr<Object>> freeObjects;
};
