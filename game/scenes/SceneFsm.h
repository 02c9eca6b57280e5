// Which scene the player is in, and the way from one to the next.
//
//     SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1004});
//
// Every change of scene goes through the loading screen. If a scene can't be entered, a dialog leads back to the title.
#pragma once

#include "engine/core/Manager.h"
#include "game/scenes/SceneParms.h"

#include <array>

class FsmState;

enum class SceneType { None, Loading, World, UpgradeShop, Game, Login, Activity };

class SceneFsm : public Manager<SceneFsm> {
public:
    using Make = std::unique_ptr<FsmState> (*)();
    struct Entry {                                      // see SCENE, below
        Entry(SceneType type, Make make);
    };

    SceneFsm();
    ~SceneFsm() override;

    void InitState();                                   // starts the first loading
    SceneType GetCurrSceneType() const { return current; }   // None before InitState

    // The scene changes two frames from now, once the wipe has closed. If this is called several times, the last call counts.
    void ChangeScene(SceneParm target);
    void BackToLogin() { ChangeScene({}); }

    bool IsLeaving() const;                             // the scene is about to change, or still loading: don't open windows now
    bool IsCooking() const;                             // a level has begun and no window covers it: a bad moment to open one

    // For the loading screen, once the target is prepared. Ignored if another scene has been requested since.
    void EnterTarget(SceneParm target);
    static SceneType TypeOf(const SceneParm& target);

    bool ClientInited = false;                          // tables and models are ready; if not, the next loading reads them
    Signal<> Changing;                                  // another scene has been requested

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

    static constexpr size_t types = 7;
    static inline std::array<Make, types> registered;
    std::array<std::unique_ptr<FsmState>, types> states;   // by type; null for None
    SceneType current = SceneType::None, previous = SceneType::None;
    std::optional<Change> next;                         // the requested change
};

// Registers a scene, in its source file.
#define SCENE(Type, Class) \
    static const SceneFsm::Entry scene##Class(SceneType::Type, []() -> std::unique_ptr<FsmState> { return std::make_unique<Class>(); });
