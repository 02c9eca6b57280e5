// The constants of the whole game. Levels are level ids and times are seconds, unless a comment says otherwise.
#pragma once

#include "engine/core/Columns.h"

struct GlobalConfig {
    int GameVersion = 0;                             // if not 2: three more figures come as guests

    // ---- Energy, and what a new player starts with
    int MaxUserEnergy = 0;
    int EnergyRefillTime = 0, EnergyRefillAmount = 0;
    int EnergyGemPrice = 0;                          // price of a refill
    int CoinInitialAmount = 0, GemInitialAmount = 0;
    int InfinityEnergyShopID = 0, InfinityEnergyDuration = 0;
    int GiveEnergyPushTime = 0;                      // absence after which a mail with a gift comes

    // ---- Levels that open features: LikeUs, RateUs, Announcement and AdsDoubleIncome when won, the others as soon as they can be played
    int DailyBonusUnlockLevel = 0, LikeUsUnlockLevel = 0, AchievementUnlockLevel = 0, DailyTaskUnlockLevel = 0, RateUsUnlockLevel = 0,
        FacebookLoginUnlockLevel = 0, AnnouncementUnlockLevel = 0, FailBoostRecommendationUnlockLevel = 0, AdsDoubleIncomeUnlockLevel = 0,
        FortuneWheelUnlockLevel = 0;
    int GameSoftGuideLimitLevel = 0;                 // no hints above this level

    // ---- The cook and the people of the dining hall
    int PlayerMoveSpeed = 0;
    int PlayerSkatesTime = 0;
    float PlayerSkatesAdd = 0;                       // factor on the cook's speed
    int GameOutNPC = 0;                              // number of people there at first
    float NPCMoveSpeed = 0, GameOutNPCRefreshTime = 0;   // units a second; time until one more comes
    std::string SpeciallyNPCCustomer;                // guests with a path of their own there: names separated by "&"
    float GameoutNPCTalkBgTime = 0, GameinProtagonistTalkTime = 0;   // how long speech bubbles show: those of these people, and the cook's
    float GameinProtagonistTalkSelectTime = 0;       // pause until the cook speaks again
    std::string NormalBodyAndDress;                  // the PartConfig::set that everybody has from the start
    std::string MaleChangeClothesAction, MaleChangeFaceAction, FemaleChangeClothesAction, FemaleChangeFaceAction;

    // ---- The fortune wheel
    int FortuneWheelResetTime = 0;                   // after midnight: when the wheel's day begins
    // Spins since the last jackpot: up to the first it can't be won, from the second on it always is.
    int FortuneWheelNoJackpotCount = 0, FortuneWheelWinJackpotCount = 0;
    std::vector<int> FortuneWheelPriceFactor;        // a, b, c: after n > 0 spins in a day the next one costs a n^2 + b n + c coins

    // ---- The winning streak
    std::vector<int> WinningStreakStartTime, WinningStreakLastTime;   // start after Monday 0:00; how long each lasts
    int WinningStreakStartLevel = 0, WinningStreakLastTime_FirstTime = 0;

    // ---- Story
    float Plot_protagonist_zoom = 0, Plot_assistant_zoom = 0, Plot_NPC_zoom = 0;
    std::vector<int> Plot_protagonist_offset, Plot_assistant_offset, Plot_NPC_offset;   // x and y
    float Plot_TextOutputSpeed = 0;

    // ---- Friends
    int FBFriendEnergyDailyClaimLimitation = 0;
    int InviteRewardDiamond = 0, InviteRewardLevel = 0;                // the level that the friend must win
    // Reward for the k-th friend, counted from 0: start + add * min(k, limit - 1).
    int inviteFriendStartReward = 0, inviteFriendRewardAdd = 0, inviteFriendCanAddUpLimit = 0;

    // ---- Map 99, the holiday kitchen
    int Map99CD = 0;                                 // minutes until it moves on
    int Map99Unlock = 0;                             // the level, of any restaurant, that opens it
    int Map99NewMapUnlock = 0;                       // level to reach in the newest restaurant before it takes part

    // ---- Everything else
    int SmallMagicFoodMaxCount = 0;                  // treats: a player who has this many gets no more from the hourly bonus
    int ServerActivityDataFetchCD = 0;               // how long the server's data on activities and sales stay valid
    std::string ActivityPrefix, ActivityPrefixDec;   // not used: the pumpkins' positions are in BattlePass/PassSpots.xml
    int FoodInGroupRandomWeight = 0;                 // how unevenly retried levels order a group's foods; 1 = evenly
    int adBuffLevelPercent = 0;                      // more coins for VIPs

    // ---- Not used
    int RemoveAdPopUpUnlockLevel = 0, RemoveAdPopUpDailyLimit = 0, RemoveAdPopUpShowAdCount = 0, FortuneWheelFirstJackpot = 0;
    float RFMModelRAverage = 0, RFMModelFAverage = 0, RFMModelMAverage = 0;

    ColumnList Columns() const;
};
