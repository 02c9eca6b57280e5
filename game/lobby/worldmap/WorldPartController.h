// A restaurant's part of the world map.
#pragma once

#include "engine/core/Component.h"
#include "views/WorldPartView.h"

class LevelController;
class ReputationInworldController;
class RestaurantModel;
struct EnterWorldParm;
struct WorldPartModel;

class WorldPartController : public Component {
public:
    // False if its template lacks a node, or the world lacks this restaurant. Then it stays as the template draws it.
    bool Init(const WorldPartModel& part, const EnterWorldParm& parm);
    void Refresh();
    void PlayUnlock();                                      // shows the restaurant opening
    void OnBtnEnter();                                      // as if the player had tapped it
    void OnBtnNextWorld();
    void OnBtnPreWorld();
    Node* NextButton() const { return Owner().Find("NextButton"); }   // the way to the next world; null where there is none
    static void OnBtnComingSoon(Component& owner);          // for restaurants that are still being built

    int MapId = 0;
    std::shared_ptr<RestaurantModel> TheRestaurantModel;
    Ref<ReputationInworldController> Reputation;
    std::vector<Ref<LevelController>> Levels;               // the levels' dots, if the template has places for them

private:
    enum class Look { Locked, Open, Next, Ready };          // Ready: all its keys are there
    void Show(Look look);
    Routine UnlockInSight();
    void ShowLevels(const WorldPartModel& part);
    void RefreshNexButton();
    void Travel(const char* button, int worldId, bool toEnd);

    WorldPartView view;
    int nextWorldId = 0, preWorldId = 0;
    std::optional<Look> shown;
};
