// Sweets are never spent: who has gathered enough of them opens a photo, and gets its gift. With each one a pumpkin grows, and bursts
// with gifts when it has all its water. Each Halloween begins anew: all photos are closed again, whichever the album has.
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class HalloweenCandyModel : public CollectionModel<HalloweenCandyModel> {
public:
    HalloweenCandyModel();
    bool IsActivityInReward() const override;        // as long as something can be claimed
    bool IsShown() const override;                   // the pumpkin may be looked at until the last day
    bool HasButton() const override { return IsInActivityPeriod() ? IsShown() : IsActivityInReward(); }
    bool IsMine(int cardId) const override;          // he has opened it this time
    int MyCardsCount() const override;
    bool TakesDiamonds() const override { return false; }
    bool Buy(int cardId, bool withDiamonds = false) override;
    bool CanStageBeClaimed(int stageId) const override;
    RewardList GiftOf(const ActivityCardConfig& card) const;   // what a photo brings by itself
    float Progress() const override;                 // its water
    float BeforeGift(Node& street) override;
    void ShowMore(Node& street) override;
    void ShowMoreOf(const ActivityCardConfig& card, Node& window) override;
    bool ShowLesson(Node& street) override;
    const char* PhotoSound() const override { return "sfx_halloween_boxopen"; }
    const char* AvatarSound() const override { return "sfx_pumpkinguy_show"; }

    int WaterOf(const ActivityCardConfig& card) const;   // that a photo pours on the pumpkin
    int GetHasWater() const;                         // of the photos that are open
    bool IsFullWater() const;

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    bool TakeConfig(const std::string& json) override;
};
