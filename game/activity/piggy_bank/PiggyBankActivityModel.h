// Levels put diamonds into a bank, which the player can break open for money. One bank follows the other.
#pragma once

#include "game/level/events/ActivityModelInterface.h"

class LevelCollection;
struct PiggyBankActivityConfig;
struct StorageCookPiggyBankActivity;
struct StorageCookPiggyBankOneData;
enum class OpsEventAction;

class PiggyBankActivityModel : public ActivityEntityBaseModel<PiggyBankActivityModel>, public LevelPartInterface {
public:
    PiggyBankActivityModel() { activityName = "PiggyBank"; }
    bool IsActivityOpened() const override;
    bool IsActivityInReward() const override;

    // -- The player's current bank
    const PiggyBankActivityConfig* GetConfig() const;        // null when there is none
    StorageCookPiggyBankOneData* GetOneData() const;         // what is in it; null when there is none
    int GetRewardDiamondNumber() const;                      // what it pays out; 0 while it is too little
    int GetRewardUp() const;                                 // what it can hold
    bool GetIsFull() const;
    int64_t GetOneDataEndTime() const;                       // time that it still has, in ms
    std::string GetCurrentPrice() const;

    int GiveFreeDiamond();                                   // puts the first diamonds into a new bank, once; returns how many
    int AddRandomDiamondData(int levelId);                   // puts in those of a won level; returns how many, 0 if it is full
    void RefreshNowPiggyBank();                              // its time is over: starts it again, with or without what was won
    void CheckActivityEndTimeOut();                          // the activity is over: ends it for the player
    void Purchase();
    std::string OfferId() const;                             // the current bank, as orders name it
    bool Open(const std::string& offer, int& diamonds);      // paid for: the next one follows. `diamonds`: promised; more if it holds more

    // -- In levels: each that is won fills it a little
    bool AlsoInEvents() const override { return true; }
    bool TakesPart(const LevelCollection&) const override { return CanBeFilled(); }
    bool MakeSign(const CopyConfig& level, Node& place) override;
    void SaveResult(LevelCollection& level) override;
    bool ShowBeforeVictory(LevelCollection& level, const std::function<void()>& next) override;

    void Report(OpsEventAction action) const;

protected:
    bool TakeConfig(const std::string& json) override;

private:
    std::vector<const PiggyBankActivityConfig*> Banks() const;
    StorageCookPiggyBankActivity* Record() const;            // null until the server has announced the activity
    bool CanBeFilled() const { return added > 0 || (IsActivityOpened() && GetRewardDiamondNumber() < GetRewardUp()); }

    int added = 0;                                           // diamonds from the last level, until they are shown
};
