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
    // loads: also when the lost level has begun again in its kitchen.
    static FeastStartController* Open(FeastEvent& feast, bool isAuto, const std::function<void()>& declined = {});
    void Close() override;                           // also gives up the retry that it was opened for
    std::weak_ptr<LevelCollection> levelToRetry;     // the level that is being retried; none for a first try

private:
    bool StaysOpen() const override { return event->IsActivityOpened(); }
    void PrivateAwake() override;
    void OnReloadWindow() override;
    void Show(FeastEvent& feast);
    void OnBtnPlay();
    Routine Explain(WorldGuideData guide);

    int level = 0;                                   // its activityLevelId
    std::unique_ptr<LevelStartModel> model;
    std::unique_ptr<BoostChoice> boosts;
};
