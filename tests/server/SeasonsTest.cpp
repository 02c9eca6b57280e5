#include "server/Seasons.h"

#include "engine/data/Files.h"
#include "proto/others.pb.h"
#include "server/GameRules.h"
#include "tests/Fixture.h"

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

TEST_F(SeasonsTest, EachFileRunsAgainAndAgainUnderNewNumbers) {
    EXPECT_TRUE(Find(1).empty());
    Write("a.json", R"({"run":100,"reward":50,"pause":50,"config":{"price":1}})");
    Write("b.json", "{");
    Write("c.json", R"({"run":1000})");
    ExpectLog(testing::HasSubstr("b.json"));
    std::vector<RunningSeason> first = Find(1000);
    ASSERT_EQ(first.size(), 2u) << "a broken one leaves the others alone";
    EXPECT_EQ(first[0].end, 1'100'000u);
    EXPECT_EQ(first[0].rewardEnd, 1'150'000u);

    Files::Delete(folder + "/activities/b.json");
    EXPECT_EQ(Find(1150)[0].id, first[0].id);
    EXPECT_EQ(Find(1150)[0].end, first[0].end) << "its times stand, whenever somebody asks";
    Write("a.json", R"({"run":100,"reward":50,"pause":50,"config":{"price":2}})");
    EXPECT_EQ(Find(1160)[0].end, first[0].end + 1) << "the game sees that something has changed";
    std::vector<RunningSeason> next = Find(1200);
    EXPECT_NE(next[0].id, first[0].id);
    EXPECT_EQ(next[0].start, 1'200'000u);
    EXPECT_EQ(next[1].id, first[1].id);
}

TEST_F(SeasonsTest, WhatCannotBeSentLeavesTheOthersAlone) {
    Write("a.json", "{}", "news");
    Write("b.json", R"({"config":{"IsAll":true}})", "news");
    ExpectLog(testing::HasSubstr("cannot be read"));
    std::string sent;
    Visit visit = At(1000);
    EXPECT_EQ(Answers::Find("CListAnnouncements")("", sent, visit), Answers::Error::SUCCESS);
    SListAnnouncements reply;
    ASSERT_TRUE(reply.ParseFromString(sent));
    ASSERT_EQ(reply.announcement_size(), 1);
    EXPECT_TRUE(reply.announcement(0).is_all());
}

}  // namespace
