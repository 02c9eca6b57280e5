// Before a level: what wins it and what loses it, which boosts come along, and who helps.
#pragma once

#include "game/level/windows/BoostChoice.h"
#include "game/ui/windows/UIWindow.h"
#include "views/EnterGameUIView.h"

class LevelCollection;
class PlayerGroupController;

class EnterGameUIController : public WindowOf<EnterGameUIView> {
public:
    static constexpr const char* Path = "Common/EnterGameUI";
    // `withStartGuide`: a guide has led here, and goes on to the start button.
    static EnterGameUIController* Open(std::shared_ptr<LevelCollection> level, bool withStartGuide, bool retry = false);
    int LevelId() const { return levelStartModel->LevelIdx; }
    void ChooseBoost(BoostTypeEnum boost) { boosts->Choose(boost); }
    void Close() override;                           // gives up a retry that was offered
    void OnBtnBoost(size_t place) { boosts->OnBtnBoost(place); }   // as if the player had tapped it

private:
    void PrivateAwake() override;
    void Resized() override;
    void OnCloseWindow(bool destroy) override;
    void OnReloadWindow() override;
    void Init(std::shared_ptr<LevelCollection> level, bool withStartGuide, bool retry);

    void ShowLevel();
    void ShowActivities();
    void SetRedPointUI();
    void ReportFirstPop();

    void OnBtnPlay();
    void OnBtnUpgrade();

    Routine StartGuider(bool startButtonOnly);
    bool GuideBegin();
    bool GuideTarget();
    void GamePlayBtnGuideNow();

    std::shared_ptr<LevelCollection> level;
    std::unique_ptr<LevelStartModel> levelStartModel;
    std::unique_ptr<BoostChoice> boosts;
    std::vector<Ref<Node>> targetCells;              // in the order of the model's Targets
    Ref<PlayerGroupController> helpers;
};
