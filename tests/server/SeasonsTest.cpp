#include "server/Seasons.h"

#include "engine/data/Files.h"
#include "engine/draw/Pixels.h"
#include "game/core/DateTime.h"
#include "proto/leaderboard.pb.h"
#include "proto/others.pb.h"
#include "server/GameRules.h"
#include "server/League.h"
#include "server/Pages.h"
#include "tests/Fixture.h"
#include "tests/SourceFolder.h"
#include "tests/Zone.h"

using namespace Tessaly::Network::API::Protocol;

namespace {

struct SeasonsTest : Fixture {
    Visit At(uint64_t seconds) { return {nullptr, rules.stores, rules.settings, seconds * 1000}; }
    std::vector<RunningSeason> Find(uint64_t seconds) {
        Visit visit = At(seconds);
        return FindSeasons(visit, "activities");
    }
    void Write(const std::string& name, const std::string& text, const std::string& kind = "activities") const {
        Files::MakeFolders(folder + "/" + kind);
        Files::Replace(folder + "/" + kind + "/" + name, text);
    }
    GameRules rules{"", {.seasons = folder}};
};

TEST_F(SeasonsTest, EachRunHasANewNumber) {
    EXPECT_TRUE(Find(1).empty());
    Write("a.json", R"({"run":100,"reward":50,"pause":50,"config":{"price":1}})");
    Write("b.json", "{");
    Write("c.json", R"({"run":1000})");
    ExpectLog(testing::HasSubstr("b.json"));
    std::vector<RunningSeason> first = Find(1000);
    ASSERT_EQ(first.size(), 2u) << "a broken file doesn't affect the others";
    EXPECT_EQ(first[0].end, 1'100'000u);
    EXPECT_EQ(first[0].rewardEnd, 1'150'000u);

    Files::Delete(folder + "/activities/b.json");
    EXPECT_EQ(Find(1149)[0].id, first[0].id);
    EXPECT_EQ(Find(1149)[0].end, first[0].end) << "the times stay the same for every request";
    Write("a.json", R"({"run":100,"reward":50,"pause":50,"config":{"price":2}})");
    EXPECT_EQ(Find(1149)[0].end, first[0].end + 1) << "a changed end tells the game that something has changed";
    EXPECT_EQ(Find(1160).size(), 1u) << "a season in its pause isn't sent";
    std::vector<RunningSeason> next = Find(1200);
    EXPECT_NE(next[0].id, first[0].id);
    EXPECT_EQ(next[0].start, 1'200'000u);
    EXPECT_EQ(next[1].id, first[1].id);
}

TEST_F(SeasonsTest, SeveralConfigsTakeTurns) {
    Write("a.json", R"({"run":50,"pause":50,"config":{"album":1}})");
    for (uint64_t time : {900, 1000}) Find(time);
    Write("a.json", R"({"run":50,"pause":50,"config":[{"album":1},{"album":2}]})");
    std::string story;
    for (uint64_t time : {1049, 1100, 1400}) story += Find(time).at(0).config["album"].AsPlainText();   // nobody came for two runs
    EXPECT_EQ(story, "121") << "a run keeps its config";

    // Players who have both albums must not wait for a third one until both have come again.
    Write("a.json", R"({"run":50,"pause":50,"config":[{"album":1},{"album":2},{"album":3}]})");
    for (uint64_t time : {1449, 1500, 1600, 1700, 1800}) story += Find(time).at(0).config["album"].AsPlainText();
    EXPECT_EQ(story, "12113213") << "a new config comes first";
}

// A player's progress and purchases in a season are stored under its number.
TEST_F(SeasonsTest, RunningSeasonsKeepTheirNumberAfterARestart) {
    Write("a.json", R"({"run":100})");
    auto find = [&](uint64_t seconds) {
        GameRules server{folder + "/kept", {.seasons = folder}};
        Visit visit{nullptr, server.stores, server.settings, seconds * 1000};
        uint64_t number = std::stoull(FindSeasons(visit, "activities").at(0).id);
        EXPECT_TRUE(server.stores.Save());
        return number;
    };
    uint64_t last = 0;
    for (uint64_t time = 1; time <= 12; ++time) {
        uint64_t number = find(time * 100);
        EXPECT_GT(number, std::exchange(last, number));
        EXPECT_EQ(find(time * 100 + 50), number);
    }
    Files::Delete(folder + "/kept");
    EXPECT_GT(find(1300), last) << "a new server must not reuse the old one's numbers, which saves may contain";
}

// Even if no request comes for weeks, no two of them run at once.
TEST_F(SeasonsTest, SeasonsWithAWaitTakeTurns) {
    Write("harvest.json", R"({"wait":0,"run":80,"reward":20,"pause":200})");
    Write("snow.json", R"({"wait":100,"run":80,"reward":20,"pause":200})");
    Write("spring.json", R"({"wait":200,"run":80,"reward":20,"pause":200})");
    Find(1000);
    std::string order;
    for (uint64_t now : {1000, 1099, 1100, 1250, 1310, 5150, 5250, 5299, 5300}) {
        std::vector<RunningSeason> running = Find(now);
        ASSERT_EQ(running.size(), 1u) << now;
        EXPECT_EQ(running[0].start / 1000 % 100, 0u);
        order += fmt::format("{} ", (running[0].start / 1000 - 1000) / 100);
    }
    EXPECT_EQ(order, "0 0 1 2 3 41 42 42 43 ");
}

// Announcements are spread over the week, so a season must always begin on the same weekday.
TEST_F(SeasonsTest, SeasonsOfWholeWeeksKeepTheirWeekday) {
    constexpr uint64_t monday = 1'609'113'600, day = 86'400;
    Write("feast.json", R"({"wait":"3d","run":"10d","pause":"4d"})");
    for (uint64_t first : {0, 2, 4, 6}) {            // the day of the first request
        GameRules server{"", {.seasons = folder}};
        auto starts = [&](uint64_t today) {
            Visit visit{nullptr, server.stores, server.settings, (monday + today * day + 3600) * 1000};
            std::vector<uint64_t> days;
            for (const RunningSeason& each : FindSeasons(visit, "activities")) days.push_back((each.start / 1000 - monday) / day);
            return days;
        };
        EXPECT_EQ(starts(first), first < 3 ? std::vector<uint64_t>{} : std::vector<uint64_t>{3}) << "a Thursday";
        EXPECT_EQ(starts(17), std::vector<uint64_t>{17}) << "and again two weeks later";
    }
}

// The clock was wrong for an evening. The player's progress in a season is stored under its number, so that must come back.
TEST_F(SeasonsTest, SeasonsContinueAfterAWrongClock) {
    Write("now.json", R"({"run":100})");
    Write("snow.json", R"({"wait":0,"run":80,"reward":20,"pause":200})");
    Write("spring.json", R"({"wait":100,"run":80,"reward":20,"pause":200})");
    auto running = [this](uint64_t seconds) {
        std::string all;
        for (const RunningSeason& season : Find(seconds)) all += fmt::format("{} {} {}, ", season.name, season.id, season.start / 1000);
        return all;
    };
    std::string before = running(1000);
    for (uint64_t wrong : {9050, 700}) {
        running(wrong);
        EXPECT_EQ(running(1050), before) << wrong;
    }
    EXPECT_THAT(running(1150), testing::HasSubstr("spring"));
}

// If the clock was ahead on the first evening, nobody has to wait until then.
TEST_F(SeasonsTest, AClockThatWasAheadDelaysNoSeason) {
    Write("harvest.json", R"({"wait":0,"run":80,"reward":20,"pause":200})");
    Write("snow.json", R"({"wait":100,"run":80,"reward":20,"pause":200})");
    Write("spring.json", R"({"wait":200,"run":80,"reward":20,"pause":200})");
    for (uint64_t now : {9050, 1050, 1150, 1250, 1350}) EXPECT_EQ(Find(now).size(), 1u) << now;
}

// Weeks later the time of that evening comes: the league, for one, would end within hours.
TEST_F(SeasonsTest, ARunFromAClockThatWasAheadIsNotContinued) {
    Write("now.json", R"({"run":100})");
    for (uint64_t now : {1000, 1350, 1050, 1100, 1200, 1300}) Find(now);
    EXPECT_EQ(Find(1400).at(0).start, 1'400'000u);
}

// A season is added to an old server: all pauses get longer by its days, and its "wait" is as long as the old cycle.
TEST_F(SeasonsTest, AnAddedSeasonOverlapsNoOther) {
    auto year = [this](int seasons) {
        for (int i = 0; i < seasons; ++i)
            Write(fmt::format("s{}.json", i), fmt::format(R"({{"wait":{},"run":80,"reward":20,"pause":{}}})", i * 100, (seasons - 1) * 100));
    };
    year(3);
    Find(1000);
    uint64_t now = 1130;
    for (int seasons : {4, 5, 6}) {
        Find(now);
        year(seasons);
        for (uint64_t end = now + 1730; now < end; now += 10) ASSERT_LE(Find(now).size(), 1u) << now;
    }
}

TEST_F(SeasonsTest, UnreadableTimesAreLogged) {
    for (const char* time : {"2w", "1.5d", "ten", "d"}) {
        Write("a.json", fmt::format(R"({{"run":"{}"}})", time));
        ExpectLog(testing::AllOf(testing::HasSubstr("a.json"), testing::HasSubstr(time)));
        EXPECT_TRUE(Find(1000).empty()) << time;
    }
}

// Whoever removes the "wait" of a season sees it begin at once, even if the server has already planned it for later.
TEST_F(SeasonsTest, ASeasonWithoutItsWaitBeginsAtOnce) {
    Write("moon.json", R"({"wait":1000,"run":100})");
    EXPECT_TRUE(Find(1000).empty());
    Write("moon.json", R"({"run":100})");
    EXPECT_EQ(Find(1001).size(), 1u);
}

// A picture has been corrected: games with the old one must learn of it.
TEST_F(SeasonsTest, GamesLearnOfAChangedBundle) {
    auto pack = [this](const std::string& bytes) {
        Files::MakeFolders(folder + "/android/v1/ui");
        Files::Replace(folder + "/android/v1/ui/fair.ab", bytes);
    };
    rules.settings.content = folder;
    Write("a.json", R"({"run":1000,"bundles":["ui/fair"]})");
    pack("old");
    RunningSeason before = Find(1000)[0];
    pack("new");
    RunningSeason after = Find(1001)[0];
    EXPECT_EQ(after.end, before.end + 1);
    EXPECT_NE(after.resources, before.resources);
    EXPECT_EQ(Find(1002)[0].end, after.end);
}

// Made-up people play by the player's clock. It is put back an hour at the end of summer, and more when the player flies west.
TEST_F(SeasonsTest, NobodyLosesPointsWhenTheClockIsPutBack) {
    std::string rivals;
    for (int uid = 1; uid <= 20; ++uid)
        rivals += fmt::format(R"({}{{"uid":{},"top":9000,"plays":200,"online":[0,24]}})", uid > 1 ? "," : "", uid);
    Write("endless.json", R"({"run":"7d","rivals":[)" + rivals + "]}");
    Write("week.json", R"({"run":"7d"})", "league");
    rules.settings.people = People::Tables(SourceFolder() + "/server/people");
    Player& player = rules.stores.Of<Player>().Add();
    auto points = [&](const DateTime& time) {
        Visit visit{&player, rules.stores, rules.settings, static_cast<uint64_t>(time.ToMilliseconds())};
        CListLeaderboard list;
        list.set_leaderboard_id(FindSeasons(visit, "activities").at(0).id);
        list.set_count(100);
        std::string sent;
        EXPECT_EQ(Answers::Find("CListLeaderboard")(list.SerializeAsString(), sent, visit), Answers::Error::SUCCESS);
        SListLeaderboard reply;
        EXPECT_TRUE(reply.ParseFromString(sent));
        std::vector<uint64_t> all;
        for (const LeaderboardEntry& each : reply.leaderboard_entries()) all.push_back(each.score());
        const League* league = FindLeague(visit);
        for (const Guild& each : Guilds(visit)) all.push_back(PointsOf(visit, each, *league));
        return all;
    };
    Zone berlin("CET-1CEST,M3.5.0,M10.5.0/3");
    points({2029, 10, 25, 12});
    std::vector<uint64_t> summer = points({2029, 10, 28, 0, 59, 59});
    EXPECT_GT(summer.size(), 30u);
    EXPECT_EQ(points({2029, 10, 28, 1}), summer);
    Zone::Set("HST10");
    EXPECT_EQ(points({2029, 10, 28, 1}), summer);
}

TEST_F(SeasonsTest, AnInvalidAnnouncementDoesNotAffectTheOthers) {
    Write("a.json", "{}", "news");
    Write("b.json", R"({"config":{"IsAll":true}})", "news");
    Write("c.json", R"({"ended":true,"config":{"IsAll":true}})", "news");
    ExpectLog(testing::HasSubstr("news/a.json"));
    std::string sent;
    Visit visit = At(1000);
    EXPECT_EQ(Answers::Find("CListAnnouncements")("", sent, visit), Answers::Error::SUCCESS);
    SListAnnouncements reply;
    ASSERT_TRUE(reply.ParseFromString(sent));
    ASSERT_EQ(reply.announcement_size(), 1);
    EXPECT_TRUE(reply.announcement(0).is_all());
}

TEST_F(SeasonsTest, ConfigsAndPicturesAreReadOnRequest) {
    rules.settings.address = "http://here";
    auto config = [this](const std::string& name) {
        CGetConfig request;
        request.set_route(name);
        std::string sent;
        Visit visit = At(1);
        EXPECT_EQ(Answers::Find("CGetConfig")(request.SerializeAsString(), sent, visit), Answers::Error::SUCCESS);
        SGetConfig reply;
        EXPECT_TRUE(reply.ParseFromString(sent));
        return reply.config().json();
    };
    EXPECT_EQ(config("common"), "{}");
    Write("common.json", R"({"open":true,"pages":["/page","a/b"]})", "configs");
    EXPECT_EQ(config("common"), R"({"open":true,"pages":["http://here/page","a/b"]})");
    Write("common.json", R"({"open":false})", "configs");
    EXPECT_EQ(config("common"), R"({"open":false})");
    Write("default.json", "{ }", "configs");
    EXPECT_EQ(config(""), "{ }");
    Files::Replace(folder + "/secret.json", "[1]");
    EXPECT_EQ(config("../secret"), "{}");

    auto picture = [this](const std::string& path) {
        Visit visit = At(1);
        std::optional<WebPage> page = FindPage(path, {}, false, visit);
        return page ? Pixels::DecodeUntrusted(page->content) : std::nullopt;
    };
    Write("dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='6'><rect width='8' height='6'/></svg>", "pictures");
    ASSERT_TRUE(picture("/pictures/dot.png"));
    EXPECT_EQ(picture("/pictures/dot.png")->width, 8);
    EXPECT_FALSE(picture("/pictures/line.png"));
    EXPECT_FALSE(picture("/pictures/../pictures/dot.png"));
}

}  // namespace
