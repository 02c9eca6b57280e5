// The records of all server activities, each by its storage key, "Activity_" + id, or by its plain id where noted.
#pragma once

#include "game/save/StorageChallenges.h"
#include "game/save/StoragePasses.h"
#include "game/save/StorageSeasons.h"

struct StorageCookActivity : StorageBase {
    SavedMap<std::string, StorageCookNoDieChallengeActivity> ActivityNoDieChallenge;
    SavedMap<std::string, StorageCookEndlessActivity> ActivityEndless;
    SavedMap<std::string, StorageCookPiggyBankActivity> ActivityPiggyBank;
    SavedMap<std::string, int> ActivityPiggyBankUserGroup;                         // chosen once for the player
    SavedMap<std::string, StorageCookWinStreakActivity> ActivityWinStreak;
    SavedMap<std::string, StorageCookCollectionRankActivity> ActivityCollectionRank;
    SavedMap<std::string, StorageCookHalloweenCandyActivity> ActivityHalloweenCandy;
    SavedMap<std::string, StorageCookThanksgivingActivity> ActivityThanksGiving;   // by plain id
    SavedMap<std::string, StorageCookXmasActivity> ActivityXmas;                   // by plain id
    SavedMap<std::string, StorageCookEaster2020Activity> ActivityEaster2020;       // by plain id
    SavedMap<std::string, StorageCookBattlePassActivity> ActivityBattlePass;
    SavedMap<std::string, StorageCookThanksGivingPackActivity> ActivityThanksGivingPack;
    SavedMap<std::string, StorageCookThanksGivingFundActivity> ActivityThanksGivingFund;
    SavedMap<std::string, StorageCookBlackFridayActivity> ActivityBlackFriday;
    SavedList<int> BoostsAtStake;                                                  // taken for a tournament game, until it ends
    SavedMap<int, std::string> Admitted;                                           // by type: the activity that last let the player in
    ColumnList Columns() const override;
};
