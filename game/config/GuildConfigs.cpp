/*
 * Fills the guild tables from a single file whose root is one object, with each table as a member
 * of it, then checks the league rewards. GetRewards later picks one of a league's three reward
 * lists by how the guild moved.
 */
#include "game/config/GuildConfigs.h"

#include "game/config/Rewards.h"
#include "game/config/TableChecks.h"

COLUMNS(BadgeColorConfig, Id, Color)
COLUMNS(BadgeConfig, Id, Type, White, Color)
COLUMNS(TaskTypeConfigs, Id, Type, Dec, TaskImage)
COLUMNS(GuildLeagueConfigs, Id, level, LevelDec, BundleItemList1, BundleItemCountList1, BundleItemList2, BundleItemCountList2,
        BundleItemList3, BundleItemCountList3, Count)
COLUMNS(GuildEmojiConfig, Id, Emoji, Level)
COLUMNS(GuildConfigs, BadgeColor, BadgeIn, BadgeOut, TaskType, GuildLeague, GuildEmoji)

void GuildConfigs::Read(TableReader& file) {
    file.Value("the guilds' file", file.Root(), *this);
    // Items and amounts are parallel lists, which GetRewards hands over together, so each of the
    // three pairs is checked here.
    CheckPairs(file, "GuildLeague", GuildLeague, &GuildLeagueConfigs::BundleItemList1, &GuildLeagueConfigs::BundleItemCountList1);
    CheckPairs(file, "GuildLeague", GuildLeague, &GuildLeagueConfigs::BundleItemList2, &GuildLeagueConfigs::BundleItemCountList2);
    CheckPairs(file, "GuildLeague", GuildLeague, &GuildLeagueConfigs::BundleItemList3, &GuildLeagueConfigs::BundleItemCountList3);
}

OrderedMap<int, int> GuildLeagueConfigs::GetRewards(int change) const {
    switch (change) {
        case 1: return CommonUtils::SumOfRewards(BundleItemList1, BundleItemCountList1);
        case 0: return CommonUtils::SumOfRewards(BundleItemList2, BundleItemCountList2);
        case -1: return CommonUtils::SumOfRewards(BundleItemList3, BundleItemCountList3);
        // Any change other than 1, 0 and -1 gives no rewards.
        default: return {};
    }
}
