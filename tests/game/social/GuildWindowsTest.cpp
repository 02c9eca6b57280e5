#include "engine/draw/Screen.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/social/guild/form/GuildEditBadgeUIController.h"
#include "game/social/guild/form/GuildJoinCreateController.h"
#include "game/social/guild/form/SelectNationController.h"
#include "game/social/guild/members/GuildInformationUIController.h"
#include "game/social/guild/members/PlayerInformationUIController.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "proto/zq9_api.pb.h"
#include "tests/game/social/GuildFixture.h"

using GuildWindowsTest = GuildFixture;

TEST_F(GuildWindowsTest, AGuildShowsItsMembersAndAsksBeforeExpelling) {
    WorldGuideManager::Instance().StopAllGuide();
    CreateGuild();
    ASSERT_TRUE(GuildMainUIController::Open(Guild(Protocol::LEADER), GuildMainUIController::MyGuild));
    Play(3);
    Pictures("guild-members");
    EXPECT_EQ(At("GuildMainUI/__TitleText").Get<Label>()->Text(), "The {0} <a href=x>Pancakes</a>");
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Play(1);
    Pictures("guild-chat-empty");
    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    Play(1);
    Pictures("guild-league-empty");

    GuildInformationUIController::Open(GuildModel::Instance().GuildInfo());
    Play(2);
    auto* members = At("GuildInformationUI/__Panel/MemberList").Get<LongList>();
    Tap(*members->CellOf(2)->Find("HeadGroup"));
    Play(0.2f);
    EXPECT_TRUE(CanTap(*members->CellOf(2)->FindBelow("KickButton")));
    Pictures("guild-information");
    Node& expel = *members->CellOf(2)->FindBelow("KickButton");
    At("GuildInformationUI/__Panel/MemberList").Get<ScrollView>()->Shift({0, -20});   // to where the dialog's button will be
    Frames(2);
    Vec2 finger = Screen::Instance().FromNode(expel, {-40, 0});
    TapAt(finger);
    Play(0.25f);
    TapAt(finger);
    Play(0.5f);
    EXPECT_TRUE(CanTap("Notice/__Panel/OkButton")) << "a double click should expel nobody without a question";
    Tap("Notice/__Panel/CloseButton");
    Play(0.5f);
    GuildEditBadgeUIController::Open(GuildModel::Instance().GuildInfo()->base_info().badge(), {});
    Play(1);
    Pictures("guild-badge");
}

TEST_F(GuildWindowsTest, LeavingWarnsOfTheConsequences) {
    for (auto [post, said] : {std::pair{Protocol::LEADER, "UI_Guild_Error_216"}, {Protocol::NORMAL, "UI_Guild_Error_215"}}) {
        GuildModel::Instance().Enter(Guild(post));
        GuildInformationUIController::Open(GuildModel::Instance().GuildInfo());
        WorldGuideManager::Instance().StopAllGuide();
        Play(0.5f);
        Tap("GuildInformationUI/__Panel/Guild/ExitButton");
        Play(0.5f);
        Pictures(said);
        EXPECT_EQ(At("Notice/__Panel/Text").Get<Label>()->Text(), Text(said));
        UIManager::Instance().ClearAllWindows();
    }
}

TEST_F(GuildWindowsTest, ANewNameIsShownEvenIfTheGuildWasReloaded) {
    WorldGuideManager::Instance().StopAllGuide();
    CreateGuild();
    GuildHelper::Instance().EnterGuild(GuildMainUIController::MyGuild);
    Await([] { return UIManager::Instance().GetUIWindow("Guild/GuildMainUI") != nullptr; });
    Play(1);
    Tap("GuildMainUI/__Body/MyGuildGroup/BadgeGroup/EditButton");
    Play(1);
    int changes = GuildModel::Instance().Changes();
    GuildHelper::Instance().RefreshGuild();
    Await([changes] { return GuildModel::Instance().Changes() > changes; });
    At("GuildChangeUI/__Panel/Form/DetailGroup/NameGroup/InputField").Get<InputField>()->SetText("Waffles");
    Tap("GuildChangeUI/__Panel/SaveButton");
    Await([] { return !WaitingManager::Instance().IsOpening(); });
    EXPECT_EQ(At("GuildMainUI/__TitleText").Get<Label>()->Text(), "Waffles");
}

TEST_F(GuildWindowsTest, PlayersWithoutAGuildSeeOthers) {
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_GuildFirstReward);
    std::vector<Protocol::GuildBaseInfo> guilds(7, Guild(Protocol::NORMAL)->base_info());
    guilds[1].set_name("Donaudampfschifffahrtsgesellschaft und Co.");
    guilds[2].set_location("nowhere");
    guilds[3].set_level(77);
    guilds[4].mutable_badge()->set_bg_icon(4711);
    auto* window = GuildJoinCreateController::Open(guilds);
    ASSERT_TRUE(window);
    Play(0.3f);
    Pictures("guild-join");
    WorldGuideManager::Instance().StopAllGuide();
    Play(1);
    Tap("GuildJoinCreate/ToggleGroup/CreateToggle");
    Play(1);
    Pictures("guild-create");

    SelectNationController::Open("", {});
    Play(0.5f);
    auto& nations = *At("SelectNation/__Panel/SelectScrollView").Get<LongList>();
    nations.ScrollTo(20);
    Frames(2);
    Tap(*nations.CellOf(21));
    Play(0.2f);
    EXPECT_TRUE(nations.CellOf(21)) << "the chosen country should stay in view";
}

TEST_F(GuildWindowsTest, AnUnknownPlayerIsNotAConnectionError) {
    CreateGuild();
    auto says = [](const std::string& key) {
        UIWindow* notices = UIManager::Instance().GetUIWindow("Common/CommonTextUI");
        return notices && std::ranges::any_of(notices->Owner().GetAllBelow<Label>(false), [&](Label* label) { return label->Text() == Text(key); });
    };
    PlayerInformationUIController::Open(4711, GuildModel::Instance());
    Await([&] { return says("UI_Player_Unknown"); });
    server.Fail("", {.lost = true, .times = Fault::Always});
    PlayerInformationUIController::Open(4712, GuildModel::Instance());
    Await([&] { return says("UI_Common_NoInternet_Tips"); });
}

TEST_F(GuildWindowsTest, APlayerWhoseDataCameEmptyIsAskedForAgain) {
    CreateGuild();
    PlayerInfoModel::Instance().Clear();
    auto ask = [] {
        std::optional<PlayerInfoModel::Info> answer;
        PlayerInfoModel::Instance().GetUserInfo(CurrentPlayerId(), [&](PlayerInfoModel::Info info) { answer = std::move(info); });
        Await([&] { return answer.has_value(); });
        return *answer;
    };
    server.Fail("GET /api/zq9/user/query", {.empty = true});
    EXPECT_FALSE(ask());
    EXPECT_TRUE(ask());
}

TEST_F(GuildWindowsTest, ALoneMemberIsSoldNoCallForHelp) {
    CreateGuild();
    PlayerSave().Guild.LastRequestHelpTime = GameDay::Now();
    GuildHelper::Instance().EnterGuild();
    Await([this] { return CanTap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestSpeedGroup/ClickButton"); });
    Tap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestSpeedGroup/ClickButton");
    Play(0.5f);
    EXPECT_EQ(At("Notice/__Panel/Text").Get<Label>()->Text(), Text("UI_Guild_help_alone"));
}

TEST_F(GuildWindowsTest, AClockThatWasAheadDoesNotBlockCallsForHelp) {
    CreateGuild();
    PlayerSave().Guild.LastRequestHelpTime = GameDay::Now() + 30 * GameDay::day;
    GuildHelper::Instance().EnterGuild();
    Await([this] { return CanTap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestAssistantButton"); });
}

TEST_F(GuildWindowsTest, ClothesCanBeShownOnceEachDayOfThePlayersClock) {
    const char* button = "GuildMainUI/__Body/ChatGroup/PlayerShowGroup/FlauntButton";
    auto passInTokyo = [this](int64_t time) {
        Pass(time);
        Clock::Instance().SetUtc(Clock::Instance().UtcNow(), 9 * 3600);
        Play(1);
    };
    WorldGuideManager::Instance().StopAllGuide();
    CreateGuild();
    GuildHelper::Instance().EnterGuild(GuildMainUIController::Chat);
    Await([] { return GuildModel::Instance().Gid() != 0 && !WaitingManager::Instance().IsOpening(); });
    passInTokyo(GameDay::NextMidnight(GameDay::Now()) + 15 * hour - 10'000 - GameDay::Now());   // just before midnight
    Await([&] { return CanTap(button); });
    Tap(button);
    Await([] { return PlayerSave().Guild.FlauntTime != 0; });
    Play(1);
    EXPECT_FALSE(At(button).Active());
    passInTokyo(10'000);
    EXPECT_TRUE(At(button).Active());
}

TEST_F(GuildWindowsTest, AProfileShowsRestaurantsAndAchievements) {
    auto info = std::make_shared<Protocol::SQueryUserInfo>();
    info->set_uid(10501);
    info->set_name("Chef <color=#ff0000>Bernard</color>");
    info->set_dress(R"({"gender":1})");
    info->set_like(341);
    for (auto [map, smiles, fame] : {std::tuple{1u, 12u, 7u}, {2u, 30u, 0u}, {77u, 0u, 2u}}) {
        Protocol::Restaurant& restaurant = *info->add_restaurants();
        restaurant.set_rid(map);
        restaurant.set_smile(smiles);
        restaurant.set_reputation(fame);
        restaurant.set_passed_level(map * 1000 + 15);
    }
    for (auto [id, stars] : {std::pair{1, 2}, {11, 1}, {4711, 3}}) {
        Protocol::AchievementProgress& goal = *info->add_achievementprogress();
        goal.set_id(id);
        goal.set_star(stars);
    }
    ASSERT_TRUE(PlayerInformationUIController::Open(info));
    Play(2);
    Pictures("player-card");
    Node& fame = *At("PlayerInformationUI/__Panel/DiningProgressGroup").Get<LongList>()->CellOf(2)->Find("GradeProgressbar");
    EXPECT_EQ(std::ranges::count_if(fame.Children(), [](Node* step) { return step->Find("FGImage")->Active(); }), 2);
    EXPECT_EQ(At("PlayerInformationUI/__Panel/PlayerInformation/CustomerLikeGroup/Text").Get<Label>()->Text(), "42");
    EXPECT_THAT(At("PlayerInformationUI/__Panel/ToggleGroup/AchievementToggle/Text").Get<Label>()->Text(), testing::HasSubstr(" 3/4"));
    Tap("PlayerInformationUI/__Panel/ToggleGroup/AchievementToggle");
    Play(1);
    Pictures("player-card-goals");
}
