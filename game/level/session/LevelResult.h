// One try of a level: what was served, earned and lost, and at the end whether it was won.
#pragma once

#include "engine/data/OrderedMap.h"
#include "game/level/session/LevelGoals.h"
#include "game/level/session/LevelPrize.h"

#include <map>
#include <string>

class Customer;
class LevelCollection;
enum class BoostTypeEnum;
enum class CustomerLeaveStage;

class LevelResult {
public:
    explicit LevelResult(::LevelCollection& level);  // a new try: takes the boosts that were chosen for it

    // -- What happens. The scene calls these.
    void OnProvideFood(int foodId);
    void OnOrderFinish(Customer& customer);
    void OnCollectGold(Customer& customer);
    void OnCombo(int count);
    void OnUseBoost(BoostTypeEnum boost);
    void AddCoins(int coins);                        // also fewer
    bool OnGameEnd();                                // decides; true = won
    void DebugForceSuccess();                        // wins it

    // -- Afterwards
    void OnWatchVideo();                             // doubles the coins
    void SendEvent(bool isFromQuit);                 // tells tasks, achievements and activities, once

    // For an order that was served in full, from the full tip, what is left of the guest's patience, and that in hearts.
    static int TipFor(int full, float patience, float hearts, bool guildHelps);

    ::LevelCollection* LevelCollection;

    // -- The goal
    bool IsSuccess = false;
    GamePassTypeEnum PassType = GamePassTypeEnum::E_Coin;
    int NeedScore = 0, CurrentScore = 0;
    bool CanBeSaved() const;                         // another chance might win it: else none is sold
    bool CanBeSavedBy(int guests) const;             // so many more
    int LeftSatisfied() const;                       // very satisfied guests whom the level still lacks, where it asks for some

    // -- What ended it
    GlobalLimitType TriggeredEndType = GlobalLimitType::None;
    GameFailedTypeEnum TriggeredFailedType = GameFailedTypeEnum::E_None;
    int TriggeredFailedID = 0;                       // the food or area that broke a limit
    Customer* TriggeredFailedCustomer = nullptr;     // or the guest

    // -- What it pays
    int RewardCoins = 0, ComboCoin = 0, TipCoin = 0;
    int RewardDiamond = 0, RewardFragment = 0;       // RewardFragment: keys
    OrderedMap<int, int> ExtraRewardMap;             // by reward
    OrderedMap<int, int> BoxRewards;                 // likewise, of the chef's box that it has opened
    std::vector<LevelPrize> Prizes;                  // what events have paid for it
    bool IsSaved = false;                            // a win was booked, see LevelVictoryModel

    // -- Boosts chosen before it
    bool UseSuperCookBoost = false, UseDoubleCoinBoost = false, UseInstantBoost = false, UseAddComboTimeBoost = false;
    std::vector<BoostTypeEnum> BoostsInUse() const;  // of these
    bool UseGuildHelp = false;

    // -- Counts
    int ServeCustomerCount = 0, CustomerLeaveCount = 0, CustomerAngryCount = 0;
    int FoodDropCount = 0, FoodBurnCount = 0;
    int RedHeartCount = 0, SmileCount = 0, CurrentHappyCount = 0;
    float TotalPatience = 0;
    OrderedMap<std::string, int> ServeFoodCountMap;              // by the food's name
    std::map<int, int> ComboCountMap;                            // by combo count
    std::map<CustomerLeaveStage, int> ServeCustomerCntMap;       // how guests left
    int CurrentSmileCount = 0, CurrentCandyCount = 0;            // collected for events
    std::map<std::string, int> CurrentActivityCount;             // likewise, by activity
    std::map<int, int> ToldGuild;                                // what the guild's league knows of it, by task

private:
    bool told = false;
    void SetUpExtraReward();
    void Score(GamePassTypeEnum type, int points);
    bool IsTooFarFor(int guests) const;              // so many more cannot win it, however well they are served
    void ShowScore() const;
    void CountServed(float hearts);
    void CountFailures() const;                      // in a row, for help and advice
    void Report(bool isFromQuit) const;
};
