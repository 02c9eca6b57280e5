/*
 * Tries the common loading of tables on a small set of soups. Load() takes the packed text by its
 * path and the remote one by its key; SoupTables::Read turns either into rows, an index and a
 * checked best soup. A remote text that fails is logged and the packed one is used, and if that
 * fails too, the tables loaded before stay.
 */
#include "game/config/ConfigManager.h"

#include "game/config/WorldConfigManager.h"
#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"
#include "tests/platform/RemoteValues.h"

struct Soup {
    int Id = 0, Price = 0;
    std::vector<int> Spices;
    ColumnList Columns() const;
};
COLUMNS(Soup, Id, Price, Spices)

namespace {

struct SoupTables {
    std::vector<Soup> Soups, Specials;
    OrderedMap<int, const Soup*> SoupsDic;
    Soup Best;

    // "soups" and "best" have to be there, "specials" may be absent. The index points into Soups,
    // so that table is read first.
    void Read(TableReader& file) {
        file.Table("soups", Soups);
        file.TableIfAny("specials", Specials);
        file.FirstRow("best", Best);
        file.Index("soups", Soups, &Soup::Id, SoupsDic);
        // A check of the game's own: a best row of {} has Price 0, and the whole text is refused.
        if (Best.Price < 1) file.Fail("the best soup has no price");
    }
};

struct SoupManager : ConfigManager<SoupManager, SoupTables> {
    static bool InitConfigs() { return Load("Configs/soup", "soup"); }
};

struct ConfigManagerTest : Fixture {
    std::string& remote = RemoteValues::Use()["soup"];

    ConfigManagerTest() {
        // Column names match in any case, "5" is read as a number and null as an empty list. Of
        // the two best rows the first counts, so the price is 9.
        Pack(R"({"soups":[{"id":1,"PRICE":"5","spices":null},{"Id":2}],"best":[{"Price":9},{"Price":3}]})");
    }
    static void Pack(const char* text) { PutTexts({{"Configs/soup", text}}); }
};

TEST_F(ConfigManagerTest, ARemoteTextReplacesThePackedOneAndRowsStayValid) {
    ASSERT_TRUE(SoupManager::InitConfigs());
    const SoupManager& soups = SoupManager::Instance();
    EXPECT_EQ(soups.Best.Price, 9);
    // Points into the first tables. It has to show the old price of 5 even after the next load.
    const Soup* kept = *soups.SoupsDic.Find(1);

    remote = R"({"soups":[{"Id":1,"Price":6}],"best":[{"Price":7}]})";
    ASSERT_TRUE(SoupManager::InitConfigs());
    EXPECT_EQ((*soups.SoupsDic.Find(1))->Price, 6);
    EXPECT_EQ(soups.SoupsDic.Size(), 1u);
    EXPECT_EQ(kept->Price, 5);
}

TEST_F(ConfigManagerTest, ABrokenRemoteTextIsNotUsed) {
    // The first text has 17 characters, so the fault is at column 18, just past its end. Row
    // numbers in the messages start at 0.
    for (auto [text, fault] : std::vector<std::pair<std::string, std::string>>{
             {R"({"soups":[{"Id":1)", "line 1, column 18: incomplete JSON"},
             {R"([1])", "soups is missing"},
             {R"({"soups":[{"Id":1},{"Id":"x"}],"best":[{"Price":7}]})", "soups[1] Id is not a number"},
             {R"({"soups":[{"Id":1},{"Id":1}],"best":[{"Price":7}]})", "soups has 1 twice"},
             {R"({"soups":[],"best":[]})", "best is missing"},
             {R"({"soups":[],"best":[{}]})", "the best soup has no price"}}) {
        ExpectLog("The remote config \"soup\" is not used: " + fault);
        remote = text;
        EXPECT_TRUE(SoupManager::InitConfigs());
        // Two soups are in the packed text, and in no remote one that could have been accepted
        // with this size.
        EXPECT_EQ(SoupManager::Instance().Soups.size(), 2u) << text;
    }
}

TEST_F(ConfigManagerTest, TheOldTablesStayIfNoTextIsValid) {
    ASSERT_TRUE(SoupManager::InitConfigs());
    ExpectLog("The tables \"Configs/soup\" cannot be read: soups is missing");
    // A failed load returns false and leaves Best as it was. An empty text counts as a missing
    // one.
    Pack("{}");
    EXPECT_FALSE(SoupManager::InitConfigs());
    ExpectLog("The tables \"Configs/soup\" cannot be read: it is missing or empty");
    Pack("");
    EXPECT_FALSE(SoupManager::InitConfigs());
    EXPECT_EQ(SoupManager::Instance().Best.Price, 9);
}

// Otherwise the game couldn't start after such a download.
TEST_F(ConfigManagerTest, ABrokenDownloadFallsBackToTheBuiltInTables) {
    PutTexts({{"Configs/WorldConfig/world", "{}"}});
    ExpectLog(testing::HasSubstr("\"Configs/WorldConfig/world\" cannot be read"));
    WorldConfigManager::InitConfigs();
    EXPECT_TRUE(WorldConfigManager::Instance().GetWorldConfig(1));
}

}  // namespace
