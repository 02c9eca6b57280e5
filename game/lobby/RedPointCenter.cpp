#include "game/lobby/RedPointCenter.h"

#include "game/core/DebugUtil.h"
#include "game/ui/EventDispatcher.h"

void RedPointCenter::Set(const std::string& key, int value) {
    auto below = [&key](auto& leaf) { return leaf.first.starts_with(key + "."); };
    if (std::ranges::any_of(RedPointCfgs, below)) return DebugUtil::LogError("No red dot can be set at \"{}\": it shows those of its leaves", key);
    if (std::exchange(RedPointCfgs[key], value) != value) EventDispatcher::Raise(RedPointEvent{key});
}

int RedPointCenter::Get(const std::string& key) const {
    int sum = 0;
    for (auto& [leaf, value] : RedPointCfgs)
        if (leaf == key || leaf.starts_with(key + ".")) sum += value;
    return sum;
}
