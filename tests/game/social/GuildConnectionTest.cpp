// A guild with a bad connection: what the player does counts once, and nothing that they have won is lost.
#include "engine/data/Digests.h"
#include "game/boot/SDKEventsHandler.h"
#include "game/config/MapConfigManager.h"
#include "game/core/EventManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/net/SDKEvents.h"
#include "game/social/guild/GuildInviteModel.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/members/GuildInformationUIController.h"
#include "proto/account.pb.h"
#include "proto/chat_api.pb.h"
#include "server/Guild.h"
#include "tests/game/social/GuildTown.h"

namespace {

class GuildConnectionTest : public GuildTown {
protected:
    // Waits while time passes, for requests that are repeated after a while.
    void PlayUntil(const std::function<bool()>& reached) {
        Await([&] {
            FastFrame();
            return reached();
        });
    }
    // Closes the result of the last league, and takes its reward.
    void TakeReward() {
        Await([] { return Open("Guild/GuildPromoteUI"); });
        Play(4);
        Tap("GuildPromoteUI/Root/CloseButton");
        GuildHelper::Instance().EnterGuild();                // the player looks again before the reward has come
        PlayUntil([] { return Open("Common/CommonGetRewardNew"); });
        EXPECT_FALSE(Open("Guild/GuildPromoteUI"));
        Play(1);
        UIManager::Instance().CloseWindow("Common/CommonGetRewardNew");
        Play(1);
    }
    // With another chance a level ends twice. `dishes` are those served by each end: the second week counts them.
    void Win(std::initializer_list<int> dishes = {1}) {
        MapConfigManager::Instance().GetMapConfigSet(1);     // read now, so nothing waits for it
        LevelCollection level;
        level.PrepareInit(1001, 0, {}, {});
        LevelResult result(level);
        result.IsSuccess = true;
        for (int served : dishes) {
            result.ServeFoodCountMap["burger"] = served;
            result.TellGuild();
        }
    }
    // The player's contribution, once all waiting reports are sent: the server takes one in five seconds.
    int Points() {
        for (int look = 0; look < 30; ++look) {
            Pass(5000);
            Play(1);
            AwaitNoRequests();
        }
        Protocol::SQueryGuildInfo guild;
        EXPECT_TRUE(ReadMessageJson(Ask<Protocol::CQueryGuildInfo, Protocol::SQueryGuildInfo>(), guild));
        for (auto& member : guild.guild_info().members())
            if (member.base_info().uid() == Me()) return static_cast<int>(member.base_info().contribution());
        return -1;
    }
    void FetchInvitation() {
        bool fetched = false;
        GuildInviteModel::Instance().Fetch([&fetched] { fetched = true; });
        Await([&fetched] { return fetched; });
    }
    int64_t RequestCount(const std::string& route) { return std::ranges::count(server.TakeRoutes(), route); }
    void Say(const std::string& text) {
        Tap("GuildMainUI/__Body/ChatGroup/MessageGroup/ButtonGroup/ChatButton");
        Type(text);
        Push(Key::Submit);
    }
    static constexpr int64_t minute = 60'000;
    static constexpr const char* field = "GuildMainUI/__Body/ChatGroup/MessageGroup/ButtonGroup/ChatInputField";
};

int Count(const std::string& text, const std::string& part) {
    int count = 0;
    for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
    return count;
}

}  // namespace

TEST_F(GuildConnectionTest, LeagueRewardsPayOnceEvenAfterLeavingTheGuild) {
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    for (int week = 0; week < 3; ++week) {                   // the player doesn't look after the first ones
        Pass(7 * day);
        Ask<Protocol::CGetLeagueInfo, Protocol::SGetLeagueInfo>();
    }
    Ask<Protocol::CLeaveGuild, Protocol::SLeaveGuild>();
    int bills = BillModel::Instance().BillNumber();
    server.Fail("POST /api/guild/getleaguelevelaward", {.lost = true});
    server.Fail("POST /api/guild/getleaguelevelaward", {.error = 200, .every = 2});   // for the second reward, so only the first one comes
    for (size_t come : {1, 2}) {
        GuildHelper::Instance().EnterGuild();
        Await([] { return Open("Guild/GuildPromoteUI"); });
        std::vector<GuildLeagueModel::Reward> rewards = GuildLeagueModel::Instance().Rewards();
        TakeReward();
        for (size_t i = 0; i < come; ++i) bills += rewards.at(i).Goods()[601];
        EXPECT_EQ(BillModel::Instance().BillNumber(), bills);
    }
    GuildHelper::Instance().GetGuildTipsInfo();              // the server still lists them
    Await([this] { return std::ranges::count(server.TakeRoutes(), "GET /api/guild/tips") > 0; });
    AwaitNoRequests();
    EXPECT_TRUE(GuildLeagueModel::Instance().Rewards().empty());
}

TEST_F(GuildConnectionTest, AMessageThatDoesNotArriveIsNotLost) {
    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Play(0.5f);
    server.Fail("POST /api/chat/sendguildchat", {.status = 500});
    Say("Anybody there?");
    Await([this] { return At(field).Get<InputField>()->Text() == "Anybody there?"; });
    EXPECT_EQ(Count(ChatText(), "Anybody there?"), 0);
    server.Fail("POST /api/chat/sendguildchat", {.lost = true});
    Say("");                                                 // the same text once more; only the answer is lost
    Await([this] { return Count(ChatText(), "Anybody there?") == 1 && At(field).Get<InputField>()->Text().empty(); });
    EXPECT_FALSE(At("GuildMainUI/__Body/ChatGroup/MessageGroup/Empty").Active()) << "somebody has written";
}

// Ben plays on another device, and only his requests are made here.
TEST_F(GuildConnectionTest, TwoMembersReadEachOthersMessages) {
    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    uint64_t gid = GuildModel::Instance().Gid();
    int before = GuildModel::Instance().GuildInfo()->members_size();
    std::string& session = AccountManager::Instance().token;
    Protocol::CLogin login;
    login.set_device_id("ben");
    login.set_checksum(Sha1Of("bentest"));
    Protocol::SLogin ben;
    ASSERT_TRUE(ReadMessageJson(Ask<Protocol::CLogin, Protocol::SLogin>(login), ben));
    auto asBen = [&](const auto& act) {
        std::string mine = std::exchange(session, ben.token());
        act();
        session = mine;
    };
    auto write = [&](const std::string& text) {
        Protocol::CSendGuildChat line;
        line.set_guild_id(gid);
        line.mutable_content()->set_content(text);
        return Ask<Protocol::CSendGuildChat, Protocol::SSendGuildChat>(line);
    };
    asBen([&] {
        Protocol::CApplyToJoinGuild join;
        join.set_gid(gid);
        Ask<Protocol::CApplyToJoinGuild, Protocol::SApplyToJoinGuild>(join);
        write("Is anybody real here?");
        Ask<Protocol::CGuildSendHelp, Protocol::SGuildSendHelp>();
    });
    PlayUntil([before] { return GuildModel::Instance().GuildInfo()->members_size() == before + 1; });   // Ben is among the members, too
    for (const char* route : {"POST /api/chat/sendguildchat", "GET /api/chat/getguildchats", "POST /api/guild/help"})
        server.Fail(route, {.lost = true, .times = Fault::Always, .every = 2});
    PlayUntil([this] { return ChatText().find("Is anybody real here?") != std::string::npos; });
    Say("I am!");
    PlayUntil([this] { return ChatText().find("I am!") != std::string::npos; });
    server.ClearFaults();
    std::string reply;
    asBen([&] { reply = write("Then help me :)"); });
    EXPECT_EQ(Count(reply, "I am!"), 1);
    PlayUntil([this] { return ChatText().find("Then help me :)") != std::string::npos; });
    EXPECT_EQ(Count(ChatText(), "Is anybody real here?"), 1);
}

TEST_F(GuildConnectionTest, ClosingTheWindowEndsTheWait) {
    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Play(0.5f);
    server.Fail("POST /api/guild/sendhelp", {.held = true});
    Tap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestAssistantButton");
    ASSERT_TRUE(IsWaiting());
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    Play(1);
    EXPECT_FALSE(IsWaiting());
    server.ClearFaults();

    GuildHelper::Instance().EnterGuild(0);
    PlayUntil([] { return Open("Guild/GuildMainUI") && !IsWaiting(); });
    GuildInformationUIController::Open(GuildModel::Instance().GuildInfo());
    Play(1);
    server.Fail("POST /api/guild/leave", {.held = true});
    Tap("GuildInformationUI/__Panel/Guild/ExitButton");
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    ASSERT_TRUE(IsWaiting());
    UIManager::Instance().CloseWindow("Guild/GuildInformationUI");
    Play(1);
    EXPECT_FALSE(IsWaiting());
    EXPECT_NE(GuildModel::Instance().Gid(), 0u);
    server.ClearFaults();
    PlayUntil([] { return GuildModel::Instance().Gid() == 0; });   // the player has left all the same
}

TEST_F(GuildConnectionTest, AnAcceptedInvitationCountsIfTheAnswerIsLost) {
    FetchInvitation();
    Pass(3 * minute);                                        // the server doesn't invite new players at once
    FetchInvitation();
    ASSERT_TRUE(GuildInviteModel::Instance().Show());
    Play(0.5f);
    server.Fail("POST /api/guild/handleinvite", {.lost = true});
    Tap("Notice/__Panel/OkButton");
    Await([] { return Open("Guild/GuildMainUI"); });
}

TEST_F(GuildConnectionTest, ADeclinedInvitationIsNotShownAgain) {
    FetchInvitation();
    Pass(3 * minute);
    FetchInvitation();
    ASSERT_TRUE(GuildInviteModel::Instance().Show());
    FetchInvitation();                                       // as each lobby does, before the player has answered
    Play(0.5f);
    Tap("Notice/__Panel/CancelButton");
    EXPECT_FALSE(GuildInviteModel::Instance().Show());
}

TEST_F(GuildConnectionTest, AGuildIsPaidForOnceItExists) {
    DiamondModel::Instance().SetDiamondNumber(100);
    Protocol::GuildBaseInfo about;
    about.set_name("Pancakes");
    for (const Fault& fault : {Fault{.error = 200}, Fault{.status = 500}}) {
        server.Fail("POST /api/guild/create", fault);
        GuildHelper::Instance().CreateGuild(about);
        Await([] { return !IsWaiting(); });
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 100);
    }
    GuildHelper::Instance().CreateGuild(about);
    Await([] { return Open("Guild/GuildMainUI"); });
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 80);
}

TEST_F(GuildConnectionTest, ALevelsPointsArriveAfterAServerError) {
    Join();
    constexpr int unknown = 1, sessionOver = 16, maintained = 18;
    int wins = 0;
    for (const Fault& fault : {Fault{.status = 500}, Fault{.error = unknown}, Fault{.error = sessionOver}, Fault{.error = maintained}}) {
        SCOPED_TRACE(wins);
        server.Fail("POST /api/guild/committask", fault);
        Win();
        EXPECT_EQ(Points(), ++wins);
    }
}

TEST_F(GuildConnectionTest, OfflineWinsAreReportedAtTheNextStart) {
    Join();
    GuildLeagueModel::Instance().Clear();                    // as at the beginning of a run
    server.Fail("", {.lost = true, .times = Fault::Always});
    Win();
    Frames(3);
    server.ClearFaults();
    Restart();
    LoadTexts();
    GameConfigManager::InitConfigs();
    GuildModel::Instance().InitConfigs();
    EXPECT_TRUE(LogIn());
    GuildLeagueModel::Instance().GetBaseInfo({});            // as whenever the player enters a restaurant
    EXPECT_EQ(Points(), 1);
}

// The player looks at the guild between two weeks, and plays on.
TEST_F(GuildConnectionTest, ALevelCountsRightAfterTheWeekHasBegun) {
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    Pass(6 * day + hour);
    GuildLeagueModel::Instance().GetBaseInfo({});
    Await([] { return GuildLeagueModel::Instance().GetID() == 0; });
    Pass(day);
    Win();
    EXPECT_EQ(Points(), 1);
}

TEST_F(GuildConnectionTest, ALevelWithAnotherChanceCountsOnce) {
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    Pass(7 * day);
    Win({3, 5});
    EXPECT_EQ(Points(), 5);
}

// The server's save replaces the player's, while the guild's window is open and still waits for the league.
TEST_F(GuildConnectionTest, AReplacedSaveClosesTheGuildWindow) {
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    Play(1);
    AwaitNoRequests();
    GuildLeagueModel::Instance().Clear();
    server.Fail("GET /api/guild/getleagueinfo", {.held = true, .times = Fault::Always});
    server.TakeRoutes();                                     // joining has asked for it, too
    GuildHelper::Instance().EnterGuild(2);
    Await([] { return Open("Guild/GuildMainUI"); });
    Await([this] { return RequestCount("GET /api/guild/getleagueinfo") > 0; });
    Scene::Instance().Make("Events").Add<SDKEventsHandler>();
    EventManager::Instance().Raise(ProfileReplacedEvent{});
    Frames(2, 0);                                            // the save has come before the answer
    server.ClearFaults();
    Await([] { return GuildLeagueModel::Instance().BaseInfo() != nullptr; });
    Play(1);
    EXPECT_FALSE(Open("Guild/GuildMainUI"));
}

TEST_F(GuildConnectionTest, HelpCountsOnceIfTheAnswerIsLost) {
    Join();
    Node* help = AwaitCall();
    ASSERT_TRUE(help);
    server.Fail("POST /api/guild/help", {.lost = true});     // the server has received it
    Tap(*help);
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    PlayUntil([] { return Saved().HelpOtherCount > 0; });
    Play(3);
    EXPECT_EQ(Saved().HelpOtherCount, 1);
}

TEST_F(GuildConnectionTest, AnImpossibleNumberOfHelpsIsNoAchievement) {
    Join();
    AchievementModel::Instance().Init();                     // as after a restart
    Saved().HelpSelfCount = 1;
    Protocol::SGetGuildTipsInfo tips;
    tips.set_gid(GuildModel::Instance().Gid());
    for (uint32_t helps : {1U << 31, 1U}) {
        tips.set_help(helps);
        server.SetAnswer(tips);
        GuildHelper::Instance().GetGuildTipsInfo();
        AwaitNoRequests();
        Frames(2);
    }
    EXPECT_EQ(AchievementModel::Instance().Entry(16)->AchievementProgress, 0);
}

// Sums with them would overflow, which the sanitizers report.
TEST_F(GuildConnectionTest, LinesWithImpossibleTimesAreShown) {
    Join();
    Protocol::SGetLeagueInfo league;
    league.mutable_info()->set_league_id(1);
    league.mutable_info()->set_end_time(UINT64_MAX / 2);
    server.SetAnswer(league);
    Protocol::SGetGuildChats chat;
    for (int64_t time : {INT64_MIN, int64_t{0}, INT64_MAX}) {
        Protocol::RecvContent& line = *chat.add_added_contents();
        line.set_chat_id(1'000'000 + static_cast<uint64_t>(chat.added_contents_size()));
        line.set_content(fmt::format("sent at {}", time));
        line.set_timestamp(time);
    }
    chat.set_timestamp(INT64_MAX);
    server.SetAnswer(chat);
    PassTime(minute);
    EXPECT_EQ(Count(ChatText(), "sent at "), 3) << ChatText();
    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    Play(1);
    AwaitNoRequests();
}

// Answers wait while a row fades out, and go on waiting while another page is shown.
TEST_F(GuildConnectionTest, ANoticeReloadsTheGuildOnce) {
    Join();
    Node* help = AwaitCall();
    ASSERT_TRUE(help);
    Tap(*help);
    Await([] { return Saved().HelpOtherCount > 0; });
    Tap("GuildMainUI/ToggleGroup/MyGuildToggle");
    uint64_t gid = GuildModel::Instance().Gid();
    server.Change([gid, at = static_cast<uint64_t>(Clock::Instance().UtcNow())](Stores& stores) {
        ::Guild& guild = *stores.Of<::Guild>().Find(gid);
        guild.Leave(at, guild.members[1].uid, "Somebody");
    });
    GuildHelper::Instance().RefreshGuild();
    Play(2);
    server.TakeRoutes();
    for (int i = 0; i < 50; ++i) {
        Frames(2);
        AwaitNoRequests();
    }
    EXPECT_LE(RequestCount("GET /api/guild/queryguildinfo"), 1);
}

// The player should see their guild's row move.
TEST_F(GuildConnectionTest, ALateRankingIsShownAtTheNextVisit) {
    Join();
    server.Fail("GET /api/guild/leaderboard", {.held = true});
    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    Await([this] { return RequestCount("GET /api/guild/leaderboard") > 0; });
    Tap("GuildMainUI/ToggleGroup/MyGuildToggle");
    server.ClearFaults();
    AwaitNoRequests();
    EXPECT_EQ(PlayerSave().GuildRank.LeagueId, 0);
    Tap("GuildMainUI/ToggleGroup/LeagueToggle");
    AwaitRanking();
    EXPECT_NE(PlayerSave().GuildRank.LeagueId, 0);
}

TEST_F(GuildConnectionTest, TheGuildReloadsOnceTheWindowOverItHasClosed) {
    Join();
    GuildInformationUIController::Open(GuildModel::Instance().GuildInfo());
    Play(1);
    server.TakeRoutes();
    for (int call = 0; call < 2; ++call) GuildHelper::Instance().ReloadGuild();
    Play(1);
    AwaitNoRequests();
    EXPECT_TRUE(Open("Guild/GuildInformationUI"));
    EXPECT_EQ(RequestCount("GET /api/guild/queryguildinfo"), 0);
    Tap("GuildInformationUI/__Panel/CloseButton");
    int64_t asked = 0;
    PlayUntil([&] { return (asked = RequestCount("GET /api/guild/queryguildinfo")) > 0; });
    EXPECT_EQ(asked, 1);
}

TEST_F(GuildConnectionTest, BlankMessagesAreNotSent) {
    Join();
    server.TakeRoutes();
    Say("  ");
    AwaitNoRequests();
    EXPECT_EQ(RequestCount("POST /api/chat/sendguildchat"), 0);
    EXPECT_EQ(At(field).Get<InputField>()->Text(), "");
}
