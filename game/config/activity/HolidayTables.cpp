/*
 * Fills the tables of the holiday activities, checks that their rows fit together and answers
 * lookups by level and by currency. Read takes the tables first and checks them afterwards,
 * because one check compares two tables with each other. The lookups work on the filled rows and
 * change nothing.
 */
#include "game/config/activity/HolidayTables.h"

#include "game/config/TableChecks.h"

COLUMNS(ActivityConfig, Id, OpenType, OpenTypeParam, ExchangeRate, ActivityType, FreeLeaf, FreeSnow, FreeBell, FreeToken, StartDays,
        PassShopId, Hat, Music, Kitchen)
COLUMNS(ActivityCardConfig, CardID, RedeemPrice, Desc, ShowOrder, ActivityConfigId, GoldenTicketRewardType, GoldenTicketRewardCount)
COLUMNS(ActivityLevelProbability, Id, LevelRange, Probability, LeafExpectation, SnowExpectation, BellExpectation, SugarExpectation,
        TimeCoefficient, ActivityConfigId)
COLUMNS(ActivityStage, Id, NeedCard, RewardType, RewardCount, RewardCard, Desc, ActivityConfigId)
COLUMNS(ActivityNPCList, NpcNameList, ActivityConfigId)
COLUMNS(ActivityMultiplierConfig, Id, OpenTime, Multiplier, ActivityType, ActivityConfigId)
COLUMNS(ActivityLevelConfig, ActivityLevelId, ZqLevelId, MapId, OverlappedDefaultPatience, LevelFailType, LevelPassType, LevelPassValue,
        Timeout, ShuffleTimeline, OverlappedRangePatience, UnlockStatusLevelId)
COLUMNS(ActivityMilestoneConfig, Id, MilestoneReward, RewardBox)
COLUMNS(Easter2020LevelPassBonusConfig, Id, UnlockActivityLevelId, RewardTokenCount, RewardType, RewardCount, RewardCard, RewardToken)

int ActivityConfig::DefaultCurrency(CurrencyType ct) const {
    switch (ct) {
        case CurrencyType::ThanksgivingLeaf: return FreeLeaf;
        case CurrencyType::XmasSnow: return FreeSnow;
        case CurrencyType::XmasBell: return FreeBell;
        case CurrencyType::FreeToken: return FreeToken;
        default: return 0;
    }
}

const std::vector<int>& ActivityLevelProbability::Expectation(CurrencyType ct) const {
    // The method returns a reference, so the empty answer has to outlive the call.
    static const std::vector<int> nothing;
    switch (ct) {
        case CurrencyType::HalloweenCandy: return SugarExpectation;
        case CurrencyType::ThanksgivingLeaf: return LeafExpectation;
        case CurrencyType::XmasSnow: return SnowExpectation;
        // Bells and tokens share one column, since the table has none for tokens.
        case CurrencyType::XmasBell:
        case CurrencyType::FreeToken: return BellExpectation;
        default: return nothing;
    }
}

void HolidayTables::Read(TableReader& file) {
    file.TableIfAny("activityconfig", ActivityConfigs);
    file.TableIfAny("cardconfig", Cards);
    file.TableIfAny("levelprobability", LevelProbabilities);
    file.TableIfAny("stage", Stages);
    file.TableIfAny("npclist", _npcNames);
    file.TableIfAny("multiplierconfig", Multipliers);
    CheckConditions(file, "activityconfig", ActivityConfigs);
    CheckPairs(file, "cardconfig", Cards, &ActivityCardConfig::GoldenTicketRewardType, &ActivityCardConfig::GoldenTicketRewardCount);
    CheckPairs(file, "stage", Stages, &ActivityStage::RewardType, &ActivityStage::RewardCount);
    for (const ActivityConfig& row : ActivityConfigs) {
        // A single activity owns all cards, whatever their ActivityConfigId says. With several,
        // the ids decide: if all cards carry 1, row 2 may lack an ExchangeRate, but row 1 may not.
        auto isIts = [&](const ActivityCardConfig& card) { return ActivityConfigs.size() == 1 || card.ActivityConfigId == row.Id; };
        if (row.ExchangeRate <= 0 && std::ranges::any_of(Cards, isIts)) file.Fail(fmt::format("activityconfig {} has no ExchangeRate", row.Id));
    }
}

// The first matching row wins, so the order of overlapping ranges matters. With the ranges 1 to 20
// and 21 to -1, level 35 is past the first and lands in the second, which has no end.
const ActivityLevelProbability* HolidayTables::GetActivityLevelProbabilityConfigById(int levelId) const {
    return RowOfLevel(LevelProbabilities, levelId);
}
