// Sweets are never spent: who has gathered enough of them opens a box. Six boxes hold gifts, and water for a pumpkin; when that has all
// of it, it can be opened, too. Each Halloween begins anew.
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class HalloweenCandyModel : public CollectionModel<HalloweenCandyModel> {
public:
    HalloweenCandyModel();
    bool IsActivityInReward() const override;        // as long as something can be opened
    bool IsShown() const override;                   // the pumpkin may be looked at until the last day
    bool HasButton() const override { return IsActivityOpened() || IsActivityInReward(); }
    bool HasPrize() const override;                  // something can be opened
    bool HasReminder() const override { return IsActivityInReward(); }   // these are the last days for it
    std::string TimeAtButton() const override;
    bool WantsVisit() const override { return false; }   // the street explains itself
    bool CheckNotice() override { return false; }    // its button is enough
    std::string Title() const override { return "UI_halloween_title"; }
    int MyCardsCount() const override;               // of the boxes: those that are open
    void ShowMore(Node& street) override;
    bool ShowLesson(Node& street) override;
    const char* AvatarSound() const override { return "sfx_pumpkinguy_show"; }

    // -- The boxes, from 1 on, and the pumpkin. What is in them is his as soon as he opens them.
    static constexpr int pumpkin = 0;
    bool IsOpen(int box) const;
    bool CanOpen(int box) const;
    bool Open(int box);                              // false, and nothing happens, when he can't
    RewardList GiftOf(int box) const;
    int WaterOf(int box) const;                      // that it has for the pumpkin
    int GetHasWater() const;                         // the pumpkin, of the open ones

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    bool TakeConfig(const std::string& json) override;
    bool IsFinished() const override { return false; }   // guests bring sweets until the last day

private:
    void Pay(int box);                               // once
};
