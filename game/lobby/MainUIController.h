// The lobby: what lies over the restaurant between levels, and over the world map. What the game has no window for has no button
// here: the buttons of coming windows stand in the template, and show as soon as WINDOW names theirs.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "game/ui/windows/UIWindow.h"
#include "views/MainUIView.h"

class ActivityButtonListController;
class LevelCollection;

class MainUIController : public WindowOf<MainUIView> {
public:
    static constexpr const char* Path = "Common/MainUI";
    static MainUIController* Open();                        // null when it cannot be made
    void Init(std::shared_ptr<LevelCollection> level);      // the level that is offered next; on the world map there is none

    // As if the player had tapped it.
    void OnClickStart();
    void StartGameWithGuide();                              // the same, and the guide goes on in the start window
    void OnClickUpgrade();
    void OnClickWorldBtn();
    void OnClickDiningBtn();
    void OnClickMap99();
    void OnClickShopBtn();
    void OnClickHead();
    void OnClickDressBtn();
    void OnClickAchievementBtn();

    void StartGameSoftGuide();                              // a hand taps on the start button
    void StartGameGuide(bool goesOn);                       // the player has to begin; whether a guide leads on in the start window
    void SetButtonsActive();                                // each feature's button and badge, anew
    void RefreshReputation(int mapId, bool animated);
    void RefreshWorldButton();
    void RefreshStarterPackBtn();
    void RefreshRewardVideoBtn();
    static void RefreshContactUsRedPoint();                 // whether the support has answered: asked once in each visit
    void FreshFree();                                       // tells that the wheel turns for free today; then the videos call for nobody
    void UpdateHead(SpriteRef head);
    void StepAside(float seconds);                          // so that what happens behind it can be seen

    // What guides point at and rewards fly to; it may be hidden.
    Ref<Node> StartObj, UpgradeObj, WorldObj, DiningObj, RovaObj, ShopObj, DressObj, AchievementObj, UnionObj, LetterObj, TaskObj, DailyBonusObj;
    Ref<Node> RewardVideoObj, FaceBookObj, mHeadIcon;
    Ref<::ActivityButtonListController> ActivityButtonListController;
    bool isMap99 = false;                                   // it lies over the rotating restaurant

private:
    void PrivateAwake() override;
    void Step() override;
    void Resized() override;                                // smaller parts on squarer screens
    void BindButtons();
    void BindBadges();
    void BindLists();
    void LoadHead();
    void RefreshMailbox();
    void ShowMap99Time();
    void ShowDelivery();
    void ShowWaiting();                                     // what waits for the player: the next level, or a new restaurant
    void UpdateTime();
    void StopGameSoftGuide();
    void CheckClose();                                      // hides under other windows, and comes back
    bool OnMap() const;
    bool InKitchen() const;                                 // of an ordinary restaurant

    std::weak_ptr<LevelCollection> level;
    int today = 0;
    bool covered = false, aside = false;
    float mOnclickTime = 0;                                 // seconds in which the player did nothing
    int OldReputation = -1, OldReputationNeed = -2;         // as it was shown last
    Tween hiding, hint, counting;
};
