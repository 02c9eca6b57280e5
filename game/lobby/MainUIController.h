// The lobby: the interface over the restaurant between levels, and over the world map.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "game/ui/windows/UIWindow.h"
#include "views/MainUIView.h"

class ActivityButtonListController;
class Button;
class LevelCollection;
enum class GuideStepEnum;

class MainUIController : public WindowOf<MainUIView> {
public:
    static constexpr const char* Path = "Common/MainUI";
    static MainUIController* Open();                        // null if it can't be made
    static MainUIController* Instance();                    // null if there is none: during a level, and at the title
    void Init(std::shared_ptr<LevelCollection> level);      // with the level that is offered next; null on the world map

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
    void StartGameGuide(bool goesOn);                       // the player must tap the start button; `goesOn`: and is guided on from there
    void SetButtonsActive();                                // updates the button and the badge of each feature
    void RefreshReputation(int mapId, bool animated);
    void RefreshWorldButton();
    void RefreshStarterPackBtn();
    void RefreshRewardVideoBtn();
    static void RefreshContactUsRedPoint();                 // asks whether support has answered, and marks the way to its reply
    void FreshFree();                                       // marks the wheel if it turns for free today; the videos offer nothing then
    void UpdateHead(SpriteRef head);
    void HideFor(float seconds);                            // hides the lobby, so that what happens behind it can be seen
    bool isMap99() const;                                   // the lobby of map 99

    // What guides point at and rewards fly to; it may be hidden.
    Ref<Node> StartObj, UpgradeObj, WorldObj, DiningObj, RovaObj, ShopObj, DressObj, AchievementObj, UnionObj, LetterObj, TaskObj, DailyBonusObj;
    Ref<Node> RewardVideoObj, FaceBookObj, mHeadIcon;
    Ref<::ActivityButtonListController> ActivityButtonListController;

private:
    void PrivateAwake() override;
    void Step() override;
    void WaitForView();
    void UpdateTaps();
    void Resized() override;                                // smaller parts on squarer screens
    void BindButtons();
    void BindLists();
    void LoadHead();
    void RefreshMailbox();
    void ShowMap99Time();
    bool IsMap99Done() const;                               // it is won, or its time is over
    void ShowDelivery();
    void HighlightNextStep();                               // highlights what waits for the player: the next level, or a new restaurant
    void UpdateTime();
    void CheckDay();
    void HelpToStart();
    void StopGameSoftGuide();
    void GoOnAfterGuide(GuideStepEnum step);
    void PopIn() override;
    void CheckClose();                                      // hides under other windows, and comes back
    bool OnMap() const;
    bool InKitchen() const;                                 // of an ordinary restaurant

    std::weak_ptr<LevelCollection> level;
    int today = 0;
    bool covered = false, hiddenOnRequest = false;
    Ref<Button> tapped;                                     // before the lobby took taps: it counts a little later
    float onClickTime = 0;                                  // seconds since the last touch, or since the hand last appeared
    int64_t hintFrame = -1;                                 // in which the hand last appeared
    int oldReputation = -1, oldReputationNeed = -2;         // as last shown
    Tween hiding, hint, counting;
};
