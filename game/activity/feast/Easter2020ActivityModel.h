// Easter, and each feast like it. In a kitchen of its own the bunny leaves small eggs, which buy photos, and every few levels a big egg
// hatches. A golden coupon, for money, adds a present to each photo.
#pragma once

#include "game/activity/feast/FeastEvent.h"

struct Easter2020LevelPassBonusConfig;
struct StorageCookEaster2020Activity;

enum class ActivityGoldenRewardState { NOTCARD, NOTALIPAY, CLAIM, CLAIMED };   // photo missing, no coupon, to be claimed, claimed

class Easter2020ActivityModel : public FeastModel<Easter2020ActivityModel> {
public:
    Easter2020ActivityModel();
    ~Easter2020ActivityModel() override;

    // -- Eggs that hatch, one after the other
    const std::vector<Easter2020LevelPassBonusConfig>& Eggs() const { return eggs; }
    const Easter2020LevelPassBonusConfig* NextEgg() const;   // the first one that was not claimed; null when all were
    bool CanEggBeClaimed() const;
    bool ClaimLevelPassBonus(int egg);               // false: it is not the next one, or not ready
    std::string PictureOfEgg(int egg) const { return fmt::format("{}:egg_{}", resPath(), egg); }
    std::string AimFor(const Easter2020LevelPassBonusConfig& egg) const;     // at which level it hatches, or that it does so now
    FeastGoal GoalAfter(int won) const override;

    // -- The coupon
    bool HasCoupon() const;
    std::string GetGoldenCouponPrice() const;        // empty if none is sold
    void BuyGoldenCoupon();
    bool DeliverCoupon(const std::string& activity);   // it was paid for; false: that feast is over, or the player has one already
    ActivityGoldenRewardState GetGoldenCouponRewardState(int card) const;
    std::pair<int, int> GoldenRewardOf(const ActivityCardConfig& card) const;   // reward and count
    bool ClaimGoldenReward(int card);
    RewardList TakeLeftovers();                      // grants, and returns, what coupons and eggs of past feasts still owed
    void OnGameWin(LevelCollection& level) override;

    bool CheckPrize() override;
    bool HasPrize() const override;
    const char* AvatarSound() const override { return "sfx_easter_bunny_show"; }
    CollectionExtras* AddExtras(Node& window) override;   // EasterStreet.cpp has this and CheckPrize
    std::string LoadingPicture() const override { return resPath() + "/EasterLoading"; }
    bool OnClickExit(LevelCollection& level) override;

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    SavedMap<std::string, bool>& WonLevels() const override;
    SavedMap<int, int>& LevelTries() const override;
    bool TakeConfig(const std::string& json) override;
    bool IsFinished() const override;
    void OnAllClaimed() override;
    void OnActivityStateUpdate(State old) override;
    std::vector<std::string> AvatarNames() const override;   // its own figures, in its folder
    std::string AvatarFolder() const override { return "UI/" + resPath() + "/"; }

private:
    StorageCookEaster2020Activity& Record() const;
    int CouponShopId() const;                        // its id in the shop
    bool IsOver() const;                             // including the reward days
    void SaveCouponPresents() const;
    void SaveEggPresents() const;
    std::vector<Easter2020LevelPassBonusConfig> eggs;
};
