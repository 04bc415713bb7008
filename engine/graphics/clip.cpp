#include "engine/graphics/clip.h"

namespace {

// Larger than anything that is drawn, but small enough for exact numbers.
constexpr Rect EVERYWHERE{-1e5, -1e5, 2e5, 2e5};

using Rects = std::vector<Rect>;

// Removes the hole from the rectangles. Each one may be split into up to four.
Rects without(const Rects& rects, const Rect& hole) {
    Rects left;
    const auto keep = [&left](double x, double y, double right, double top) {
        if (right > x && top > y)
            left.push_back({x, y, right - x, top - y});
    };
    for (const Rect& rect : rects) {
        const Rect cut = rect.intersection(hole);
        if (cut.isEmpty()) {
            left.push_back(rect);
            continue;
        }
        keep(rect.x, rect.y, rect.right(), cut.y);
        keep(rect.x, cut.top(), rect.right(), rect.top());
        keep(rect.x, cut.y, cut.x, cut.top());
        keep(cut.right(), cut.y, rect.right(), cut.top());
    }
    return left;
}

} // namespace

Clip clipTo(const Clip& outer, const std::vector<Rect>& shown) {
    Rects inside;
    for (size_t i = 0; i < shown.size(); ++i) {
        Rects fresh{shown[i]};
        for (size_t earlier = 0; earlier < i; ++earlier)
            fresh = without(fresh, shown[earlier]);
        for (const Rect& rect : fresh) {
            for (const Rect& allowed : outer ? *outer : Rects{EVERYWHERE}) {
                const Rect common = rect.intersection(allowed);
                if (!common.isEmpty())
                    inside.push_back(common);
            }
        }
    }
    return std::make_shared<const Rects>(std::move(inside));
}

Clip clipAway(const Clip& outer, const std::vector<Rect>& hidden) {
    if (hidden.empty())
        return outer;
    Rects left = outer ? *outer : Rects{EVERYWHERE};
    for (const Rect& hole : hidden)
        left = without(left, hole);
    return std::make_shared<const Rects>(std::move(left));
}
