// What is reported to analytics about one attempt at a level. Every part of the game that is involved updates its own figures here.
#pragma once

#include <cstdint>
#include <string>

struct LevelInfo {
    uint32_t levelId = 0, mapId = 0;
    bool keyLevel = false;                        // winning it for the first time brings keys
    std::string levelMode, levelRequirement;      // how it is won, and how it is lost
    uint32_t levelTime = 0;                       // its limit in seconds
    uint32_t upgradeFood = 0, upgradeKitchenware = 0;   // sums of upgrade levels
    uint32_t enterTime = 0;                       // how often it was entered
    std::string enterMode;                        // "entry" or "retry"
    uint64_t levelStartTime = 0, levelEndTime = 0;   // milliseconds
    uint32_t levelRemainTime = 0;                 // seconds

    std::string levelResult, failReason;          // "pass", "fail" or "quit"
    uint32_t levelScore = 0;
    int32_t leftScore = 0;                        // how much was missing
    uint32_t leftSatisfied = 0;
    uint32_t coin = 0, tips = 0;
    uint32_t comboMax = 0, comboScore = 0;

    uint32_t customerOrder = 0, customerComplete = 0;
    float customerPatience = 0;
    uint32_t foodOrder = 0, foodComplete = 0, foodBurn = 0, foodThrow = 0;

    // Boosts: chosen before the level, used in it, and how they were paid.
    uint32_t boostDoubleCoins = 0, boostNoBurn = 0, boostInstanctCook = 0, boostComboUsed = 0, winStreakBoost = 0;
    uint32_t boostCandyUsed = 0, boostMysticalfoodUsed = 0, boostPotionUsed = 0;
    uint32_t boostMoreCustomer = 0, boostMoreCustomerAd = 0;
    uint32_t boostMoreTime = 0, boostMoreTimeAd = 0, boostMoreTimeDiamond = 0, boostMoreTimeDollar = 0;
    uint32_t boostRespawn = 0, boostRespawnAd = 0, boostRespawnDiamond = 0, boostRespawnDollar = 0;
    uint32_t preLevelAdvertising = 0;             // seconds that videos before the level gave
    uint32_t adbuffAdsCount = 0;
    std::string adbuffArrayBuffid;
};
