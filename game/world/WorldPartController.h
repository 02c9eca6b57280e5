// A restaurant's part of the world map.
#pragma once

#include "engine/core/Component.h"
#include "views/WorldPartView.h"

class LevelController;
class ReputationInworldController;
class RestaurantModel;
class UIRenderVisible;
struct EnterWorldParm;
struct WorldPartModel;

class WorldPartController : public Component {
public:
    // False when its template lacks a node, or the world this restaurant: it stays as its template draws it.
    bool Init(const WorldPartModel& part, const EnterWorldParm& parm);
    void Refresh();
    void PlayUnlock();                                      // it opens before the player's eyes
    void OnBtnEnter();                                      // as if the player had tapped it
    void OnBtnNextWorld();
    void OnBtnPreWorld();
    Node* NextButton() const { return Owner().Find("NextButton"); }   // the way to the next world; null where there is none
    static void OnBtnComingSoon(Component& owner);          // more is being built

    int MapId = 0;
    std::shared_ptr<RestaurantModel> TheRestaurantModel;
    Ref<ReputationInworldController> Reputation;
    std::vector<Ref<LevelController>> Levels;               // their dots, where its template has places for them

private:
    enum class Look { Locked, Open, Next, Ready };          // Ready: all its keys are there
    void Show(Look look);
    void ShowLevels(const WorldPartModel& part);
    void RefreshNexButton();
    void Travel(const char* way, int worldId, bool toEnd);

    WorldPartView view;
    int NextWoldId = 0, PreWorldId = 0;
    std::optional<Look> shown;
};
