// Plays the whole game from its start, with a server that also has the second restaurant. It taps what a player can see; in the kitchen
// the automatic player cooks.
#pragma once

#include "engine/data/Preferences.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/boot/GameMain.h"
#include "game/config/MapTables.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/level/customers/RobotController.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/kitchen/GoldFinger.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "tests/VisibleCanvases.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/net/ServerFixture.h"

#include <set>

class PlayerFixture : public ServerFixture {
protected:
    PlayerFixture();
    ~PlayerFixture() override { Log::SetListener(previousListener); }

    static StorageCook& Save() { return PlayerSave(); }

    // -- Before the game starts
    static constexpr int64_t noon = 1'600'000'000'000, day = 24LL * 60 * 60 * 1000;
    void SetClocks(int64_t utc);                     // the server's, too
    // A player who has agreed to the privacy policy, has a character and has seen the film. `maxLevel` unlocks what depends on it; the next
    // level is still the first.
    static void SkipIntroduction(int maxLevel = 0);

    static constexpr const char* start = "MainUI/RightBottomUI/StartButton";

    // A part of a window; null if it isn't there or can't be tapped. Faster than CanTap, which searches the restaurant, too.
    static Node* InWindow(const std::string& path);
    static bool CanTapInWindow(const std::string& path) { return InWindow(path) != nullptr; }
    // Taps what leads on to the next level, or only to the lobby if `plays` is false. In most windows that is the cross, or else the green
    // button, so it buys nothing. Returns false if there is nothing to tap.
    bool GoOn(bool plays = true);
    // Runs as fast as it can; but in real time if there has been nothing to tap for long: the game waits for files or the server.
    void GoOnUntil(const std::function<bool()>& reached, bool plays = true);
    void GoToLobby();                                // until nothing more opens by itself
    static Node* InLobby(const std::string& name);   // null if it isn't there, or the lobby isn't open
    // Runs until nothing more opens by itself in the lobby. While a window or a guide is in the way, calls `answer` again and again.
    // Returns what was in the way.
    std::vector<std::string> AnswerLobby(const std::function<void()>& answer);
    // The running level; null if there is none, or it is paused.
    static LevelCollection* Level();
    // Where playing would only take time.
    static void WinAtOnce();
    // As if the last guest had gone. `closely`: a second chance is offered.
    static void Lose(bool closely);
    // Cooks until the level ends or pauses, or so many seconds have passed; if `works` is false, only waits.
    static void Cook(bool works = true, float seconds = 10'000, float frame = 1 / 30.0f);

    static GoldFinger* MoneyFinger() { return Scene::Instance().Find("UIRoot")->GetBelow<GoldFinger>(false); }
    // Does what the kitchen's animated finger shows: wipes the money off the tables.
    void Imitate(Ref<GoldFinger> finger);
    // Also true while a guide pauses the level.
    static bool IsLevelRunning();
    // Taps where a guide points, as fast as a person would, and cooks in between.
    void PlayAsShown(const std::string& pictures);

    float pace = 1 / 60.0f;                          // seconds per frame; more where much time must pass

private:
    // If GoOn leads in a circle, or nowhere: taps the front window's least tried button.
    bool TrySomethingElse();
    bool RecordTap(const std::string& tap);          // for the failure message; returns true

    std::map<std::string, int> tried;                // number of taps, by path
    std::deque<std::string> lastTaps, lastLines;     // of the log, of any level: why the game doesn't go on
    Log::Listener previousListener;
};
