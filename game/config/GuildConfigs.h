// Tables for guilds: the parts of their badges, the leagues with their rewards, the tasks, and the chat's pictures. GuildModel holds
// them.
#pragma once

#include "engine/core/Columns.h"

class TableReader;

struct BadgeColorConfig {
    int Id = 0;
    std::string Color;                               // "FFCC99"
    ColumnList Columns() const;
};

struct BadgeConfig {                                 // a shape, or the symbol on it
    int Id = 0;
    bool Type = false;                               // true if it has a layer in the badge's colour
    std::string White, Color;                        // sprites of both layers, in "GuildAtlas/GuildAtlas"
    ColumnList Columns() const;
};

struct TaskTypeConfigs {
    int Id = 0;
    int Type = 0;                                    // the server's number for it
    std::string Dec;                                 // text key
    std::string TaskImage;
    ColumnList Columns() const;
};

struct GuildLeagueConfigs {
    int Id = 0;
    int level = 0;
    std::string LevelDec;                            // text key
    std::vector<int> BundleItemList1, BundleItemCountList1;   // for guilds that rise
    std::vector<int> BundleItemList2, BundleItemCountList2;   // for guilds that stay
    std::vector<int> BundleItemList3, BundleItemCountList3;   // for guilds that fall
    std::vector<int> Count;                          // not used
    ColumnList Columns() const;

    // Rewards and their amounts for a guild that rises (1), stays (0) or falls (-1).
    OrderedMap<int, int> GetRewards(int change) const;
};

struct GuildEmojiConfig {
    int Id = 0;
    std::string Emoji;                               // its sprite
    int Level = 0;                                   // not used
    ColumnList Columns() const;
};

struct GuildConfigs {
    std::vector<BadgeColorConfig> BadgeColor;
    std::vector<BadgeConfig> BadgeIn, BadgeOut;      // symbols and shapes
    std::vector<TaskTypeConfigs> TaskType;
    std::vector<GuildLeagueConfigs> GuildLeague;
    std::vector<GuildEmojiConfig> GuildEmoji;
    ColumnList Columns() const;
    void Read(TableReader& file);
};
