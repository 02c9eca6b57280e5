// A new player's first day, from the film to the fortune wheel, and the next morning. The player taps on through the windows and follows
// the guides.
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/economy/BillModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/guide/video/CGVideoManager.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

struct FirstDayTest : PlayerFixture {
    void MakeCharacter() {
        const std::string page = "CreateRoleUI/Root/__SelectSex/";
        GoOnUntil([&] { return CanTapInWindow(page + "NextButton"); });
        Play(0.5f);
        Tap(page + "SexToggleGroup/MaleToggle");
        Tap(page + "SexToggleGroup/FemaleToggle");
        Play(0.5f);
        Picture("day-character.png");
        Tap(page + "NextButton");
    }
    void WatchFilm() {
        CGVideoManager& film = CGVideoManager::Instance();
        Until([&] { return film.IsVideoPlaying(); });
        Play(5);
        Picture("day-film.png");
        Play(13);
        Picture("day-film-hero.png");                // the player's character
        Until([&] { return !film.IsVideoPlaying(); }, 120);
    }
    // Until the lobby is free.
    void Win(int levelId) {
        GoOnUntil([] { return Level(); });
        ASSERT_EQ(Level()->LevelId, levelId);
        levelId <= 1004 ? PlayAsShown(fmt::format("day-{}", levelId)) : Cook();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        ASSERT_EQ(NextLevel(), levelId + 1) << "level lost";
        AnswerLobbyAndGuides();
    }
    std::vector<std::string> AnswerLobbyAndGuides() {
        return AnswerLobby([this] {
            if (!GuideHole() && InWindow("StoreUINew/CloseButton")) Play(2.5f);   // the shop's guide starts once the shelves are full
            GoOn();
        });
    }
    void Furnish() {
        ASSERT_GE(BillModel::Instance().BillNumber(), 10);
        Tap("MainUI/LeftBottomUI/ResidentGroup/DressButton");
        Play(1);
        Tap(*Hall().Find("Change_Tables/DecorateUIEnterButton"));
        Play(0.6f);
        Tap(*Hall().FindBelow("furniture_name:furniture_1_table_picnic"));
        Play(0.3f);
        Picture("day-furniture.png");
        Tap(*Hall().FindBelow("DecorateWindowUI")->FindBelow("ApplyButton"));
        Play(0.3f);
        Tap("DecorateUI/Root/CloseButton");
        Play(1);
    }
    void Dress() {
        Tap("MainUI/LeftTopUI/HeadGroup");
        Play(0.5f);
        Tap("CreateNameUI/__Panel/__SelectName/FinishButton");
        Play(0.5f);
        Tap("DressUI/Root/MainUI/Level1ToggleGroup/BodyToggle");
        Play(0.5f);
        Tap(fmt::format("DressUI/Root/MainUI/Rack/NormalCellScrollView/Content/{}", hair));
        Play(1);
        Picture("day-hair.png");
        Tap("DressUI/Root/CharacterGroup/SaveDressButton");
        Play(0.2f);
        Tap("DressUI/Root/CloseButton");
        Play(0.5f);
    }
    void ExpectHerProgress() {
        const RoleData& player = RoleManager::Instance().mainRole()->Data();
        EXPECT_EQ(player.gender, static_cast<int>(Gender::Female));
        EXPECT_TRUE(player.Wears(hair));
        EXPECT_TRUE(Hall().FindBelow("Tables_Picnic")->Active());
        EXPECT_EQ(NewUpgradeManager::Instance().GetLevel(21, 1), 1) << "level of the grill";
        EXPECT_EQ(Save().SpinData.Id.Size(), 1u) << "turns of the fortune wheel";
    }
    static Node& Hall() { return *UIRoot::Instance().mRoot().FindBelow("GameOut"); }
    static int NextLevel() { return ClientMgr::Instance().GetCurrLevelIdInCurMap(); }

    static constexpr int hair = 2163;
};

TEST_F(FirstDayTest, IsRememberedTheNextMorning) {
    GameMain::Start();
    MakeCharacter();
    WatchFilm();
    for (int levelId = 1001; levelId <= 1013 && !HasFailure(); ++levelId) {
        // Skips the guide that leads to the next restaurant.
        if (levelId == 1010) WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_UnlockFirstMap);
        Win(levelId);
        if (levelId == 1010) Furnish();
        if (levelId == 1011) Dress();
    }
    ExpectHerProgress();
    Picture("day-evening.png");

    Restart(1);
    server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
    GameMain::Start();
    GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
    EXPECT_THAT(AnswerLobbyAndGuides(), testing::Contains("DailyBonusUI"));
    ExpectHerProgress();
    Picture("day-morning.png");
}

}  // namespace
