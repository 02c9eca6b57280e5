// Which scene the player is in, and the way from one to the next.
//
//     SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1004});
//
// Every change of scene goes through the loading screen. If a scene can't be entered, a dialog leads back to the title.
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

    void InitState();                                   // starts the first loading
    SceneType GetCurrSceneType() const { return current; }   // None before InitState

    // The scene changes two frames from now, once the wipe has closed. If this is called several times, the last call counts.
    void ChangeScene(SceneParm target);
    void BackToLogin() { ChangeScene({}); }

    bool IsLeaving() const;                             // the scene is about to change, or still loading: don't open windows now

    // For the loading screen, once the target is prepared. Ignored if another scene has been requested since.
    void EnterTarget(SceneParm target);
    static SceneType TypeOf(const SceneParm& target);

    bool ClientInited = false;                          // tables and models are ready; if not, the next loading reads them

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

    std::array<std::unique_ptr<FsmState>, 7> states;    // by type; null for None
    SceneType current = SceneType::None, previous = SceneType::None;
    std::optional<Change> next;                         // the requested change
};
