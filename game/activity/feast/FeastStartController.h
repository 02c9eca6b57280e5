// The window before a level of a feast, also before another try: its goal, the boosts for it, and what winning brings nearer.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "game/level/windows/BoostChoice.h"
#include "views/FeastStartUIView.h"

class FeastEvent;
class LevelCollection;
struct WorldGuideData;

class FeastStartController : public CollectionWindow<FeastStartUIView> {
public:
    // Returns null if there is no next level, or the feast is over. `declined` is called when the window has closed, unless another scene
    // loads: also when the lost level has begun again in its kitchen. `levelToRetry`: null for a first try.
    static FeastStartController* Open(FeastEvent& feast, bool isAuto, const std::function<void()>& declined = {},
                                      const std::shared_ptr<LevelCollection>& levelToRetry = {});

private:
    bool StaysOpen() const override { return event->IsActivityOpened(); }
    void PrivateAwake() override;
    void OnReloadWindow() override;
    void OnCloseWindow(bool destroy) override;
    void Show(FeastEvent& feast);
    void OnBtnPlay();
    Routine Explain(WorldGuideData guide);

    int level = 0;                                   // its activityLevelId
    std::weak_ptr<LevelCollection> levelToRetry;
    std::unique_ptr<LevelStartModel> model;
    std::unique_ptr<BoostChoice> boosts;
};
