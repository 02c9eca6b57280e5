#include "game/config/GuildConfigs.h"

#include "game/config/TableReader.h"

COLUMNS(BadgeColorConfig, Id, Color)
COLUMNS(BadgeConfig, Id, Type, White, Color)
COLUMNS(TaskTypeConfigs, Id, Type, Dec, TaskImage)
COLUMNS(GuildLeagueConfigs, Id, level, LevelDec, BundleItemList1, BundleItemCountList1, BundleItemList2, BundleItemCountList2,
        BundleItemList3, BundleItemCountList3, Count)
COLUMNS(GuildEmojiConfig, Id, Emoji, Level)
COLUMNS(GuildConfigs, BadgeColor, BadgeIn, BadgeOut, TaskType, GuildLeague, GuildEmoji)

void GuildConfigs::Read(TableReader& file) { file.Value("the guilds' file", file.Root(), *this); }

OrderedMap<int, int> GuildLeagueConfigs::GetRewards(int type) const {
    OrderedMap<int, int> rewards;
    auto add = [&](const std::vector<int>& ids, const std::vector<int>& counts) {
        // A reward without a count is none; one that is named twice counts twice.
        for (size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) rewards[ids[i]] += counts[i];
    };
    if (type == 1) add(BundleItemList1, BundleItemCountList1);
    else if (type == 0) add(BundleItemList2, BundleItemCountList2);
    else if (type == -1) add(BundleItemList3, BundleItemCountList3);
    return rewards;
}
