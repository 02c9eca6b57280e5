#include "game/lobby/RedPointCenter.h"

#include "game/core/DebugUtil.h"
#include "game/ui/EventDispatcher.h"

RedPointCenter::RedPointCenter() {
    for (const char* leaf : {"dailyTask", "dailybonus", "achievement", "fbfriends", "pet", "dress", "setting.contact_us", "mailbox.system",
                             "mailbox.friend", "endless", "halloween", "xmasbutton.snow", "xmasbutton.bell", "Easter2020Button", "store",
                             "guild.chat", "guild.new", "guild.league_start", "guild.league_reward", "newupgrade", "world"})
        RedPointCfgs[leaf] = 0;
}

void RedPointCenter::Set(const std::string& key, int value) {
    int* leaf = RedPointCfgs.Find(key);
    if (!leaf) return DebugUtil::LogError("No red dot can be set at \"{}\"", key);
    if (std::exchange(*leaf, value) != value) EventDispatcher::Raise(RedPointEvent{key});
}

int RedPointCenter::Get(const std::string& key) const {
    int sum = 0;
    for (auto& [leaf, value] : RedPointCfgs)
        if (leaf == key || leaf.starts_with(key + ".")) sum += value;
    return sum;
}
