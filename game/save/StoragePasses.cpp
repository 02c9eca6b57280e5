#include "game/save/StoragePasses.h"

COLUMNS(StorageCookBattlePassActivity, Level, Coins, TotalCoins, GoldenTicketState, ClaimedRewards, ClaimedGoldenRewards,
        NextGoldenChest, Guides, Levels, Valid, IsOpenedLoginUI, IsOpenedMainUI, IsOpenedVIPBuyUI, IsBoughtVIP,
        IsOpenedLevelBuyUI, IsBoughtLevel)
COLUMNS(StorageCookThanksGivingPackBuyInfo, BuyCounts)
COLUMNS(StorageCookThanksGivingPackActivity, BuyInfos)
COLUMNS(StorageCookThanksGivingFundActivity, IsBuy, ReceiveList, BuyTime, OpenTime)
COLUMNS(StorageCookBlackFridayActivity, BuyList, ReaStartTime)
COLUMNS(StorageCookPiggyBankOneData, StoredAs(ClaimRewardData, "CliamRewardData"), DiamondData, LastDiamondData, OldManOpenState,
        EndTimestamp, CallOldMan)
COLUMNS(StorageCookPiggyBankActivity, NowDataId, IsOpenFirstOldMan, OpenState, AllPiggyBankData, IsFinishAll)
