#include "engine/ui/Controls.h"
#include "game/config/MapConfigManager.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/windows/EnterGameUIController.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/save/StorageManager.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/social/guild/chat/GuildMainUIChatRequestSpeedUIController.h"
#include "game/social/guild/members/GuildInformationUIController.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/UIRoot.h"
#include "proto/chat_api.pb.h"
#include "server/Guild.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/social/GuildTown.h"

using GuildJourneyTest = GuildTown;

TEST_F(GuildJourneyTest, ANewMemberChatsAsksForHelpAndLeaves) {
    Join();
    EXPECT_FALSE(Open("Guild/GuildJoinCreate"));
    EXPECT_NE(GuildModel::Instance().Gid(), 0u);
    EXPECT_TRUE(Saved().Joined);
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Play(0.5f);

    const char* field = "GuildMainUI/__Body/ChatGroup/MessageGroup/ButtonGroup/ChatInputField";
    Tap("GuildMainUI/__Body/ChatGroup/MessageGroup/ButtonGroup/ChatButton");
    Type("<b>Hello</b> {0} %s");
    Push(Key::Submit);
    Await([this] { return ChatText().find("<b>Hello</b> {0} %s") != std::string::npos; });
    EXPECT_EQ(At(field).Get<InputField>()->Text(), "");

    Tap("GuildMainUI/__Body/ChatGroup/MessageGroup/ButtonGroup/EmojiButton");
    Play(0.5f);
    Pictures("chat-stickers");
    Tap(*Find("GuildMainUI/__Body/ChatGroup/MessageGroup/EmojiBubbleGroup/EmojiScrollView/Content")->FindBelow("GuildEmojiCell"));
    Await([this] { return Find("GuildMainUI/__Body/ChatGroup/MessageGroup/MessageScrollView/Content")->FindBelow("GuildChatEmojiOwn") != nullptr; });
    Tap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/FlauntButton");
    Await([] { return Saved().FlauntTime != 0 && !IsWaiting(); });
    Tap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestAssistantButton");
    Await([this] { return !IsWaiting() && ChatText().find("0/5") != std::string::npos; });
    Play(1.5f);
    Pictures("chat");
    EXPECT_FALSE(At("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestAssistantButton").Active());

    // Members help, one after the other. After that the player can pay diamonds to call for help again.
    PassTime(2 * hour);
    EXPECT_TRUE(At("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestSpeedGroup/ClickButton").Active());
    Pictures("chat-helped");
    AchievementModel::Instance().Init();                     // as after a restart
    GuildHelper::Instance().GetGuildTipsInfo();
    Await([] { return Saved().HelpSelfCount == 5; });
    Frames(2);
    EXPECT_EQ(AchievementModel::Instance().Entry(16)->AchievementProgress, 5);
    FakeAdverts::Use().end = AdvertEnd::ClosedEarly;
    DiamondModel::Instance().SetDiamondNumber(1);
    Tap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestSpeedGroup/ClickButton");
    Await([] { return Open("Guild/GuildMainUIChatRequestSpeedUI"); });
    Play(1);
    Pictures("chat-speed");
    const std::string video = "GuildMainUIChatRequestSpeedUI/__Panel/VideoButton";
    EXPECT_FALSE(At("GuildMainUIChatRequestSpeedUI/__Panel/DiamondButton").Get<Button>()->Interactable()) << "too few diamonds";
    DiamondModel::Instance().SetDiamondNumber(100);
    Play(1.5f);
    EXPECT_TRUE(At("GuildMainUIChatRequestSpeedUI/__Panel/DiamondButton").Get<Button>()->Interactable()) << "there are enough diamonds now";
    ASSERT_TRUE(CanTap(video));
    Tap(video);
    Play(0.5f);
    EXPECT_TRUE(CanTap(video)) << "after a video that was closed early, the player can try again";
    FakeAdverts::Use();
    PassTime(60'000);                                        // between two videos there is a wait
    Tap(video);
    Play(1);
    EXPECT_EQ(Saved().AssistantSpeedTime, 600) << "a whole video shortens the wait by ten minutes";
    Tap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestSpeedGroup/ClickButton");
    Await([] { return Open("Guild/GuildMainUIChatRequestSpeedUI"); });
    Play(1);
    Tap("GuildMainUIChatRequestSpeedUI/__Panel/DiamondButton");
    Await([this] { return !IsWaiting() && ChatText().find("0/5") != std::string::npos; });
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 85);
    Play(0.5f);

    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    AwaitRanking();
    Play(1);
    Pictures("league");
    Tap("GuildMainUI/ToggleGroup/MyGuildToggle");
    Play(1);
    Tap("GuildMainUI/__Body/MyGuildGroup/ButtonGroup/TopGuildButton");
    Await([] { return Open("Guild/GuildTopUI"); });
    Play(1);
    Pictures("guild-top");
    Tap("GuildTopUI/__Panel/CloseButton");
    Play(1);
    Tap("GuildMainUI/__Body/MyGuildGroup/ButtonGroup/InformationButton");
    Play(1);
    Tap("GuildInformationUI/__Panel/Guild/ExitButton");
    Play(1);
    Tap("Notice/__Panel/OkButton");
    Await([] { return GuildModel::Instance().Gid() == 0; });
    Play(1);
    EXPECT_FALSE(Open("Guild/GuildMainUI"));
    EXPECT_EQ(GuildModel::Instance().Gid(), 0u);
    EXPECT_EQ(Saved().Level, 0);

    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Play(1);
    EXPECT_TRUE(At("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestSpeedGroup/ClickButton").Active())
        << "the call for help should be gone with the old guild";
}

TEST_F(GuildJourneyTest, ANewMemberIsNotToldThatNoLeagueRuns) {
    GuildLeagueModel::Instance().GetBaseInfo();              // as before each level: who has no guild is told of no league
    Await([] { return GuildLeagueModel::Instance().BaseInfo() != nullptr; });
    JoinOnly();
    EXPECT_NE(At("GuildMainUI/__Body/LeagueGroup/DanGroup/ButtonGroup/TitleText").Get<Label>()->Text(), Text("league_none"));
}

TEST_F(GuildJourneyTest, TheLeagueShowsHowTheGuildHasMoved) {
    Join();
    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    AwaitRanking();
    auto places = [this] {                                   // of all rows with the player's guild
        std::string all;
        for (Node* row : Find("GuildMainUI/__Body/LeagueGroup/Board/Scroll View/Content")->Children()) {
            Node* place = row->Active() ? row->Find("Medal/Place") : nullptr;
            if (place && row->Find("Text")->Get<Label>()->Text() == GuildModel::Instance().GuildInfo()->base_info().name())
                all += place->Get<Label>()->Text() + ";";
        }
        return all;
    };
    StorageGuildRank& seen = PlayerSave().GuildRank;
    int before = seen.MyRank < 5 ? 9 : 0;
    seen.MyRank = before;
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    GuildHelper::Instance().EnterGuild(GuildMainUIController::League);
    Await([] { return Open("Guild/GuildMainUI"); });
    AwaitRanking();
    EXPECT_EQ(places(), fmt::format("{};", before + 1)) << "the row should start where the player last saw it";
    Play(3);
    Pictures("league-moves");
    Play(1);
    EXPECT_EQ(places(), fmt::format("{};", seen.MyRank + 1));
}

TEST_F(GuildJourneyTest, NewMessagesAreThereWhenTheChatIsShownAgain) {
    Join();
    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    AwaitNoRequests();
    server.Change([](Stores& stores) {
        ::Guild& guild = *stores.Of<::Guild>().Find(GuildModel::Instance().Gid());
        guild.AddLine(guild.lines.back().id + 1, guild.members.front().uid, "Mia", {{"en", "Who wants soup?"}});
    });
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Await([this] { return ChatText().find("Who wants soup?") != std::string::npos; });   // no time passes, so no poll is due
}

TEST_F(GuildJourneyTest, HelpingAMemberCountsOnce) {
    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Node* help = AwaitCall();
    ASSERT_TRUE(help);
    Tap(*help);
    TapAt({600, 400});                                       // a second tap, on whatever is there now
    Await([] { return Saved().HelpOtherCount > 0; });
    PassTime(0);
    EXPECT_EQ(Saved().HelpOtherCount, 1);
}

TEST_F(GuildJourneyTest, TheFirstVisitHasAGuideAndAReward) {
    Join();
    WorldGuideManager::Instance().Reopen();
    int before = DiamondModel::Instance().DiamondNumber();
    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    for (int part = 0; part < 3; ++part) {
        Play(1.5f);
        EXPECT_TRUE(WorldGuideManager::Instance().IsRunning()) << part;
        Picture(fmt::format("guild-guide-{}.png", part));
        if (part == 1) {
            Node& other = At("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/FlauntButton");
            GuideMask& mask = *UIRoot::Instance().mGuideRoot().GetBelow<GuideMask>(false);
            EXPECT_FALSE(mask.IsTouchMask(Screen::Instance().FromNode(other, other.Rect().Center()))) << "a tap there would call for help";
        }
        std::optional<Vec2> hole = GuideHole();
        TapAt(hole.value_or(Vec2{600, 400}));
        Await([] { return !IsWaiting(); });
    }
    Play(1.5f);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), before + GuildDefine::C_JoinGuildReward);
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_GuildFirstReward));
}

TEST_F(GuildJourneyTest, FormerMembersSeeTheOtherGuilds) {
    const std::pair<const char*, std::function<void()>> looks[] = {
        {"ChatToggle",
         [this] {
             UIManager::Instance().OpenWindow("Common/PlayerInformationUI", UIWindowType::PopupTip);   // the player is looking at a member
             Play(11);                                       // until the chat asks the server again
         }},
        {"MyGuildToggle", [this] { Tap("GuildMainUI/ToggleGroup/LeagueToggle"); }},
        {"MyGuildToggle", [this] { Tap("GuildMainUI/__Body/MyGuildGroup/ButtonGroup/TopGuildButton"); }},
    };
    for (auto& [page, look] : looks) {
        Join();
        Tap(std::string("GuildMainUI/ToggleGroup/") + page);
        Play(0.5f);
        AwaitNoRequests();
        Ask<Protocol::CLeaveGuild, Protocol::SLeaveGuild>();   // the player leaves it on another device
        RedPointCenter::Instance().Set("guild.league_start", 1);
        look();
        Await([] { return Open("Guild/GuildJoinCreate"); });
        EXPECT_FALSE(Open("Guild/GuildMainUI"));
        EXPECT_FALSE(Open("Common/PlayerInformationUI"));
        EXPECT_EQ(GuildModel::Instance().Gid(), 0u);
        EXPECT_EQ(RedPointCenter::Instance().Get("guild"), 0) << "no red dot should be left";
        AwaitNoRequests();                                   // other requests of the window get the same error
        UIManager::Instance().ClearAllWindows();
    }
}

TEST_F(GuildJourneyTest, TheEndOfAWeekIsShownAndPaysItsReward) {
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    server.Change([](Stores& stores) {
        stores.Of<::Guild>().Find(GuildModel::Instance().Gid())->Find(CurrentPlayerId())->points = 10'000;
    });
    Pass(7 * day);
    PlayerSave().Guild.LastOpenLeagueID = 0;
    GuildHelper::Instance().EnterGuild();
    Await([] { return Open("Guild/GuildPromoteUI"); });
    auto badge = [this] { return At("GuildPromoteUI/Root/DanImage").Get<Image>()->SpriteName(); };
    EXPECT_EQ(badge(), "GuildAtlas:ui_guild_dan_icon_00");
    Play(4);
    Pictures("guild-promote");
    EXPECT_EQ(badge(), "GuildAtlas:ui_guild_dan_icon_01") << "the guild has risen";
    int bills = BillModel::Instance().BillNumber();
    Tap("GuildPromoteUI/Root/CloseButton");
    Await([] { return Open("Common/CommonGetRewardNew"); });
    Play(1);
    Pictures("guild-reward");
    EXPECT_GT(BillModel::Instance().BillNumber(), bills);
    EXPECT_EQ(RedPointCenter::Instance().Get("guild.league_reward"), 0);
}

TEST_F(GuildJourneyTest, AnOpenGuildWindowShowsTheEndOfTheWeek) {
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    Pass(GuildLeagueModel::Instance().BaseInfo()->end_time() * 1000 - Clock::Instance().UtcNow() - 5000);
    GuildHelper::Instance().EnterGuild(GuildMainUIController::League);
    Await([] { return Open("Guild/GuildMainUI"); });
    AwaitRanking();
    Pass(5000);
    Play(4);
    Await([] { return Open("Guild/GuildPromoteUI"); });
}

TEST_F(GuildJourneyTest, ASilentChatDoesNotChangeTheSave) {
    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    uint64_t before = 0;
    for (int look = 1; look <= 2; ++look) {
        before = StorageManager::Instance().LocalVersion;
        Protocol::SGetGuildChats silence;
        silence.set_timestamp(GameDay::Now() / 1000 + look * 10);
        server.SetAnswer(silence);
        PassTime(0);
    }
    EXPECT_EQ(StorageManager::Instance().LocalVersion, before);
}

TEST_F(GuildJourneyTest, HelpersCanBeChosenForALevel) {
    Join();
    Ask<Protocol::CGuildSendHelp, Protocol::SGuildSendHelp>();
    Pass(2 * hour);
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    MapConfigManager::Instance().GetMapConfigSet(1);         // read now, so nothing waits for it
    auto level = std::make_shared<LevelCollection>();
    level->PrepareInit(1022, 0, {}, {});
    auto* window = EnterGameUIController::Open(level, false);
    ASSERT_TRUE(window);
    Await([&] { return window->Owner().FindBelow("CountText")->Get<Label>()->Text() == "5/20"; });
    Play(1);
    Pictures("start-helpers");
    Node& next = *window->Owner().FindBelow("RightButton");
    Node& pages = *next.Parent();
    auto name = [&] { return pages.Find("NameText")->Get<Label>()->Text(); };
    std::string own = name();
    Tap(next);                                       // the arrow that leads to the helpers
    Play(1);
    Pictures("start-member");
    EXPECT_NE(name(), own);
}

TEST(GuildRulesTest, PricesAndPowers) {
    EXPECT_EQ(GuildMainUIChatRequestSpeedUIController::Price(14400), 20);
    EXPECT_EQ(GuildMainUIChatRequestSpeedUIController::Price(7200), 15);
    EXPECT_EQ(GuildMainUIChatRequestSpeedUIController::Price(1440), 11);
    EXPECT_EQ(GuildMainUIChatRequestSpeedUIController::Price(1), 11);

    enum { Normal, Manager, Leader };
    auto powers = [](int own, int other) {
        auto can = GuildInformationUIController::PowersOf(own, other);
        return fmt::format("{}{}{}", can.appoint ? "a" : "", can.stepDown ? "s" : "", can.kick ? "k" : "");
    };
    EXPECT_EQ(powers(Leader, Normal), "ak");
    EXPECT_EQ(powers(Leader, Manager), "sk");
    EXPECT_EQ(powers(Manager, Normal), "k");
    for (auto [own, other] : {std::pair{Normal, Normal}, {Manager, Manager}, {Manager, Leader}, {Leader, Leader}}) EXPECT_EQ(powers(own, other), "");
}
