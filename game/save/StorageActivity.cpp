/*
 * Lists what an activity record stores and in which order: the maps of the activities first, then
 * BoostsAtStake and Admitted.
 */
#include "game/save/StorageActivity.h"

COLUMNS(StorageCookActivity, ActivityNoDieChallenge, ActivityEndless, ActivityPiggyBank, ActivityPiggyBankUserGroup,
        ActivityWinStreak, ActivityCollectionRank, ActivityHalloweenCandy, ActivityThanksGiving, ActivityXmas,
        ActivityEaster2020, ActivityBattlePass, ActivityThanksGivingPack, ActivityThanksGivingFund, ActivityBlackFriday,
        BoostsAtStake, Admitted)
