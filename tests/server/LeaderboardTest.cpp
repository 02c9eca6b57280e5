#include "proto/leaderboard.pb.h"

#include "proto/activity.pb.h"
#include "proto/error_code.pb.h"
#include "tests/server/ServerPeer.h"

#include <gmock/gmock.h>

using namespace Tessaly::Network::API::Protocol;
using testing::ElementsAre;

namespace {

struct LeaderboardTest : ServerPeer {
    LeaderboardTest() {
        Files::MakeFolders(folder + "/seasons/activities");
        Files::Replace(folder + "/seasons/activities/endless.json",
                       R"({"run":604800,"reward":86400,"rivals":[{"uid":10101,"name":"Ole","top":100,"plays":3,"online":[0,24]}]})");
        server->SetTime(now);
        LogIn("phone");
        Ask("GET /api/activity/res_activity", CGetResActivities());
        season = Reply<SGetResActivities>().activities(0).activity_id();
    }

    int Send(const std::string& score) {
        CUpdateLeaderboard update;
        update.set_leaderboard_id(season);
        update.set_score(score);
        return Ask("POST /api/leaderboard", update);
    }
    // "1. 500 of #1"
    std::vector<std::string> Ranking(const std::string& route = "GET /api/leaderboard") {
        CListLeaderboard list;
        list.set_leaderboard_id(season);
        list.set_count(100);
        EXPECT_EQ(Ask(route, list), 0);
        auto reply = Reply<SListLeaderboard>();
        std::vector<std::string> lines;
        for (const LeaderboardEntry& each : reply.leaderboard_entries())
            lines.push_back(fmt::format("{}. {} of #{}", each.rank(), each.score(), each.player_id()));
        if (reply.has_me()) lines.push_back(fmt::format("me: {}", reply.me().rank()));
        return lines;
    }

    uint64_t now = 1799661600000;
    std::string season;
};

TEST_F(LeaderboardTest, PlayersAndRivalsAreRankedTogether) {
    ASSERT_EQ(LogIn("phone"), 0);
    EXPECT_THAT(Ranking(), ElementsAre(testing::MatchesRegex("1\\. [5-8][0-9] of #10101"))) << "there is a rival from the beginning";
    EXPECT_EQ(Send("500"), 0);
    EXPECT_EQ(Send("20"), 0) << "a lower score changes nothing";
    for (const char* wrong : {"", "-1", "5x", "99999999999"}) EXPECT_EQ(Send(wrong), PARAMETER_ERROR) << wrong;
    ASSERT_EQ(LogIn("tablet"), 0);
    EXPECT_EQ(Send("500"), 0);

    server->SetTime(now += 6 * 24 * 3600 * 1000ull);
    std::vector<std::string> ranking = Ranking();
    ASSERT_EQ(ranking.size(), 4u);
    EXPECT_EQ(ranking[0], "1. 500 of #1");
    EXPECT_EQ(ranking[1], "2. 500 of #2") << "equal scores get different ranks";
    EXPECT_THAT(ranking[2], testing::MatchesRegex("3\\. [0-9]+ of #10101"));
    EXPECT_EQ(ranking[3], "me: 2");
    EXPECT_THAT(Ranking("GET /api/leaderboard/friends"), ElementsAre("2. 500 of #2")) << "only the player, who has no friends";

    Start();
    server->SetTime(now += 36 * 3600 * 1000ull);
    EXPECT_EQ(Ranking().back(), "me: 2") << "the ranking stays until the rewards end, even if the server restarts";
    EXPECT_EQ(Send("900"), 0) << "a player who was offline has played in time";
    EXPECT_EQ(Ranking().back(), "me: 1");
    ASSERT_EQ(LogIn("phone"), 0);
    EXPECT_EQ(Send("900"), 0);
    EXPECT_EQ(Ranking().back(), "me: 2") << "the other player reached this score earlier";
    server->SetTime(now += 24 * 3600 * 1000ull);
    EXPECT_EQ(Send("900"), PARAMETER_ERROR) << "the rewards have ended";
}

// The ranking shows the name that players have given their chef, or that of their account if they haven't.
TEST_F(LeaderboardTest, TheRankingShowsTheChefsName) {
    ASSERT_EQ(LogIn("phone", [](CLogin& login) { login.set_facebook_token("dev-1001"); }), 0);
    EXPECT_EQ(Send("500"), 0);
    auto name = [this] {
        Ranking();
        return Reply<SListLeaderboard>().me().facebook_name();
    };
    EXPECT_EQ(name(), "Anna");
    server->SetProfile(session.player_id(), {.version = 1, .json = R"({"StorageCook":{"roleData":{"roleName":"Mia"}}})"});
    EXPECT_EQ(name(), "Mia");
}

// A player who signs in and keeps their progress must not be ranked under their former id as well.
TEST_F(LeaderboardTest, AbandonedPlayersAreNotRanked) {
    auto anna = [](CLogin& login) { login.set_facebook_token("dev-1001"); };
    ASSERT_EQ(LogIn("tablet", anna), 0);
    ASSERT_EQ(LogIn("phone"), 0);
    EXPECT_EQ(Send("500"), 0);
    ASSERT_EQ(LogIn("phone", anna), 0);
    EXPECT_EQ(Send("500"), 0);
    EXPECT_EQ(Ranking().back(), "me: 1");
    for (const char* device : {"phone", "tablet"}) ASSERT_EQ(LogIn(device, [](CLogin& login) { login.set_facebook_token("dev-1002"); }), 0);
    EXPECT_EQ(Send("400"), 0);
    EXPECT_EQ(Ranking().back(), "me: 2") << "Anna is still ranked, as somebody else has only signed in on her devices";
}

}   // namespace
