/*
 * Plays the game through its windows: it looks for something that can be tapped, taps it and runs
 * frames until a condition holds. GoOnUntil repeats GoOn and, after a long time without success,
 * also tries other buttons. AnswerLobby leaves the choice to its caller, while a component on the
 * UI root watches whether the lobby is free. The last taps and log lines are kept for the failure
 * message.
 */
#include "tests/game/boot/PlayerFixture.h"

#include "engine/draw/Image.h"

#include <chrono>
#include <thread>

namespace {

// Records what appears over the lobby.
struct LobbyWatcher : Component {
    void Step() override {
        UIWindow* window = UIManager::Instance().Front(CheckChainModel::LobbyWindows());
        // The exchange yields the state of the step before, so a name is recorded only when the
        // lobby changes from free to blocked. A window that directly follows another one is not
        // recorded.
        bool before = std::exchange(blocked, window || GuideHole());
        std::string what = window ? window->Owner().Name() : "a guide";
        static const std::set<std::string> own = {"CommonGetRewardNew", "GuildJoinCreate", "GuildMainUI",
                                                  "GameTargetShowUI"};   // rewards, or windows that a guide opens
        if (blocked && !before && !own.contains(what)) seen.push_back(what);
        // Anything in the way sets this back to zero, so AnswerLobby waits for an unbroken stretch
        // of free time.
        free = blocked ? 0 : free + Clock::Instance().Delta();
    }
    std::vector<std::string> seen;
    bool blocked = false;
    float free = 0;                                  // seconds without anything over the lobby
};

// In the windows that warn before a level is given up. Their cross leads back to the window that has opened them.
bool GivesUp(const Node& button) {
    const Node* text = button.Find("Text");
    const Label* label = text ? text->Get<Label>() : nullptr;
    return label && label->Term() == "UI_exit_give_up";
}
bool IsCross(const Node& button) { return button.Name() == "CloseButton"; }
bool IsGreen(const Node& button) {
    const Image* picture = button.Get<Image>();
    return picture && picture->SpriteName() == "UICommon:button_green";
}

}  // namespace

PlayerFixture::PlayerFixture() {
    ServeContent();
    // The game's time runs faster than the server's, so requests may time out. Downloads are tried again the next day.
    AllowLog(testing::HasSubstr("HttpTimeoutError"));
    AllowLog(testing::HasSubstr("can not download"));
    // Each line is passed on to the listener that was there before, which still has to see it. The
    // destructor puts that listener back, because this one captures the fixture.
    previousListener = Log::SetListener([this](LogLevel level, std::string_view line) {
        lastLines.emplace_back(line);
        if (lastLines.size() > 20) lastLines.pop_front();
        previousListener(level, line);
    });
}

void PlayerFixture::SetClocks(int64_t utc) {
    server.SetTime(static_cast<uint64_t>(utc));
    Clock::Instance().SetUtc(utc);
}

void PlayerFixture::SkipIntroduction(int maxLevel) {
    Preferences::Instance().SetInt("GDPR", 1);
    Save().RoleData.CreatedTime = 1;
    Save().PlayCG = true;
    if (maxLevel) Save().MaxLevel = maxLevel;
}

Node* PlayerFixture::InWindow(const std::string& path) {
    Node* part = UIRoot::Instance().mRoot().Find(path);
    return part && CanTap(*part) ? part : nullptr;
}

bool PlayerFixture::GoOn(bool plays) {
    if (std::optional<Vec2> hole = GuideHole()) {    // nothing else takes taps now
        TapAt(*hole);
        return RecordTap("a guide's hole");
    }
    if (CanTap("UIRoot/CloseCatcher/Area")) {        // any tap closes a bubble
        Tap("UIRoot/CloseCatcher/Area");
        return RecordTap("a bubble");
    }
    // What leads on without being a cross or a green button, or before them.
    static constexpr const char* ways[] = {
        "Login/PlayButton",
        "UICGVideo/SkipButton",
        "PlotDialogue/PlotDialogue/BlackNextButton",            // reads the story instead of skipping it
        "Notice/__Panel/OkButton",                              // agrees to everything
        "BuffSelectUI/__Panel/MainGroup/Buff1",                 // takes the free help
        "LevelFailedUINew/__Panel/ButtonGroup/RetryButton",     // the crosses of these two lead to the lobby
        "EnterGameUI/__Panel/Body/ButtonGroup/StartButton",
        start,
        "MainUI/LeftBottomUI/ResidentGroup/ReturnButton",       // from the map to the restaurant
    };
    for (const char* way : ways) {
        Node* button = InWindow(way);
        // Without plays, the start button is passed over, which makes the lobby the place where
        // GoOn comes to rest.
        if (!button || (way == start && !plays)) continue;
        Tap(*button);
        return RecordTap(way);
    }
    std::vector<Node*> buttons;
    for (Node* root : Scene::Instance().Roots())
        for (Button* button : root->GetAllBelow<Button>(false)) buttons.push_back(&button->Owner());
    // One kind is searched among all buttons before the next is tried. Giving up comes before the
    // cross, or else the taps would go back and forth between two windows. Green comes last, so it
    // is used only where no cross can be tapped.
    for (auto leadsOn : {GivesUp, IsCross, IsGreen}) {
        auto way = std::ranges::find_if(buttons, [&](Node* button) { return leadsOn(*button) && CanTap(*button); });
        if (way == buttons.end()) continue;
        // The path is read first, since the tap may destroy the button.
        std::string path = (*way)->Path();
        Tap(**way);
        return RecordTap(path);
    }
    // Some windows close with a tap anywhere, or beside them.
    UIWindow* front = UIManager::Instance().Front();
    // Returning false tells GoOnUntil that nothing was tapped, so its count of idle frames goes
    // on.
    if (!front || (!front->Owner().Get<Button>() && !front->Owner().GetBelow<TipBubble>())) return false;
    TapAt({3, 3});
    return RecordTap("a corner");
}

bool PlayerFixture::TrySomethingElse() {
    UIWindow* front = UIManager::Instance().Front();
    Button* chosen = nullptr;
    // Chooses the button with the fewest tries; a path not seen before counts as 0. The comparison
    // is strict, so the earlier button wins a tie: of 2, 0 and 0 tries, the second is taken.
    for (Button* button : front ? front->Owner().GetAllBelow<Button>(false) : std::vector<Button*>{})
        if (CanTap(button->Owner()) && (!chosen || tried[button->Owner().Path()] < tried[chosen->Owner().Path()])) chosen = button;
    if (!chosen) return false;
    std::string path = chosen->Owner().Path();
    ++tried[path];
    Tap(chosen->Owner());
    return RecordTap(path + ", tried");
}

bool PlayerFixture::RecordTap(const std::string& tap) {
    lastTaps.push_back(tap);
    if (lastTaps.size() > 12) lastTaps.pop_front();
    return true;
}

void PlayerFixture::GoOnUntil(const std::function<bool()>& reached, bool plays) {
    using Real = std::chrono::steady_clock;
    auto last = Real::now();
    const std::chrono::nanoseconds begun = CpuTime();
    // The condition is checked before each frame, so nothing is tapped if it holds already. Frames
    // count as idle only while no request is under way.
    for (int frame = 0, idle = 0, look = 0; !reached(); ++frame, idle += Http::Instance().Idle()) {
        const std::chrono::nanoseconds spent = CpuTime() - begun;
        if (spent > std::chrono::minutes(2)) {
            Picture("stuck.png");
            ADD_FAILURE() << "the player can't go on; open:" << VisibleCanvases() << "; taps: " << testing::PrintToString(lastTaps)
                          << "; log: " << testing::PrintToString(lastLines);
            return;
        }
        float passed = std::chrono::duration<float>(Real::now() - std::exchange(last, Real::now())).count();
        // After a minute, every third look tries the least used button and the two between stay
        // with GoOn. The order of the conditions matters: look must not count before that minute
        // is over.
        bool lost = frame % 6 == 0 && spent > std::chrono::minutes(1) && ++look % 3 == 0;
        if (frame % 6 == 0 && ((lost && TrySomethingElse()) || GoOn(plays))) frame = idle = 0;
        // After 360 idle frames, which are six seconds of game time at 1/60, a frame lasts only as
        // long as has really passed, and never longer than pace. A tap brings back the fast
        // frames.
        FastFrame(idle < 360 ? pace : std::min(passed, pace));
        std::this_thread::yield();
    }
}

void PlayerFixture::GoToLobby() {
    const CheckChainModel& chain = CheckChainModel::Instance();
    auto free = [&] { return CanTap(start) && chain.IsLobbyFree() && !chain.checking() && !chain.canContinue(); };
    // The lobby has to be free again after the pause, since a window may have opened meanwhile. A
    // failure ends the loop too, or a stuck game would be waited for again and again.
    do {
        GoOnUntil(free, false);
        Play(1.2f);                                  // after the map, windows open a second later
    } while (!free() && !HasFailure());
}

Node* PlayerFixture::InLobby(const std::string& name) {
    UIWindow* lobby = UIManager::Instance().GetUIWindow("Common/MainUI");
    return lobby ? lobby->Owner().FindBelow(name) : nullptr;
}

std::vector<std::string> PlayerFixture::AnswerLobby(const std::function<void()>& answer) {
    Ref<LobbyWatcher> watcher = UIRoot::Instance().Owner().Add<LobbyWatcher>();
    const Clock& clock = Clock::Instance();
    const double begun = clock.RealTime(), reaction = 0.33;
    for (double next = begun; watcher && watcher->free < 2.5f && !Level(); FastFrame(pace)) {
        // The limit grows with the frame length: at 1/60 it is 60 seconds on the game's clock.
        if (clock.RealTime() > begun + 3600 * pace) {
            Picture("blocked.png");
            ADD_FAILURE() << "the lobby is never free; open:" << VisibleCanvases();
            break;
        }
        // While the lobby is blocked, answers come 0.33 seconds apart. Free frames keep moving the
        // next time ahead, so a window that has just opened also gets this delay before its first
        // tap.
        if (watcher->blocked && clock.RealTime() < next) continue;
        if (watcher->blocked) answer();
        next = clock.RealTime() + reaction;
    }
    // The watcher can vanish together with the UI root, which ends the loop; the result then says
    // so instead of listing windows.
    std::vector<std::string> seen = watcher ? watcher->seen : std::vector<std::string>{"the end"};
    if (watcher) watcher->Destroy();
    return seen;
}

LevelCollection* PlayerFixture::Level() {
    auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
    LevelCollection* level = hud ? hud->LevelCollection : nullptr;
    return level && level->SceneFsmGame->IsStart() && !level->SceneFsmGame->IsPause() ? level : nullptr;
}

void PlayerFixture::WinAtOnce() {
    if (!Level()) return;
    Level()->LevelResult->DebugForceSuccess();
    GameEventDispatcher::Dispatch(GameEndEvent{});
}

void PlayerFixture::Lose(bool closely) {
    LevelResult& result = *Level()->LevelResult;
    result.TriggeredEndType = GlobalLimitType::PeopleNum;
    // With 20 points needed, a close loss ends at 19 and any other at 0. The end type has to be
    // set before the event is dispatched.
    result.CurrentScore = closely ? result.NeedScore - 1 : 0;
    GameEventDispatcher::Dispatch(GameEndEvent{});
}

void PlayerFixture::Cook(bool works, float seconds, float frame) {
    auto plays = [] {
        // Repeated before each frame, because a guide may start at any time and pause the level,
        // and Level() would then give null and end the cooking.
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

void PlayerFixture::Imitate(Ref<GoldFinger> finger) {
    Vec2 at;
    // Presses once, then follows the finger with one move per frame. The finger may disappear
    // during a frame, so the reference is checked each time.
    for (auto action = Input::Action::Down; finger && finger->Running(); action = Input::Action::Move, Frames())
        Input::Instance().Add({action, 0, at = Screen::Instance().FromNode(finger->Owner(), {}), {}});
    // Releases at the last known position, as the finger may be gone by now.
    Input::Instance().Add({Input::Action::Up, 0, at, {}});
    Frames();
}

bool PlayerFixture::IsLevelRunning() {
    auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
    return hud && hud->LevelCollection->SceneFsmGame->IsStart() && !hud->LevelCollection->SceneFsmGame->IsGameEnd();
}

void PlayerFixture::PlayAsShown(const std::string& pictures) {
    constexpr float reaction = 0.9f;
    std::optional<RobotController> cook;
    std::optional<Vec2> seen;
    float since = 0;
    int taps = 0;
    for (float seconds = 0; IsLevelRunning() && seconds < 600; seconds += pace) {
        Frames(1, pace);
        if (GoldFinger* finger = MoneyFinger()) Imitate(finger);
        if (Level() && !GameGuideManager::Instance().IsRunning()) {
            // Created at the first moment when the level runs without a guide, then kept, so the
            // cook's state lasts through later guides.
            if (!cook) cook.emplace(*Level()).Running = true;
            cook->Tick(pace);
        }
        std::optional<Vec2> now = GuideHole();
        // The wait starts again when a hole appears or jumps by more than 20; smaller movements
        // count as the same hole.
        if (!now || !seen || (*now - *seen).Length() > 20) since = 0;
        seen = now;
        since += pace;
        if (!seen || since < reaction) continue;
        Picture(fmt::format("{}-{:02}.png", pictures, taps++));
        TapAt(*seen, 6);
        // A guide that stays in place is therefore tapped again only after another 0.9 seconds.
        since = 0;
    }
}
