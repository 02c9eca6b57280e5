#include "game/activity/piggy_bank/PiggyBankTables.h"

#include "game/config/GameConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

#include <set>

COLUMNS(PiggyBankActivityConfig, Id, UnlockLevel, OpenType, OpenTypeParam, RewardBegin, RewardDown, RewardUp, ShopItemId, CurPrice, LiveTime,
        IsTimeoutClear, RandomDropDiamond)
COLUMNS(PiggyListConfig, Id, PiggyConfigId, NextPiggyId)
COLUMNS(UserGroupConfig, Id, PaymentAmountMin, PaymentAmountMax, LastPaymentTimeMin, LastPaymentTimeMax, AvgPaymentMin, AvgPaymentMax, PiggyListId)

void PiggyBankTables::Read(TableReader& file) {
    file.Table("activityconfig", banks);
    file.TableIfAny("piggylist", links);
    file.TableIfAny("usergroup", groups);
    file.Unique("activityconfig", banks, &PiggyBankActivityConfig::Id);
    if (banks.empty()) file.Fail("activityconfig has no bank");
    for (const PiggyBankActivityConfig& bank : banks) {
        const std::vector<int>& drop = bank.RandomDropDiamond;
        if (!GameConfigManager::Instance().GetShopConfig(bank.ShopItemId)) file.Fail(fmt::format("bank {} is no item of the shop", bank.Id));
        if (drop.size() != 2 || drop[0] < 0 || drop[0] >= drop[1]) file.Fail(fmt::format("bank {} is never filled", bank.Id));
        if (bank.RewardDown < 1 || bank.RewardDown >= bank.RewardUp) file.Fail(fmt::format("bank {} can never be opened", bank.Id));
    }
}

// Lower bounds are not part of a group, upper ones are.
static bool Fits(double value, const std::string& least, const std::string& most) {
    return value > ParseNumber<double>(least).value_or(0) && value <= ParseNumber<double>(most).value_or(0);
}

const UserGroupConfig* PiggyBankActivityConfigManager::GetUserGroupConfig(int known) const {
    auto find = [this](auto fits) {
        auto found = std::ranges::find_if(groups, fits);
        return found == groups.end() ? nullptr : &*found;
    };
    if (const UserGroupConfig* group = find([known](const UserGroupConfig& each) { return each.Id == known; })) return group;

    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    double dollars = static_cast<double>(player.RevenueUSDCents) / 100;
    double days = std::max<double>(static_cast<double>(CommonUtils::GetTimeStamp() - static_cast<int64_t>(player.LastRevenueTime.Get())), 0) / 86'400'000;
    double average = player.RevenueCount ? dollars / player.RevenueCount : 0;
    auto least = [](const UserGroupConfig& each) { return ParseNumber<double>(each.PaymentAmountMin).value_or(0); };
    const UserGroupConfig* group = find([&](const UserGroupConfig& each) {
        return least(each) >= 0 && Fits(dollars, each.PaymentAmountMin, each.PaymentAmountMax) &&
               Fits(days, each.LastPaymentTimeMin, each.LastPaymentTimeMax) && Fits(average, each.AvgPaymentMin, each.AvgPaymentMax);
    });
    if (!group) group = find([&](const UserGroupConfig& each) { return least(each) < 0; });
    return group || groups.empty() ? group : &groups.front();
}

std::vector<const PiggyBankActivityConfig*> PiggyBankActivityConfigManager::GetPiggyBankActivityConfigs(const UserGroupConfig* group) const {
    std::vector<const PiggyBankActivityConfig*> chain;
    auto link = group ? std::ranges::find(links, group->PiggyListId, &PiggyListConfig::Id) : links.end();
    if (link == links.end())
        for (const PiggyBankActivityConfig& bank : banks) chain.push_back(&bank);
    std::set<int> followed;   // a chain may lead back
    while (link != links.end() && followed.insert(link->Id).second) {
        for (const PiggyBankActivityConfig& bank : banks)
            if (ParseNumber<int>(bank.Id) == link->PiggyConfigId) chain.push_back(&bank);
        link = std::ranges::find(links, link->NextPiggyId, &PiggyListConfig::Id);
    }
    std::ranges::stable_sort(chain, {}, [](const PiggyBankActivityConfig* bank) { return bank->Id; });
    return chain;
}
