// A guild whose server is heard badly: what the player does counts once, and nothing that he has won is lost.
#include "engine/data/Digests.h"
#include "game/config/MapConfigManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/members/GuildInformationUIController.h"
#include "proto/account.pb.h"
#include "proto/chat_api.pb.h"
#include "tests/game/social/GuildTown.h"

namespace {

class GuildBadLineTest : public GuildTown {
protected:
    // Time goes on, for what is tried again after a while.
    void PlayUntil(const std::function<bool()>& reached) {
        Await([&] {
            Frames();
            return reached();
        });
    }
    // He closes what was shown of the last league, and has what it brought.
    void TakeReward() {
        Await([] { return Open("Guild/GuildPromoteUI"); });
        Play(4);
        Tap("GuildPromoteUI/Root/CloseButton");
        PlayUntil([] { return Open("Common/CommonGetRewardNew"); });
        Play(1);
        UIManager::Instance().CloseWindow("Common/CommonGetRewardNew");
        Play(1);
    }
    void Say(const std::string& text) {
        At(field).Get<InputField>()->SetText(text);
        Tap("GuildMainUI/__Body/ChatGroup/MessageGroup/ButtonGroup/ChatButton");
    }
    static constexpr const char* field = "GuildMainUI/__Body/ChatGroup/MessageGroup/ButtonGroup/ChatInputField";
};

int Count(const std::string& text, const std::string& part) {
    int count = 0;
    for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
    return count;
}

}  // namespace

TEST_F(GuildBadLineTest, AWeeksRewardComesOnceWhateverIsLostAndWhereverHeIs) {
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    for (int week = 0; week < 2; ++week) {                   // he does not look after the first one
        Pass(7 * day);
        Ask<Protocol::CGetLeagueInfo, Protocol::SGetLeagueInfo>();
    }
    Ask<Protocol::CLeaveGuild, Protocol::SLeaveGuild>();
    int bills = BillModel::Instance().BillNumber(), weeks = 0;
    server.Fail("POST /api/guild/getleaguelevelaward", {.lost = true});
    do {
        GuildHelper::Instance().EnterGuild();
        TakeReward();
        EXPECT_GT(BillModel::Instance().BillNumber(), std::exchange(bills, BillModel::Instance().BillNumber()));
        GuildHelper::Instance().GetGuildTipsInfo();          // the server lists it still
        Await([this] { return std::ranges::count(server.TakeRoutes(), "GET /api/guild/tips") > 0; });
        Frames(20, 0);
    } while (++weeks < 3 && GuildLeagueModel::Instance().NextReward());
    EXPECT_EQ(weeks, 2);
}

TEST_F(GuildBadLineTest, ALineIsSaidOnceAndInItsPlace) {
    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Play(0.5f);
    server.Fail("POST /api/chat/sendguildchat", {.lost = true});
    Say("First things first");
    Say("Then the soup");
    PlayUntil([this] { return Said().find("Then the soup") != std::string::npos; });
    Later(0);
    EXPECT_EQ(Count(Said(), "First things first"), 1);
    EXPECT_LT(Said().find("First things first"), Said().find("Then the soup"));
    EXPECT_EQ(At(field).Get<InputField>()->Text(), "");

    // The server has heard it, and stays silent: the player gets his words back, and says them once more.
    server.Fail("POST /api/chat/sendguildchat", {.lost = true, .times = 3});
    server.Fail("GET /api/chat/getguildchats", {.status = 500, .times = Fault::Always});
    Say("Anybody there?");
    EXPECT_EQ(Count(Said(true), "Anybody there?"), 1) << "he sees it at once";
    PlayUntil([this] { return At(field).Get<InputField>()->Text() == "Anybody there?"; });
    EXPECT_EQ(Count(Said(true), "Anybody there?"), 0);
    server.Mend();
    Say("Anybody there?");
    Await([this] { return Said().find("Anybody there?") != std::string::npos; });
    Later(0);
    EXPECT_EQ(Count(Said(), "Anybody there?"), 1);
}

// Ben plays on a device of his own: here only what he does there matters.
TEST_F(GuildBadLineTest, TwoPlayersOfOneGuildHearAndHelpEachOther) {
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
    PlayUntil([before] { return GuildModel::Instance().GuildInfo()->members_size() == before + 1; });   // among the members, too
    for (const char* route : {"POST /api/chat/sendguildchat", "GET /api/chat/getguildchats", "POST /api/guild/help"})
        server.Fail(route, {.lost = true, .times = Fault::Always, .every = 2});
    PlayUntil([this] { return Said().find("Is anybody real here?") != std::string::npos; });
    Say("I am!");
    PlayUntil([this] { return Said().find("I am!") != std::string::npos; });
    server.Mend();
    std::string heard;
    asBen([&] { heard = write("Then help me :)"); });
    EXPECT_EQ(Count(heard, "I am!"), 1);
    PlayUntil([this] { return Said().find("Then help me :)") != std::string::npos; });
    EXPECT_EQ(Count(Said(), "Is anybody real here?"), 1);
}

TEST_F(GuildBadLineTest, NobodyWaitsForAnAnswerWhoseWindowHasClosed) {
    Join();
    Tap("GuildMainUI/ToggleGroup/ChatToggle");
    Play(0.5f);
    server.Fail("POST /api/guild/sendhelp", {.held = true});
    Tap("GuildMainUI/__Body/ChatGroup/PlayerShowGroup/RequestAssistantButton");
    ASSERT_TRUE(Waits());
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    Play(1);
    EXPECT_FALSE(Waits());
    server.Mend();

    GuildHelper::Instance().EnterGuild(0);
    PlayUntil([this] { return Open("Guild/GuildMainUI") && !Waits(); });
    GuildInformationUIController::Open(GuildModel::Instance().GuildInfo());
    Play(1);
    server.Fail("POST /api/guild/leave", {.held = true});
    Tap("GuildInformationUI/__Panel/Guild/ExitButton");
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    ASSERT_TRUE(Waits());
    UIManager::Instance().CloseWindow("Guild/GuildInformationUI");
    Play(1);
    EXPECT_FALSE(Waits());
    EXPECT_NE(GuildModel::Instance().Gid(), 0u);
    server.Mend();
    PlayUntil([] { return GuildModel::Instance().Gid() == 0; });   // he has left all the same
}

TEST_F(GuildBadLineTest, AFoundedGuildIsPaidForOnceAndAnotherOneNot) {
    DiamondModel::Instance().SetDiamondNumber(100);
    Protocol::GuildBaseInfo about;
    about.set_name("Pancakes");
    struct {
        Fault fault;
        int left;
    } cases[] = {{{.error = 200}, 100}, {{.status = 500}, 100}, {{.lost = true}, 80}};
    for (auto& [fault, left] : cases) {
        server.Fail("POST /api/guild/create", fault);
        GuildHelper::Instance().Found(about);
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 80);
        Await([] { return !Waits() && (Open("Guild/GuildJoinCreate") || Open("Guild/GuildMainUI") || DiamondModel::Instance().DiamondNumber() == 100); });
        Play(1);
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), left);
    }
    EXPECT_NE(GuildModel::Instance().Gid(), 0u);
}

TEST_F(GuildBadLineTest, ALevelsPointsArriveAlsoTheNextDay) {
    Join();
    MapConfigManager::Instance().GetMapConfigSet(1);
    LevelCollection level;
    level.PrepareInit(1001, {}, 0, {}, {});
    LevelResult result(level);
    result.IsSuccess = true;
    server.Fail("POST /api/guild/committask", {.status = 500});
    GuildLeagueModel::Instance().SendInfo(result);
    Await([this] { return std::ranges::count(server.TakeRoutes(), "POST /api/guild/committask") > 0; });
    PlayUntil([this] { return std::ranges::count(server.TakeRoutes(), "POST /api/guild/committask") > 0; });
    std::string guild = Ask<Protocol::CQueryGuildInfo, Protocol::SQueryGuildInfo>();
    Protocol::SQueryGuildInfo read;
    ASSERT_TRUE(ReadMessageJson(guild, read));
    auto own = std::ranges::find_if(read.guild_info().members(), [](auto& member) { return member.base_info().uid() == Me(); });
    EXPECT_EQ(own->base_info().contribution(), 1u);
}
