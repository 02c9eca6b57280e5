#include "game/lobby/RedPointCenter.h"

#include "engine/core/Log.h"
#include "game/ui/EventDispatcher.h"

void RedPointCenter::Set(const std::string& key, int value) {
    auto below = [&key](auto& leaf) { return leaf.first.starts_with(key + "."); };
    if (std::ranges::any_of(RedPointCfgs, below)) return Log::Error("No red dot can be set at \"{}\": it shows those of its leaves", key);
    if (std::exchange(RedPointCfgs[key], value) != value) EventDispatcher::Raise(RedPointEvent{key});
}

int RedPointCenter::Get(const std::string& key) const {
    int sum = 0;
    for (auto& [leaf, value] : RedPointCfgs)
        if (leaf == key || leaf.starts_with(key + ".")) sum += value;
    return sum;
}
