// One try of a level: what was served, earned and lost, and at the end whether it was won.
#pragma once

#include "engine/core/OrderedMap.h"
#include "game/economy/Arriving.h"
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
    explicit LevelResult(::LevelCollection& level);  // starts a try, and uses up the boosts chosen for it

    // -- What happens
    void OnProvideFood(int foodId);
    void OnOrderFinish(Customer& customer);
    void OnCollectGold(Customer& customer);
    void OnCombo(int count);
    void OnUseBoost(BoostTypeEnum boost);
    void AddCoins(int coins);                        // a negative number takes coins away
    bool OnGameEnd();                                // decides; true = won
    bool IsWonByNow() const;                         // it would be won if it ended now
    void DebugForceSuccess();

    // -- Afterwards
    void OnWatchVideo();                             // doubles the coins of a won level
    void TellGuild();                                // counts the level for the guild's task; once more if it has ended again
    void SendEvent(bool isFromQuit);                 // tells tasks, achievements and analytics, once

    // The tip for a fully served order: from the full tip, the rest of the guest's patience, and the same in hearts.
    static int TipFor(int full, float patience, float hearts, bool guildHelps);

    ::LevelCollection* LevelCollection;

    // -- The goal
    bool IsSuccess = false;
    GamePassTypeEnum PassType = GamePassTypeEnum::E_Coin;
    int NeedScore = 0, CurrentScore = 0;
    bool CanStillBeWon() const;                      // whether another chance could still win it; otherwise none is offered
    bool CanBeWonWith(int guests) const;             // the same, if it brings this many more guests
    int MissingSatisfied() const;                    // very satisfied guests still missing, if the level asks for some

    // -- What ended it
    GlobalLimitType TriggeredEndType = GlobalLimitType::None;
    GameFailedTypeEnum TriggeredFailedType = GameFailedTypeEnum::E_None;
    int TriggeredFailedID = 0;                       // the kitchen area whose food broke a limit
    Customer* TriggeredFailedCustomer = nullptr;     // or the guest

    // -- What it pays
    int RewardCoins = 0, ComboCoin = 0, TipCoin = 0;
    int RewardDiamond = 0, RewardFragment = 0;       // RewardFragment: keys
    OrderedMap<int, int> ExtraRewardMap;             // by reward id
    OrderedMap<int, int> BoxRewards;                 // the same, from the chef's box that this win has opened
    std::vector<LevelPrize> Prizes;                  // what events have paid for it
    bool MayDoubleCoins = false;                     // with a video: the player had got far enough for that before this win
    bool IsSaved = false;                            // a win was booked, see LevelVictoryModel
    Arriving ComingCoins, ComingBox;                 // of these: the coins fly into the lobby, and the box opens before that

    // -- Boosts chosen before it
    bool UseSuperCookBoost = false, UseDoubleCoinBoost = false, UseInstantBoost = false, UseAddComboTimeBoost = false;
    std::vector<BoostTypeEnum> BoostsInUse() const;  // those of the above that are in use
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

private:
    std::map<int, int> reportedToGuild;              // by task
    bool eventsSent = false;
    void SetUpExtraReward();
    void AddScore(GamePassTypeEnum type, int points);
    bool IsOutOfReach(int guests) const;             // that many more can't win it, even if served perfectly
    void ShowScore() const;
    void CountServed(float hearts);
    void CountFailures() const;                      // losses in a row, for help and advice
    void Report(bool isFromQuit) const;
};
