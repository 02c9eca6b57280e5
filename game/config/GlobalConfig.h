// The constants of the whole game. Levels are level ids, times seconds, unless it says otherwise; members without a word on them
// are named by what they mean.
#pragma once

#include "engine/data/Columns.h"

struct GlobalConfig {
    int GameVersion = 0;                             // not 2: three more guests come

    // ---- Energy, and what a new player has
    int MaxUserEnergy = 0;
    int EnergyRefillTime = 0, EnergyRefillAmount = 0;
    int EnergyGemPrice = 0;                          // of filling it up
    int CoinInitialAmount = 0, GemInitialAmount = 0;
    int InfinityEnergyShopID = 0, InfinityEnergyDuration = 0;
    int GiveEnergyPushTime = 0;                      // after so long an absence a mail with a present comes

    // ---- Levels from which features are open
    int DailyBonusUnlockLevel = 0, LikeUsUnlockLevel = 0, AchievementUnlockLevel = 0, DailyTaskUnlockLevel = 0, RateUsUnlockLevel = 0,
        FacebookLoginUnlockLevel = 0, AnnouncementUnlockLevel = 0, FailBoostRecommendationUnlockLevel = 0, AdsDoubleIncomeUnlockLevel = 0,
        FortuneWheelUnlockLevel = 0;
    int GameSoftGuideLimitLevel = 0;                 // above it there are no hints

    // ---- The cook and the people of the dining hall
    int PlayerMoveSpeed = 0;
    int PlayerSkatesTime = 0;
    float PlayerSkatesAdd = 0;                       // how much faster the skates are
    int GameOutNPC = 0;                              // how many people there are
    float NPCMoveSpeed = 0, GameOutNPCRefreshTime = 0;
    std::string SpeciallyNPCCustomer;                // names with "&" between them
    float GameoutNPCTalkBgTime = 0, GameinProtagonistTalkTime = 0;   // how long they and the cook speak
    float GameinProtagonistTalkSelectTime = 0;       // until the cook speaks again
    std::string NormalBodyAndDress;                  // what the player's figure wears at first
    std::string MaleChangeClothesAction, MaleChangeFaceAction, FemaleChangeClothesAction, FemaleChangeFaceAction;

    // ---- The fortune wheel
    int FortuneWheelResetTime = 0;                   // after midnight
    int FortuneWheelNoJackpotCount = 0, FortuneWheelWinJackpotCount = 0;   // up to the first nobody wins it, from the second on everybody
    std::vector<int> FortuneWheelPriceFactor;        // a, b, c: after n spins a day the next one costs a n^2 + b n + c coins

    // ---- The winning streak
    std::vector<int> WinningStreakStartTime, WinningStreakLastTime;   // after Monday's midnight; how long each goes on
    int WinningStreakStartLevel = 0, WinningStreakLastTime_FirstTime = 0;

    // ---- Story
    float Plot_protagonist_zoom = 0, Plot_assistant_zoom = 0, Plot_NPC_zoom = 0;
    std::vector<int> Plot_protagonist_offset, Plot_assistant_offset, Plot_NPC_offset;   // x and y
    float Plot_TextOutputSpeed = 0;

    // ---- Friends
    int FBFriendEnergyDailyClaimLimitation = 0;
    int InviteRewardDiamond = 0, InviteRewardLevel = 0;                // the level that the friend must reach
    // The k-th friend, counted from 0, brings start + add * min(k, limit - 1).
    int inviteFriendStartReward = 0, inviteFriendRewardAdd = 0, inviteFriendCanAddUpLimit = 0;

    // ---- The restaurant that changes its place
    int Map99CD = 0;                                 // minutes
    int Map99Unlock = 0;                             // the level, of any restaurant, from which map 99 is open
    int Map99NewMapUnlock = 0;                       // levels to be reached in the newest restaurant before it takes part

    // ---- Everything else
    int SmallMagicFoodMaxCount = 0;                  // of the hourly bonus
    int ServerActivityDataFetchCD = 0;               // how long what the server told about activities and sales is good
    std::string ActivityPrefix, ActivityPrefixDec;   // not used: BattlePass/PassSpots.xml has the pumpkins' places
    int FoodInGroupRandomWeight = 0;                 // of the dishes that further guests order
    int adBuffLevelPercent = 0;                      // more coins

    // ---- Not used
    int RemoveAdPopUpUnlockLevel = 0, RemoveAdPopUpDailyLimit = 0, RemoveAdPopUpShowAdCount = 0, FortuneWheelFirstJackpot = 0;
    float RFMModelRAverage = 0, RFMModelFAverage = 0, RFMModelMAverage = 0;

    ColumnList Columns() const;
};
