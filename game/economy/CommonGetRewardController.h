// Shows rewards that the player has just received, five at a time, and lets the last ones fly into the currency bar. The player owns
// them already: rewards are always booked before they are shown.
#pragma once

#include "game/economy/Arriving.h"
#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/CommonGetRewardNewView.h"

class ItemController;

// How rewards are shown, and what beside them. Pictures are sprites; empty ones are left out.
struct RewardStyle {
    struct Thing {
        std::string picture, amount = "1";
    };
    Thing first, last;                                      // in the first and the last cell, such as a photo
    std::string container;                                  // what all of it was in, such as a box
    const char* window = nullptr;                           // one that builds on the usual one
    const char* shakes = "sfx_ui_Utility_OpenChest";        // played before a chef's box opens; null if it stands open already
    const char* sound = "sfx_ui_CommonReward_Show";         // played with each page
    const char* times = "x";                                // before each amount
    bool atOnce = false;                                    // all rewards of a page appear together
    bool anywhere = false;                                  // a tap beside the button counts, too
    bool countsLast = false;                                // pieces of an outfit are counted once the page is complete, before the button appears
    float flight = 0;                                       // seconds: all appear at once, and fly on without the window
};

class CommonGetRewardController : public WindowOf<CommonGetRewardNewView> {
public:
    static constexpr const char* Path = "Common/CommonGetRewardNew";
    // While the window is open, further calls wait for their turn. `done` runs once, however the window closes, and also if there
    // was nothing to show. That may be much later, so wrap it in OwnedBy(*this, ...) or use a Ref.
    // Each entry has a cell of its own, even equal ones; ItemController::jackpot is a closed box.
    static void Open(Arriving rewards, std::function<void()> done = {}, const std::string& description = {}, const RewardStyle& style = {});
    static bool IsHidden(int reward);                       // true if it can't be shown, such as the battle pass's coins while no pass runs
    static Arriving::List CellsOf(const Arriving& rewards, const RewardStyle& style = {});   // without hidden ones

    void Show(Arriving rewards, const std::string& description, const RewardStyle& style = {});

private:
    void PrivateAwake() override;
    void Close() override;
    Routine PlayNext();                                     // shows a page, one cell after the other
    void ShowCell();
    void FinishPage();                                      // shows the rest of the page at once
    void ContinueClick();
    void FlyAway();

    Arriving rewards;                                       // until all of them fly
    Arriving::List cells;                                   // of all pages: reward ids and counts
    RewardStyle style;
    size_t shown = 0, pageEnd = 0;
    double complete = 0;                                    // when the button appeared
    std::vector<Ref<ItemController>> itemControllers;       // of this page
    Ref<Task> playing;
};
