#include "game/save/StorageSocial.h"

COLUMNS(StorageGuild, Joined, Level, FlauntTime, AssistantSpeedTime, LastChatId, LastHelpTime, UseAssistant,
        StoredAs(LastRequestHelpTime, "LastRequesttHelpTime"), LastOpenLeagueID, HelpSelfCount, HelpOtherCount)
COLUMNS(StorageGuildRank, LeagueId, MyRank, MyContribution)
COLUMNS(StorageCookAchievement, AchievementProgress, AnimationPlayed, CurrentStar, Mark)
COLUMNS(StorageCookRateUs, Finished, LastPopUpTime, PopTimesiOS, LastPopiOSTime)
COLUMNS(StorageCookLikeUs, IsLiked, Dt)
COLUMNS(StorageCookRevive, LastReviveWithChanceDate, TodayReviveWithChanceCount, LastReviveWithTimeDate,
        TodayReviveWithTimeCount)
