// Which scene the player is in, and the way from one to the next.
//
//     SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1004});
//
// Every way leads through the loading screen. What goes wrong in a scene leaves a dialog that leads back to the title.
#pragma once

#include "engine/core/Manager.h"
#include "game/boot/SceneParms.h"

#include <array>

class FsmState;

enum class SceneType { None, Loading, World, UpgradeShop, Game, Login, Activity };

class SceneFsm : public Manager<SceneFsm> {
public:
    SceneFsm();
    ~SceneFsm() override;

    void InitState();                                   // the game begins
    SceneType GetCurrSceneType() const { return current; }   // None before that

    // Takes place after the second frame from now, as soon as the wipe hides it. Of several wishes the last one counts.
    void ChangeScene(SceneParm target);
    void BackToLogin() { ChangeScene({}); }

    bool IsLeaving() const;                             // another scene is about to come, or still loading: no moment for a window

    // The loading screen has what the target needs. Ignored when the player is wanted elsewhere by now.
    void EnterTarget(SceneParm target);
    static SceneType TypeOf(const SceneParm& target);

    bool ClientInited = false;                          // tables and models stand; else the next loading makes them

private:
    struct Change {
        SceneType type;
        SceneParm parm;
    };

    void Created() override;
    void Step() override;

    void ChangeSoon(Change change);
    Routine ChangeLater();
    void OpenWipe();
    void ChangeState(Change change);
    FsmState* State(SceneType type) const { return states[static_cast<size_t>(type)].get(); }

    std::array<std::unique_ptr<FsmState>, 7> states;    // by type; none for None
    SceneType current = SceneType::None, previous = SceneType::None;
    std::optional<Change> next;                         // what is about to happen
};
