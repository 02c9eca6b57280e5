// After a won level: shows what it has paid, which is booked already (LevelVictoryModel), and may double the coins for a video.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/LevelVictoryUIView.h"

class LevelCollection;
class LevelResult;

class LevelVictoryUIController : public WindowOf<LevelVictoryUIView> {
public:
    static constexpr const char* Path = "Common/LevelVictoryUI";
    // However it closes, the player returns to the lobby, or to the event that the level belongs to.
    static LevelVictoryUIController* Open(LevelCollection& level);

protected:
    void Init(LevelCollection& level);
    void AddReward(const std::string& sprite, int rewardId, int count, const std::string& description);

    LevelCollection* level = nullptr;
    std::shared_ptr<LevelResult> result;

private:
    Node* BackKeyButton() const override { return &*view.ContinueButtonTransform; }
    void PrivateAwake() override;
    Routine Leave();
    void MakeRoom();
    void OnCloseWindow(bool destroy) override;
    void ShowCooks();
    void ShowDishes();
    void ShowGuests();
    void ShowEarnings();
    void ShowRewards();
    void ShowNews();
    Routine PlaySounds();
    void PlayCoinSound();                            // until the coins are counted
    void CountCoins(int from, std::function<void()> done = {});
    void ShowBottomBtn();
    bool TryShowRewardVideoBtn();                    // whether the video is offered
    void ClickOnDoubleCoin();
    void OnVideoEnded(bool watched);
    void ClickOnRewardCoinHelp();

    int shownCoins = 0;
    int coinSound = -1;
};
