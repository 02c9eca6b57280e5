// The game from its start, for a player who has agreed to the privacy policy, has a character and has seen the film.
#pragma once

#include "engine/data/Preferences.h"
#include "game/boot/GameMain.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "tests/Fixture.h"
#include "tests/HttpPeer.h"

class BootFixture : public Fixture {
protected:
    static StorageCook& Save() { return PlayerSave(); }
    static SceneType Scene() { return SceneFsm::Instance().GetCurrSceneType(); }

    void Start(bool known = true) {
        if (known) {
            Preferences::Instance().SetInt("GDPR", 1);
            Save().RoleData.CreatedTime = 1;
            Save().PlayCG = true;
        }
        GameMain::Start();
    }
    void StartToTitle() {
        Start();
        Await(SceneType::Login);
        Frames(2);
    }
    // Waits in real time, because loading reads and copies files in the background.
    static void Await(const std::function<bool()>& reached) { HttpPeer<>::Await(reached); }
    static void Await(SceneType scene) {
        Await([scene] { return Scene() == scene; });
    }
};
