// A made-up season with a restaurant and levels of its own, in the whole game. It must not affect the player's ordinary progress.
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityRestaurant.h"
#include "game/level/events/ActivityUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"
#include "tests/game/save/SaveChanges.h"

namespace {

constexpr EActivityType brunch = EActivityType::OPS_EVENT_TYPE_GAME_FEATURE;

class Brunch : public ActivityEntityBaseModel<Brunch>, public ActivityLevelInterface {
public:
    std::vector<int> won;
    std::vector<bool> homes;                         // for each return home, whether the next level was recommended
    bool warns = false;

    const ActivityRestaurant* Restaurant() const override { return &kitchen; }
    void OnGameWin(LevelCollection& level) override { won.push_back(level.ActivityLevelId); }
    bool OpenHome(bool recommendLevel) override {
        homes.push_back(recommendLevel);
        return NoticeController::Open(*this, {.DescString = "The brunch"});
    }
    bool AskBeforeLeaving(LevelCollection&, const std::function<void()>& goBack, const std::function<void()>& leave, bool) override {
        if (warns)
            NoticeController::Open(
                *this,
                {.DescString = "Leave the brunch?", .OKCallback = leave, .HasCancelButton = true, .CancelCallback = goBack});
        return warns;
    }

private:
    ActivityRestaurant kitchen{98};
};
ACTIVITY(Brunch, brunch)
LEVEL_ACTIVITY(Brunch)

struct EventLevelsTest : PlayerFixture {
    EventLevelsTest() { WorldGuideManager::Instance().StopAllGuide(); }

    static constexpr const char *ok = "Notice/__Panel/OkButton", *start = "MainUI/RightBottomUI/StartButton";

    void SetUp() override {
        std::string file = folder + "/seasons/activities/brunch.json";
        Files::MakeFolders(file.substr(0, file.rfind('/')));
        Files::Replace(file, R"({"type":"OPS_EVENT_TYPE_GAME_FEATURE","run":604800,"reward":0,"config":{}})");
        SkipIntroduction();
        Start();
        ClientMgr::Instance().DebugFinishLevel(1007);
    }
    void Start() {
        QuietLobby();
        GameMain::Start();
        GoOnUntil([this] { return CanTap(start); });
        Await([this] {
            FastFrame();
            return Brunch::Instance().IsActivityOpened();
        });
    }
    void Begin(int level) {
        ASSERT_TRUE(ActivityUtils::PlayLevel(brunch, level));
        GoOnUntil([] { return Level(); });
        ASSERT_TRUE(Level());
        EXPECT_EQ(Level()->ActivityLevelId, level);
        EXPECT_EQ(Level()->LevelId, 98000 + level);
    }
    void ComeHome(bool recommended) {
        size_t before = Brunch::Instance().homes.size();
        GoOnUntil([=] { return Brunch::Instance().homes.size() > before; });
        EXPECT_EQ(Brunch::Instance().homes.back(), recommended);
        GoOnUntil([this] { return CanTap(start); });
    }
};

TEST_F(EventLevelsTest, OrdinaryProgressIsUnaffected) {
    Play(3);
    std::string before = StorageManager::Instance().ToJson();
    int energy = EnergyModel::Instance().EnergyNumber(), next = ClientMgr::Instance().GetCurrLevelIdInCurMap();
    Begin(1);
    Play(3);
    Pictures("event-level");
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), energy - 1);
    Lose(false);
    Until([this] { return CanTap("LevelFailedUINew/__Panel/ButtonGroup/RetryButton"); });
    Play(0.5f);
    Picture("event-lost.png");
    Tap("LevelFailedUINew/__Panel/ButtonGroup/RetryButton");
    GoOnUntil([] { return Level(); });
    ASSERT_TRUE(Level());
    EXPECT_EQ(Level()->ActivityLevelId, 1);
    Cook();                                          // plays the level to its end
    EXPECT_EQ(Brunch::Instance().won, std::vector{1}) << "the win must be recorded before any window opens";
    Until([this] { return CanTap("LevelVictoryUI/__Panel/BottomUI/ContinueButton"); });
    Picture("event-won.png");
    ComeHome(true);
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), energy - 1) << "only the lost level costs energy";

    Begin(2);
    WinAtOnce();
    ComeHome(true);
    Begin(7);                                        // the player leaves this level, after cancelling once
    Brunch::Instance().warns = true;
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Picture("event-pause.png");
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap("Notice/__Panel/CancelButton");
    Play(0.5f);
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap(ok);                                         // there is no second question
    ComeHome(false);

    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), next);
    EXPECT_TRUE(ClientMgr::Instance().FailLevelID.empty());
    // Only these may change: money, energy, smiles, tasks and achievements; the ladder of videos, which the lobby begins when it first
    // looks; and where the player continues.
    EXPECT_THAT(SaveChanges::Since(before),
                testing::IsSubsetOf({"_vc0", "_vc1", "energy", "lastAddEnergyTime", "vavorevSmile", "achievementProgress", "mark",
                                     "finishedGuideTaskIds", "lastTaskVavorevProgress", "taskUserClass", "lastResetTime", "lastLevel",
                                     "levelEnterTime", "resVersion", "updatedAt"}));
    Restart();
    Start();
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), next);
    EXPECT_EQ(ClientMgr::Instance().CurrMapId(), 1);
}

}  // namespace
