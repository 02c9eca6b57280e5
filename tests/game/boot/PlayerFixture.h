// Plays the whole game from its start, with a server that also has the second restaurant. It taps what a player can see; in the kitchen
// the automatic player cooks.
#pragma once

#include "engine/data/Preferences.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/checkchain/CheckChainModel.h"
#include "game/boot/GameMain.h"
#include "game/boot/SceneFsm.h"
#include "game/config/MapTables.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/tutorial/GameGuideManager.h"
#include "game/level/customers/RobotController.h"
#include "game/level/kitchen/GoldFinger.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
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
    // Records what appears over the lobby.
    struct LobbyWatcher : Component {
        void Step() override {
            UIWindow* window = UIManager::Instance().Front(CheckChainModel::LobbyWindows());
            bool before = std::exchange(blocked, window || GuideHole());
            std::string what = window ? window->Owner().Name() : "a guide";
            static const std::set<std::string> own = {"CommonGetRewardNew", "GuildJoinCreate", "GuildMainUI",
                                                      "GameTargetShowUI"};   // rewards, or windows that a guide opens
            if (blocked && !before && !own.contains(what)) seen.push_back(what);
            free = blocked ? 0 : free + Clock::Instance().Delta();
        }
        std::vector<std::string> seen;
        bool blocked = false;
        float free = 0;                              // seconds without anything over the lobby
    };

    PlayerFixture() {
        ServeContent();
        // The game's time runs faster than the server's, so requests may time out. Downloads are tried again the next day.
        AllowLog(testing::HasSubstr("HttpTimeoutError"));
        AllowLog(testing::HasSubstr("can not download"));
        previousListener = Log::SetListener([this](LogLevel level, std::string_view line) {
            lastLines.emplace_back(line);
            if (lastLines.size() > 20) lastLines.pop_front();
            previousListener(level, line);
        });
    }
    ~PlayerFixture() override { Log::SetListener(previousListener); }

    static StorageCook& Save() { return PlayerSave(); }

    // -- Before the game starts
    static constexpr int64_t noon = 1'600'000'000'000, day = 24LL * 60 * 60 * 1000;
    void SetClocks(int64_t utc) {                    // the server's, too
        server.SetTime(static_cast<uint64_t>(utc));
        Clock::Instance().SetUtc(utc);
    }
    // A player who has agreed to the privacy policy, has a character and has seen the film.
    static void SkipIntroduction(int maxLevel = 0) {
        Preferences::Instance().SetInt("GDPR", 1);
        Save().RoleData.CreatedTime = 1;
        Save().PlayCG = true;
        if (maxLevel) Save().MaxLevel = maxLevel;
    }

    static constexpr const char *revival = "ReviveUI/__Panel/ButtonGroup/DiamondPurchaseButton", *start = "MainUI/RightBottomUI/StartButton";
    bool CanAfford(const std::string& button) {
        return std::stoi(At(button + "/Text").Get<Label>()->Text()) <= DiamondModel::Instance().DiamondNumber();
    }

    // Null if it isn't there or can't be tapped. Faster than searching the whole restaurant.
    static Node* InWindow(const std::string& path) {
        Node* part = UIRoot::Instance().mRoot().Find(path);
        return part && CanTap(*part) ? part : nullptr;
    }
    static bool CanTapInWindow(const std::string& path) { return InWindow(path) != nullptr; }
    // Taps what leads on to the next level, or only to the lobby if `plays` is false. Returns false if there is nothing to tap.
    bool GoOn(bool plays = true) {
        if (std::optional<Vec2> hole = GuideHole()) {    // nothing else takes taps now
            TapAt(*hole);
            return RecordTap("a guide's hole");
        }
        if (CanTap("UIRoot/CloseCatcher/Area")) {        // any tap closes a bubble
            Tap("UIRoot/CloseCatcher/Area");
            return RecordTap("a bubble");
        }
        static constexpr const char* ways[] = {
            "Notice/__Panel/OkButton",
            "Mail/__Panel/Button",
            "PrivacyPolicy/__Panel/AgreeButton",
            "ChooseProgress/__Panel/Saves/Local/KeepButton",
            "CreateRoleUI/Root/__SelectSex/NextButton",
            "Login/PlayButton",
            "UICGVideo/SkipButton",
            "PlotDialogue/PlotDialogue/BlackNextButton",
            "Pause/__Panel/ContinueButton",
            "LevelFailedMaskUI/Hole",
            revival,
            "ReviveUI/__Panel/CloseButton",
            "LevelFailedUINew/__Panel/ButtonGroup/RetryButton",
            "WinStreakNewUI/__Panel/MainGroup/ButtonGroup/GiveUpButton",
            "WinStreakNewUI/__Panel/MainGroup/ButtonGroup/BackButton",
            "WinStreakNewUI/__Panel/MainGroup/ButtonGroup/CheersButton",
            "WinStreakDisabledWarning/__Panel/BottomGroup/ExitButton",
            "WinStreakEnabledWarning/__Panel/BottomGroup/ExitButton",
            "CollectionWarning/__Panel/ExitButton",
            "CollectChallengeWarning/__Panel/BottomGroup/ExitButton",
            "CollectChallengeLead/Lead/Board/OpenButton",
            "NoDieChallengeQuit/__Panel/BottomGroup/ExitButton",
            "NoDieChallengeLevelCompletedUI/__Panel/PlayButton",
            "EndlessLevelCompletedUI/__Panel/ExitButton",
            "PiggyBankReward/PiggyBankReward/RewardButton",
            "StoreSaleNotice/__Panel/CheckButton",
            "LevelVictoryUI/__Panel/BottomUI/ContinueButton",
            "CommonGetRewardNew/Button",
            "RovaSprintOpenBoxUI/Button",
            "Notice3/__Panel/OkButton",
            "EnterGameUI/__Panel/Body/ButtonGroup/StartButton",
            "BuffSelectUI/__Panel/MainGroup/Buff1",
            start,
            "MainUI/LeftBottomUI/ResidentGroup/ReturnButton",
        };
        for (const char* way : ways) {
            Node* button = InWindow(way);
            if (!button || (way == revival && !CanAfford(way)) || (way == start && !plays)) continue;
            Tap(*button);
            return RecordTap(way);
        }
        for (Node* root : Scene::Instance().Roots())
            for (Button* button : root->GetAllBelow<Button>(false)) {
                if (button->Owner().Name() != "CloseButton" || !CanTap(button->Owner())) continue;
                std::string path = button->Owner().Path();
                Tap(button->Owner());
                return RecordTap(path);
            }
        UIWindow* front = UIManager::Instance().Front();
        if (Node* take = front ? front->Owner().Find("Button") : nullptr; take && CanTap(*take)) {   // of an opened box
            Tap(*take);
            return RecordTap(front->Owner().Name());
        }
        // Some windows close with a tap anywhere, or beside them.
        if (!front || (!front->Owner().Get<Button>() && !front->Owner().GetBelow<TipBubble>())) return false;
        TapAt({3, 3});
        return RecordTap("a corner");
    }
    // If GoOn leads in a circle, or nowhere: taps the front window's least tried button.
    bool TrySomethingElse() {
        UIWindow* front = UIManager::Instance().Front();
        Button* chosen = nullptr;
        for (Button* button : front ? front->Owner().GetAllBelow<Button>(false) : std::vector<Button*>{})
            if (CanTap(button->Owner()) && (!chosen || tried[button->Owner().Path()] < tried[chosen->Owner().Path()])) chosen = button;
        if (!chosen) return false;
        std::string path = chosen->Owner().Path();
        ++tried[path];
        Tap(chosen->Owner());
        return RecordTap(path + ", tried");
    }
    bool RecordTap(const std::string& tap) {
        lastTaps.push_back(tap);
        if (lastTaps.size() > 12) lastTaps.pop_front();
        return true;
    }
    // Runs as fast as it can; but in real time if there has been nothing to tap for long: the game waits for files or the server.
    void GoOnUntil(const std::function<bool()>& reached, bool plays = true) {
        using Real = std::chrono::steady_clock;
        auto last = Real::now();
        const std::chrono::nanoseconds begun = CpuTime();
        for (int frame = 0, idle = 0, look = 0; !reached(); ++frame, idle += Http::Instance().Idle()) {
            const std::chrono::nanoseconds spent = CpuTime() - begun;
            if (spent > std::chrono::minutes(2)) {
                Picture("stuck.png");
                ADD_FAILURE() << "the player can't go on; open:" << VisibleCanvases() << "; taps: " << testing::PrintToString(lastTaps)
                              << "; log: " << testing::PrintToString(lastLines);
                return;
            }
            float passed = std::chrono::duration<float>(Real::now() - std::exchange(last, Real::now())).count();
            bool lost = frame % 6 == 0 && spent > std::chrono::minutes(1) && ++look % 3 == 0;
            if (frame % 6 == 0 && ((lost && TrySomethingElse()) || GoOn(plays))) frame = idle = 0;
            FastFrame(idle < 360 ? pace : std::min(passed, pace));
            std::this_thread::yield();
        }
    }
    void GoToLobby() {                               // until nothing more opens by itself
        const CheckChainModel& chain = CheckChainModel::Instance();
        auto free = [&] { return CanTap(start) && chain.IsLobbyFree() && !chain.checking() && !chain.canContinue(); };
        do {
            GoOnUntil(free, false);
            Play(1.2f);                              // after the map, windows open a second later
        } while (!free() && !HasFailure());
    }
    static Node* InLobby(const std::string& name) {  // null if it isn't there, or the lobby isn't open
        UIWindow* lobby = UIManager::Instance().GetUIWindow("Common/MainUI");
        return lobby ? lobby->Owner().FindBelow(name) : nullptr;
    }
    // Runs until nothing more opens by itself in the lobby. While a window or a guide is in the way, calls `answer` again and again.
    // Returns what was in the way.
    std::vector<std::string> AnswerLobby(const std::function<void()>& answer) {
        Ref<LobbyWatcher> watcher = UIRoot::Instance().Owner().Add<LobbyWatcher>();
        const Clock& clock = Clock::Instance();
        const double begun = clock.RealTime(), reaction = 0.33;
        for (double next = begun; watcher && watcher->free < 2.5f && !Level(); FastFrame(pace)) {
            if (clock.RealTime() > begun + 3600 * pace) {
                Picture("blocked.png");
                ADD_FAILURE() << "the lobby is never free; open:" << VisibleCanvases();
                break;
            }
            if (watcher->blocked && clock.RealTime() < next) continue;
            if (watcher->blocked) answer();
            next = clock.RealTime() + reaction;
        }
        std::vector<std::string> seen = watcher ? watcher->seen : std::vector<std::string>{"the end"};
        if (watcher) watcher->Destroy();
        return seen;
    }
    // The running level; null if there is none.
    static LevelCollection* Level() {
        auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
        LevelCollection* level = hud ? hud->LevelCollection : nullptr;
        return level && level->SceneFsmGame->IsStart && !level->SceneFsmGame->IsPause ? level : nullptr;
    }
    // Where playing would only take time.
    static void WinAtOnce() {
        if (!Level()) return;
        Level()->LevelResult->DebugForceSuccess();
        GameEventDispatcher::Dispatch(GameEndEvent{});
    }
    // As if the last guest had gone. `closely`: a second chance is offered.
    static void Lose(bool closely) {
        LevelResult& result = *Level()->LevelResult;
        result.TriggeredEndType = GlobalLimitType::PeopleNum;
        result.CurrentScore = closely ? result.NeedScore - 1 : 0;
        GameEventDispatcher::Dispatch(GameEndEvent{});
    }
    // Cooks until the level ends or so many seconds have passed; if `works` is false, only waits.
    static void Cook(bool works = true, float seconds = 10'000, float frame = 1 / 30.0f) {
        auto plays = [] {
            GameGuideManager::Instance().SkipGuide();    // no guides
            return Level() != nullptr;
        };
        if (!plays()) return;
        RobotController player(*Level());
        player.Running = works;
        for (; plays() && seconds > 0; seconds -= frame) {
            player.Tick(frame);
            Engine::Current().Frame(frame);
        }
    }

    static GoldFinger* MoneyFinger() { return Scene::Instance().Find("UIRoot")->GetBelow<GoldFinger>(false); }
    // Does what the kitchen's animated finger shows: wipes the money off the tables.
    void Imitate(Ref<GoldFinger> finger) {
        Vec2 at;
        for (auto action = Input::Action::Down; finger && finger->Running(); action = Input::Action::Move, Frames())
            Input::Instance().Add({action, 0, at = Screen::Instance().FromNode(finger->Owner(), {}), {}});
        Input::Instance().Add({Input::Action::Up, 0, at, {}});
        Frames();
    }
    // Also true while a guide pauses the level.
    static bool IsLevelRunning() {
        auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
        return hud && hud->LevelCollection->SceneFsmGame->IsStart && !hud->LevelCollection->SceneFsmGame->HasEnded();
    }
    // Taps where a guide points, as fast as a person would, and cooks in between.
    void PlayAsShown(const std::string& pictures) {
        constexpr float reaction = 0.9f;
        std::optional<RobotController> cook;
        std::optional<Vec2> seen;
        float since = 0;
        int taps = 0;
        for (float seconds = 0; IsLevelRunning() && seconds < 600; seconds += pace) {
            Frames(1, pace);
            if (GoldFinger* finger = MoneyFinger()) Imitate(finger);
            if (Level() && !GameGuideManager::Instance().IsRunning()) {
                if (!cook) cook.emplace(*Level()).Running = true;
                cook->Tick(pace);
            }
            std::optional<Vec2> now = GuideHole();
            if (!now || !seen || (*now - *seen).Length() > 20) since = 0;
            seen = now;
            since += pace;
            if (!seen || since < reaction) continue;
            Picture(fmt::format("{}-{:02}.png", pictures, taps++));
            TapAt(*seen, 6);
            since = 0;
        }
    }

    float pace = 1 / 60.0f;                          // seconds per frame; more where much time must pass

private:
    std::map<std::string, int> tried;                // number of taps, by path
    std::deque<std::string> lastTaps, lastLines;     // of the log, of any level: why the game doesn't go on
    Log::Listener previousListener;
};
