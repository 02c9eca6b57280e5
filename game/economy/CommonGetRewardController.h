// Shows what the player has just got, five things at a time, and lets the last ones fly into the currency bar. It is his already:
// see the rule that goods are booked before they are shown.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/CommonGetRewardNewView.h"

class ItemController;

class CommonGetRewardController : public WindowOf<CommonGetRewardNewView> {
public:
    static constexpr const char* Path = "Common/CommonGetRewardNew";
    static constexpr const char* UsualSound = "sfx_ui_CommonReward_Show";
    // One that comes while another is shown waits for its turn. `done` comes once, however the window ends, and also when there
    // was nothing to show. That may be much later, so it says OwnedBy(*this, ...) or holds a Ref. `photo`: the picture of one that
    // has come into an album with them.
    static void Open(const RewardList& rewards, std::function<void()> done = {}, const std::string& description = {},
                     const char* sound = UsualSound, const std::string& photo = {});
    // Result by result, also equal ones; ItemController::jackpot is a closed box.
    using Results = std::vector<std::pair<int, int>>;
    static void OpenResults(Results results, std::function<void()> done = {});
    static bool IsHidden(int reward);                       // it cannot be shown: the pass has no coins while it does not run

    void Show(Results rewards, const std::string& description, const char* sound = UsualSound, const std::string& photo = {});

private:
    void PrivateAwake() override;
    Routine PlayNext();                                     // a page, one cell after the other
    void ShowCell();
    void FinishPage();                                      // what is left of it, at once
    void ContinueClick();
    void FlyAway();

    Results rewards;                                        // of all pages: reward and count
    const char* sound = UsualSound;                         // of each page
    std::string photo;
    size_t shown = 0, pageEnd = 0;
    std::vector<Ref<ItemController>> mItemControllers;      // of this page
    Ref<Task> playing;
};
