// The guild, achievements, prompts and revives. Times are milliseconds unless noted.
#pragma once

#include "game/save/Saved.h"

struct StorageGuild : StorageBase {
    Saved<bool> Joined;
    Saved<int> Level;
    Saved<int64_t> FlauntTime;               // day of the last boast in the chat, in seconds
    Saved<int64_t> AssistantSpeedTime;       // seconds gained for the next request for help
    Saved<int64_t> LastChatId;               // the newest message seen
    Saved<int64_t> LastHelpTime;             // when the player last read the chat, in seconds
    SavedList<std::string> UseAssistant;     // assistants that were used, and not yet reported to the server
    Saved<int64_t> LastRequestHelpTime;      // when the player last asked for help
    Saved<int64_t> LastOpenLeagueID;
    Saved<int> HelpSelfCount, HelpOtherCount;   // help received and given
    ColumnList Columns() const override;
};

struct StorageGuildRank : StorageBase {
    Saved<int64_t> LeagueId;
    Saved<int> MyRank, MyContribution;
    ColumnList Columns() const override;
};

struct StorageCookAchievement : StorageBase {
    Saved<int> AchievementProgress;          // towards the next star; goes on after the last one
    Saved<bool> AnimationPlayed;             // the player was told that the next star can be claimed
    Saved<int> CurrentStar;                  // stars claimed
    Saved<std::string> Mark;                 // the level whose failures in a row are counted
    ColumnList Columns() const override;
};

struct StorageCookRateUs : StorageBase {
    Saved<bool> Finished;
    Saved<int64_t> LastPopUpTime;
    Saved<int> PopTimesiOS;                  // not used
    Saved<int64_t> LastPopiOSTime;           // not used
    ColumnList Columns() const override;
};

struct StorageCookLikeUs : StorageBase {
    Saved<bool> IsLiked;
    Saved<int64_t> Dt;                       // of the last prompt
    ColumnList Columns() const override;
};

// Revives of the two kinds: more chances, and more guests with more time.
struct StorageCookRevive : StorageBase {
    Saved<int64_t, Save::Now> LastReviveWithChanceDate;
    Saved<int, Save::Now> TodayReviveWithChanceCount;
    Saved<int64_t, Save::Now> LastReviveWithTimeDate;
    Saved<int, Save::Now> TodayReviveWithTimeCount;
    ColumnList Columns() const override;
};
