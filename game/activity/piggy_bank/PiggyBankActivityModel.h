// Levels put diamonds into a bank, which the player can break open for money. One bank follows the other.
#pragma once

#include "game/activity/framework/ActivityModelInterface.h"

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
    int GetRewardUp() const;                                 // what it holds
    bool GetIsFull() const;
    int64_t GetOneDataEndTime() const;                       // milliseconds that it still has
    std::string GetCurrentPrice() const;

    int GiveFreeDiamond();                                   // what a new one begins with, once
    int AddRandomDiamondData(int levelId);                   // what a won level brings; 0 when no more fits in
    void RefreshNowPiggyBank();                              // its time is over: it begins anew
    void CheckActivityEndTimeOut();                          // the time of all of them is over
    void Purchase();
    std::string Offer() const;                               // the current bank, as orders name it
    bool Open(const std::string& offer, int& diamonds);      // it was paid for: the next one comes. At least so many were promised

    // -- In levels: each fills it a little
    bool AlsoInEvents() const override { return true; }
    bool TakesPart(const LevelCollection&) const override { return Fills(); }
    bool MakeSign(const CopyConfig& level, Node& place) override;
    void SaveResult(LevelCollection& level) override;
    bool ShowBeforeVictory(LevelCollection& level, const std::function<void()>& next) override;

    void Report(OpsEventAction action) const;

protected:
    bool TakeConfig(const std::string& json) override;

private:
    std::vector<const PiggyBankActivityConfig*> Banks() const;
    StorageCookPiggyBankActivity* Record() const;            // null before the server has told of one
    bool Fills() const { return added > 0 || (IsActivityOpened() && GetRewardDiamondNumber() < GetRewardUp()); }

    int added = 0;                                           // by the last level, until it was shown
};
