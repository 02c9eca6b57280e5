#include "game/schedule/ActivityButton.h"

static std::vector<ActivityButtonEntry>& Buttons() {
    static auto* all = new std::vector<ActivityButtonEntry>;
    return *all;
}

ActivityButtonEntry::ActivityButtonEntry(int order, std::string (*path)(), size_t (*count)(), ActivityButton& (*add)(Node&),
                                         ActivityButtonSide side)
    : order(order), path(path), count(count), add(add), side(side) {
    auto& all = Buttons();
    all.insert(std::ranges::upper_bound(all, order, {}, &ActivityButtonEntry::order), *this);
}

const std::vector<ActivityButtonEntry>& ActivityButtonEntry::All() { return Buttons(); }
