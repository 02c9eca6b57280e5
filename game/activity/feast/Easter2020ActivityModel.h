// Easter, and each feast like it. The bunny leaves eggs in a kitchen of its own, and they buy photos. After every few levels one of them
// hatches. A golden coupon, for money, lets each photo bring a second present.
#pragma once

#include "game/activity/feast/FeastEvent.h"

struct Easter2020LevelPassBonusConfig;
struct StorageCookEaster2020Activity;

enum class ActivityGoldenRewardState { NOTCARD, NOTALIPAY, CLAIM, CLAIMED };   // no such photo, no coupon, to be claimed, claimed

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
    std::string WordsFor(const Easter2020LevelPassBonusConfig& egg) const;   // how many levels it still needs
    FeastGoal GoalAfter(int won) const override;

    // -- The coupon
    bool HasCoupon() const;
    std::string GetGoldenCouponPrice() const;        // empty when it sells none
    void BuyGoldenCoupon();
    bool TakeCoupon(const std::string& activity);    // it was paid for; false: that feast is over, or it has one
    ActivityGoldenRewardState GetGoldenCouponRewardState(int card) const;
    std::pair<int, int> GoldenRewardOf(const ActivityCardConfig& card) const;   // reward and count
    bool ClaimGoldenReward(int card);
    RewardList TakeLeftovers();                      // what coupons and eggs of feasts that are over still owe; it is the player's now
    void OnGameWin(LevelCollection& level) override;

    bool CheckPrize() override;
    bool HasPrize() const override;
    const char* TokenSound() const override { return "sfx_bell_get"; }
    const char* PhotoSound() const override { return "sfx_snow_use"; }
    const char* AvatarSound() const override { return "sfx_easter_bunny_show"; }
    void ShowMore(Node& street) override;
    bool ShowPresentOf(const ActivityCardConfig& card, RewardCellView& cell) override;   // the coupon's
    bool IsDone(const ActivityCardConfig& card) const override;
    bool ShowLesson(Node& street) override;
    GuideStepEnum LessonStep() const override;
    int Lesson(int number) const override { return 41001 + number; }
    bool WantsVisit() const override { return IsActivityOpened(); }   // until he has been there
    WorldGuideData BuyLesson() const override;
    std::string LoadingPicture() const override { return resPath() + "/EasterLoading"; }
    bool OnClickExit(LevelCollection& level) override;

    // Who has not seen its button while it ran does not meet it afterwards.
    bool HasButton() const override;
    void ButtonSeen() override;

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    SavedMap<std::string, bool>& WonLevels() const override;
    SavedMap<int, int>& LevelTries() const override;
    bool TakeConfig(const std::string& json) override;
    bool IsFinished() const override;
    void OnAllClaimed() override;
    void OnActivityStateUpdate(State old) override;
    std::vector<std::string> AvatarNames() const override;   // figures of their own, in its folder
    std::string AvatarFolder() const override { return "UI/" + resPath() + "/"; }

private:
    StorageCookEaster2020Activity& Record() const;
    int Coupon() const;                              // the shop's number for it
    bool IsOver() const;                             // also its reward days
    void NotePresents() const;
    void NoteEggs() const;
    std::vector<Easter2020LevelPassBonusConfig> eggs;
};
