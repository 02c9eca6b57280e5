#include "game/ui/widgets/RedPointCenter.h"

#include "engine/core/Log.h"
#include "game/ui/EventDispatcher.h"

void RedPointCenter::Set(const std::string& key, int value) {
    auto below = [&key](auto& leaf) { return leaf.first.starts_with(key + "."); };
    if (std::ranges::any_of(redPointCfgs, below)) return Log::Error("Cannot set the red dot \"{}\": it is the sum of those below it", key);
    if (std::exchange(redPointCfgs[key], value) != value) EventDispatcher::Raise(RedPointEvent{key});
}

int RedPointCenter::Get(const std::string& key) const {
    int sum = 0;
    for (auto& [leaf, value] : redPointCfgs)
        if (leaf == key || leaf.starts_with(key + ".")) sum += value;
    return sum;
}
