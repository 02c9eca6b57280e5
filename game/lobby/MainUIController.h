// The lobby: what lies over the restaurant between levels, and over the world map. What the game has no window for has no button
// here.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "game/ui/windows/UIWindow.h"
#include "views/MainUIView.h"

class LevelCollection;

class MainUIController : public WindowOf<MainUIView> {
public:
    static MainUIController* Open();                        // null when it cannot be made
    void Init(std::shared_ptr<LevelCollection> level);      // the level that is offered next; on the world map there is none

    // As if the player had tapped it.
    void OnClickStart();
    void OnClickUpgrade();
    void OnClickWorldBtn();
    void OnClickDiningBtn();
    void OnClickMap99();
    void OnClickShopBtn();
    void OnClickHead();
    void OnClickDressBtn();
    void OnClickAchievementBtn();

    void StartGameSoftGuide();                              // a hand taps on the start button
    void StartGameGuide(bool full);                         // he has to begin; `full`: the guide goes on in the start window
    void RefreshReputation(int mapId, bool animated);
    void RefreshWorldButton();
    void RefreshStarterPackBtn();
    void RefreshRewardVideoBtn();
    bool FreshFree();                                       // whether the wheel turns for free today
    void UpdateHead(SpriteRef head);

    // What guides point at and rewards fly to; it may be hidden.
    Ref<Node> StartObj, UpgradeObj, WorldObj, RovaObj, ShopObj, DressObj, AchievementObj, UnionObj, LetterObj;
    Ref<Node> CakeIcon, TopEnergyUIObj;

private:
    void PrivateAwake() override;
    void Step() override;
    void Resized() override;                                // smaller parts on squarer screens
    void BindButtons();
    void BindBadges();
    void BindLists();
    void LoadHead();
    void SwitchScene();
    void RefreshMailbox();
    void RefreshContactUsRedPoint();
    void Tick();
    void UpdateTime();
    void StopGameSoftGuide();
    void CheckClose();                                      // hides under other windows, and comes back
    bool OnMap() const;

    std::weak_ptr<LevelCollection> level;
    bool isMap99 = false, covered = false;
    float mOnclickTime = 0;                                 // seconds in which he did nothing
    int OldReputation = -1, OldReputationNeed = -2;         // as it was shown last
    Tween hiding, hint;
};
