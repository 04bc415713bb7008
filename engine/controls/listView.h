// A scroll view that arranges its items in a row or a column, with a margin between them.
#pragma once

#include "engine/controls/scrollView.h"

class ListView : public ScrollView {
public:
    explicit ListView(Size size = {}, Axis axis = Axis::VERTICAL, double margin = 0);
    NodePtr copy() const override;

    double margin;

    // Items are the children of `content()`.
    const std::vector<NodePtr>& items() const { return content().children(); }
    template <typename T>
    T* addItem(std::shared_ptr<T> item) {
        T* added = content().add(std::move(item));
        arrange();
        return added;
    }
    // Arranges the items. Must be called when the items or the margin have changed. Happens by itself when
    // the list comes on the stage.
    void arrange();

protected:
    ListView(const ListView& other) = default;
    void onEnter() override;
};
