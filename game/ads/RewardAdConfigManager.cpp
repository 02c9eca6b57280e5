#include "game/ads/RewardAdConfigManager.h"

#include "engine/core/Log.h"
#include "game/config/TableChecks.h"

COLUMNS(RewardAdGroup, Id, UserGroup)
COLUMNS(AdRewardConfig, Id, PlaceId, Desc, UserGroup, ShowInterval, LimitPerDay, Bonus, BonusWeight, LimitPerDayCoEffect)
COLUMNS(BonusConfig, Id, Type, Average, Difference, Min, Max, Image, LimitId)
COLUMNS(UserClassConfig, ClassId, UserType, BuyChanceMethod, BuyChanceValue, BuyTimeMethod, BuyTimeValue, PreLevelAd)
COLUMNS(AdConfig, ADSettingMaxCount, ADSettingLevel, ADMinInterval, ADRewardLevel, ShowAds, ShowReward)
COLUMNS(AdTaskConfig, Id, UserClass, AnimActive, IsSpecialReward, WaitTime, RewardIDS, RewardNums)
COLUMNS(AdSettingConfig, Id, PlaceId, Desc, ShowInterval, ShowAfterNewBee)

static constexpr const char* packed = "Configs/RewardAdConfig/rewardad";

void RewardAdTables::Read(TableReader& file) {
    file.TableIfAny("common", CommonList);
    file.TableIfAny("configrewardad", ConfigRewardAdList);
    file.TableIfAny("bonus", BonusList);
    file.TableIfAny("userclass", UserClassConfigs);
    file.TableIfAny("configad", AdConfig);
    file.TableIfAny("adstask", AdTasks);
    file.TableIfAny("configsettingads", AdSettingConfigs);
    CheckPairs(file, "userclass", UserClassConfigs, &UserClassConfig::BuyChanceMethod, &UserClassConfig::BuyChanceValue);
    CheckPairs(file, "userclass", UserClassConfigs, &UserClassConfig::BuyTimeMethod, &UserClassConfig::BuyTimeValue);
    CheckPairs(file, "adstask", AdTasks, &AdTaskConfig::RewardIDS, &AdTaskConfig::RewardNums);
    file.Unique("adstask", AdTasks, &AdTaskConfig::UserClass);
    file.Unique("configsettingads", AdSettingConfigs, &AdSettingConfig::PlaceId);
}

bool RewardAdConfigManager::InitConfig(const std::string& text) {
    ConfigFile own(packed);
    std::string all(own.PackedText());
    if (!text.empty()) {
        auto sent = JsonDocument::Parse(text), base = JsonDocument::Parse(all);
        if (!sent || !sent->Root().IsObject() || !base) {
            Log::Warning("The server's rules for adverts are not used: they are not a JSON object");
            return false;
        }
        JsonWriter joined;
        joined.Object();
        for (size_t i = 0; i < base->Root().Size(); ++i) {
            auto [name, table] = base->Root().At(i);
            Json theirs = sent->Root()[name];
            joined.Key(name).Raw((theirs && !theirs.IsNull() ? theirs : table).Write());
        }
        all = joined.End().Take();
    }
    if (all == current) return true;                 // each lobby loads them again, and replaced tables stay in memory
    if (!ReplaceTables(text.empty() ? std::move(own) : ConfigFile::FromText("ad/reward_video_group", all))) return false;
    current = std::move(all);
    return true;
}

const UserClassConfig* RewardAdConfigManager::GetUserClassConfig(int userType) {
    if (UserClassConfigs.empty()) InitConfig();
    const UserClassConfig* found = UserClassConfigs.empty() ? nullptr : &UserClassConfigs.front();
    for (const UserClassConfig& row : UserClassConfigs)
        if (row.UserType == userType) found = &row;
    return found;
}

const UserClassConfig* RewardAdConfigManager::GetNextUserClassConfigByid(int classId) {
    if (UserClassConfigs.empty()) InitConfig();
    const UserClassConfig *next = nullptr, *same = nullptr;
    for (const UserClassConfig& row : UserClassConfigs) {
        if (row.ClassId == classId + 1) next = &row;
        if (row.ClassId == classId) same = &row;
    }
    return next ? next : same ? same : UserClassConfigs.empty() ? nullptr : &UserClassConfigs.back();
}
