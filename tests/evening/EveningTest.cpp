// Three evenings of play with the released program: its own main, its window, the real clock, and a game server. It is linked from
// the same object files as the release; only the player's touches are added. .ci/run runs it.
#include "game/activity/feast/Easter2020ActivityModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageManager.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/boot/PlayerFixture.h"

#include <SDL.h>

#define main Orlenta
#include "game/Main.cpp"
#undef main

static std::function<void()> playEvening;

// The program calls this before each frame, to ask what the player has done. The first call plays a whole evening.
extern "C" int SDL_PollEvent(SDL_Event* event) {
    if (playEvening) std::exchange(playEvening, {})();
    SDL_PumpEvents();
    return SDL_PeepEvents(event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0;
}

namespace {

struct EveningTest : PlayerFixture {
    // Time is sped up only in the kitchen: elsewhere the player waits for files and the server, which need real time.
    struct RealTime : Component {
        void LateStep() override {
            double now = Clock::Steady();
            due = IsLevelRunning() ? now : std::max(due + Clock::Instance().RealDelta(), now);
            std::this_thread::sleep_for(std::chrono::duration<double>(due - now));
        }
        double due = 0;
    };

    EveningTest() { pace = 1 / 12.0f; }

    // Runs the program from its start to its end, and `evening` in it.
    void PlayEvening(const std::function<void()>& evening) {
        engine.reset();
        playEvening = [&] {
            Node& node = Scene::Instance().Make("RealTime");
            node.KeepAcrossScenes();
            node.Add<RealTime>();
            evening();
            Engine::Current().Quit();
        };
        std::string name = "orlenta";
        char* words[] = {name.data(), nullptr};
        EXPECT_EQ(Orlenta(1, words), 0);
        Fixture::Restart(std::getenv("ORLENTA_DATA"));
        StorageManager::Instance().Init();
    }
    void WaitFor(const std::string& what, const std::function<bool()>& there) {
        Until(there, 60);
        if (!HasFailure()) return;
        Picture("evening-stuck.png");
        throw std::runtime_error(fmt::format("The player waits for {}; open are{}", what, VisibleCanvases()));
    }
    void Press(const std::string& button) {
        WaitFor(button, [&] { return CanTap(button); });
        Play(1.1f);                                  // a window's buttons may ignore taps in its first second
        Picture(fmt::format("evening-{:02}.png", taps++));
        Tap(button);
    }
    static Node& Guilds() { return *UIRoot::Instance().mRoot().Find("GuildJoinCreate/__Body/Panel/JoinGroup/GuildList/Content"); }

    int taps = 0;                                    // the number of the next picture
};

TEST_F(EveningTest, ANewPlayerWinsTheFirstLevel) {
    PlayEvening([this] {
        GoOnUntil([] { return Level(); });
        PlayAsShown("evening-first");
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), 1002);
        ClientMgr::Instance().DebugUnlockLevel(1022);    // as after some weeks
    });
    EXPECT_EQ(Save().MaxLevel, 1022);
}

TEST_F(EveningTest, AnEasterLevelIsWonAndAGuildJoined) {
    PlayEvening([this] {
        WorldGuideManager::Instance().StopAllGuide();    // the player knows the game
        // On a slow machine a guild invites them before they get to the list, and GoToLobby would accept.
        CheckSteps::Replace(CheckPlace::CheckGuildInvite, {});
        GoToLobby();
        Tap(*At("MainUI").FindBelow("CollectionButton"));
        Press("CollectionMainUI/__Body/Foot/PlayButton");
        Press("FeastStartUI/__Panel/Body/PlayButton");
        WaitFor("the kitchen", [] { return Level(); });
        Cook(true, 600, pace);
        Press("FeastWonUI/__Panel/Ways/HomeButton");
        EXPECT_EQ(Easter2020ActivityModel::Instance().GetLevelCompletedCount(), 1);
        Press("CollectionMainUI/CloseButton");
        GoToLobby();
        Press("MainUI/LeftBottomUI/ResidentGroup/UnionButton");
        Press("GuildJoinCreate/ToggleGroup/JoinToggle");
        WaitFor("guilds", [] { return Guilds().FindBelow("AddButton"); });
        Play(1.1f);                                      // the rows pop in
        Tap(*Guilds().FindBelow("AddButton"));
        Press("GuildMainUI/ToggleGroup/ChatToggle");
        Press("GuildMainUI/CloseButton");
    });
    EXPECT_TRUE(Save().Guild.Joined);
    EXPECT_TRUE(Save().ActivityDataNew.ActivityEaster2020.begin()->second->LevelResult.Get("1"));
}

TEST_F(EveningTest, ALevelIsWonInTheHolidayKitchen) {
    PlayEvening([this] {
        WorldGuideManager::Instance().StopAllGuide();
        QuietLobby();                                    // nothing opens by itself
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        ClientMgr::Instance().DebugUnlockLevel(3010);    // as some weeks later
        Save().Map99ConfigId = 1;                        // who has been there can go back
        ClientMgr::Instance().EnterCurGameScene();
        Play(3);
        Press("MainUI/LeftUI/ScrollView/Content/RovaButton");
        WaitFor("the hall", [this] { return ClientMgr::Instance().IsMap99 && CanTap("MainUI/RightBottomUI/StartButton"); });
        GoOnUntil([] { return Level(); });
        Cook(true, 600, pace);
        Press("LevelVictoryUI/__Panel/BottomUI/ContinueButton");
        Press("MainUI/LeftBottomUI/ResidentGroup/ReturnButton");
        WaitFor("their restaurant", [] { return ClientMgr::Instance().CurrMapId() < ClientMgr::MAP_99_ID; });
    });
    EXPECT_EQ(ClientMgr::Instance().GetHighestWonLevel(ClientMgr::MAP_99_ID) % 1000, 1);
}

}  // namespace
