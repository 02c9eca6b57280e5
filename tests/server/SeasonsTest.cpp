#include "server/Seasons.h"

#include "engine/data/Files.h"
#include "server/GameRules.h"
#include "tests/Fixture.h"

namespace {

struct SeasonsTest : Fixture {
    std::vector<RunningSeason> Find(uint64_t seconds) {
        Visit visit{nullptr, rules.stores, rules.settings, seconds * 1000};
        return FindSeasons(visit, "activities");
    }
    void Write(const std::string& name, const std::string& text) const {
        Files::MakeFolders(folder + "/activities");
        Files::Replace(folder + "/activities/" + name, text);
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

}  // namespace
