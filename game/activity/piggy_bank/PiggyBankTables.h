// What the server says about the piggy bank: its banks, and which of them a player gets one after the other.
#pragma once

#include "game/config/activity/ServerTables.h"
#include "game/shop/PayerGroup.h"

struct PiggyBankActivityConfig {                     // a bank
    std::string Id;
    int UnlockLevel = 0;                             // the activity opens after this level; only the first bank's counts
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    int RewardBegin = 0;                             // the diamonds that a new one begins with
    int RewardDown = 0, RewardUp = 0;                // diamonds from which on it can be opened, and that it can hold
    int ShopItemId = 0;
    std::string CurPrice;                            // shown when the platform's store knows none
    int LiveTime = 0;                                // seconds
    bool IsTimeoutClear = false;                     // after LiveTime; true: it starts again with RewardBegin, false: it keeps its diamonds
    std::vector<int> RandomDropDiamond;              // from a won level: at least the first number, less than the second
    ColumnList Columns() const;
};

struct PiggyListConfig {                             // a link in a chain of banks
    int Id = 0, PiggyConfigId = 0, NextPiggyId = 0;
    ColumnList Columns() const;
};

struct UserGroupConfig : PayerGroup {                // who gets which chain
    int PiggyListId = 0;                             // the chain's first link
    ColumnList Columns() const;
};

struct PiggyBankTables {
    std::vector<PiggyBankActivityConfig> banks;
    std::vector<PiggyListConfig> links;
    std::vector<UserGroupConfig> groups;
    void Read(TableReader& file);
};

class PiggyBankActivityConfigManager : public Manager<PiggyBankActivityConfigManager>, public ServerTables<PiggyBankTables> {
public:
    bool InitConfigs(const std::string& configJson) { return ReplaceTables("the piggy bank", configJson); }

    const UserGroupConfig* GetUserGroupConfig(int known) const { return GroupOfPlayer(groups, known); }
    // The banks of a group, or all if it has no chain.
    std::vector<const PiggyBankActivityConfig*> GetPiggyBankActivityConfigs(const UserGroupConfig* group) const;
};
