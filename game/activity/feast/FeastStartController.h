// Before a level of a feast, also before a further try: its goal, the boosts for it, and what winning brings nearer.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "game/level/windows/BoostChoice.h"
#include "views/FeastStartUIView.h"

class FeastEvent;
class LevelCollection;
struct WorldGuideData;

class FeastStartController : public CollectionWindow<FeastStartUIView> {
public:
    // Null when there is no next level. `left` comes when it closes and no level begins; later, if the player goes on from it elsewhere.
    static FeastStartController* Open(FeastEvent& feast, bool isAuto, const std::function<void()>& left = {});
    void Close() override;                           // a further try that was offered is given up
    std::weak_ptr<LevelCollection> lost;             // it is for another try at this one

private:
    bool Lasts() const override { return event->IsActivityOpened(); }
    void PrivateAwake() override;
    void OnReloadWindow() override;
    void Show(FeastEvent& feast);
    void OnBtnPlay();
    Routine Explain(WorldGuideData guide);

    int level = 0;                                   // by the feast's own number
    std::unique_ptr<LevelStartModel> model;
    std::unique_ptr<BoostChoice> boosts;
};
