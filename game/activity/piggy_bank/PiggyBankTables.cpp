#include "game/activity/piggy_bank/PiggyBankTables.h"

#include "game/config/GameConfigManager.h"
#include "game/config/TableChecks.h"
#include "game/core/TextUtils.h"

#include <set>

COLUMNS(PiggyBankActivityConfig, Id, UnlockLevel, OpenType, OpenTypeParam, RewardBegin, RewardDown, RewardUp, ShopItemId, CurPrice, LiveTime,
        IsTimeoutClear, RandomDropDiamond)
COLUMNS(PiggyListConfig, Id, PiggyConfigId, NextPiggyId)
COLUMNS(UserGroupConfig, Id, PaymentAmountMin, PaymentAmountMax, LastPaymentTimeMin, LastPaymentTimeMax, AvgPaymentMin, AvgPaymentMax, PiggyListId)

void PiggyBankTables::Read(TableReader& file) {
    file.Table("activityconfig", banks);
    CheckConditions(file, "activityconfig", banks);
    file.TableIfAny("piggylist", links);
    file.TableIfAny("usergroup", groups);
    file.Unique("activityconfig", banks, &PiggyBankActivityConfig::Id);
    if (banks.empty()) file.Fail("activityconfig is empty");
    for (const PiggyBankActivityConfig& bank : banks) {
        const std::vector<int>& drop = bank.RandomDropDiamond;
        if (!GameConfigManager::Instance().GetShopConfig(bank.ShopItemId)) file.Fail(fmt::format("unknown shop item of bank {}", bank.Id));
        if (drop.size() != 2 || drop[0] < 0 || drop[0] >= drop[1]) file.Fail(fmt::format("invalid RandomDropDiamond of bank {}", bank.Id));
        if (bank.RewardBegin < 0 || bank.RewardDown < 1 || bank.RewardDown >= bank.RewardUp)
            file.Fail(fmt::format("bank {} needs RewardBegin >= 0 and 0 < RewardDown < RewardUp", bank.Id));
    }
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
    return chain;
}
