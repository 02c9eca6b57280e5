#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "tests/Fixture.h"
#include "tests/game/save/FullSave.h"

namespace {

class SavedTest : public Fixture {
protected:
    StorageManager& manager = StorageManager::Instance();
    StorageCook cook;

    // What a change reports: by how much the version rises, and what it asks for.
    std::string Report(const std::function<void()>& change) {
        uint64_t before = manager.LocalVersion;
        manager.SyncForce = manager.SyncForceRemote = false;
        change();
        return std::to_string(manager.LocalVersion - before) + (manager.SyncForce ? " save" : "") + (manager.SyncForceRemote ? " upload" : "");
    }
    static std::string Text(const StorageBase& record) {
        std::string text;
        WriteSave(record, AbsentTexts::LeftOut, text);
        return text;
    }
    static std::string Read(StorageBase& record, std::string_view json) {
        ReadContext context{.lenient = false};
        bool whole = ReadSave(record, JsonDocument::Parse(json)->Root(), context);
        EXPECT_EQ(whole, context.problem.empty());
        return context.problem;
    }
};

TEST_F(SavedTest, ChangesAreReported) {
    auto& mails = cook.ClientMailSet;
    auto& boosts = cook.BoostsData;
    struct Case {
        const char* what;
        std::function<void()> change;
        const char* report;
    };
    for (auto& [what, change, report] : std::vector<Case>{
             {"number", [&] { cook.LastLevel = 5; }, "1"},
             {"same number", [&] { cook.LastLevel = 5; }, "0"},
             {"forced", [&] { cook.Energy += 3; }, "1 save"},
             {"uploaded", [&] { cook.RoleData.RoleName = "Ann"; }, "1 save upload"},
             {"same text", [&] { cook.RoleData.RoleName = "Ann"; }, "0"},
             {"absent text", [&] { cook.ConfigScheme = std::nullopt; }, "1"},
             {"map: new key", [&] { boosts.Set("1", 0); }, "1 save"},
             {"map: same value", [&] { boosts.Set("1", 0); }, "0"},
             {"map: absent key removed", [&] { boosts.Remove("2"); }, "1 save"},
             {"map: record added", [&] { cook.SaleData.GetOrAdd("a"); }, "1"},
             {"map: record asked for", [&] { cook.SaleData.GetOrAdd("a"); }, "0"},
             {"list: items", [&] { mails.AddRange({4, 5, 6}); }, "1"},
             {"list: no items", [&] { mails.AddRange({}); }, "1"},
             {"list: same item", [&] { mails.Set(1, 5); }, "0"},
             {"list: absent item removed", [&] { mails.Remove(9); }, "1"},
             {"list: wrong index", [&] { EXPECT_THROW(mails.RemoveAt(3), std::out_of_range); }, "0"},
             {"list: removed", [&] { mails.RemoveAt(0); }, "1"},
             {"owned part", [&] { cook.RoleData.OwnedParts.GetOrAdd(3); }, "1 save upload"},
             {"cleared", [&] { cook.RoleData.OwnedSuit.Clear(); }, "1 save upload"},
             {"record cleared", [&] { cook.MapFurniture.GetOrAdd(1).Clear(); }, "6 save"},
         })
        EXPECT_EQ(Report(change), report) << what;
    EXPECT_EQ(mails[0] + mails[1] * 10, 65);
}

TEST_F(SavedTest, TheStoredFormNeverChanges) {
    StorageCommon common;
    auto save = JsonDocument::Parse(FullSave());
    ASSERT_TRUE(save);
    EXPECT_EQ(Report([&] {
        EXPECT_EQ(Read(common, (*save)["StorageCommon"].Write()), "");
        EXPECT_EQ(Read(cook, (*save)["StorageCook"].Write()), "");
    }), "0");
    EXPECT_EQ(R"({"StorageCommon":)" + Text(common) + R"(,"StorageCook":)" + Text(cook) + "}", FullSave());
}

TEST_F(SavedTest, UnreadableMembersAreSkipped) {
    cook.SpinData.Id.Add(7);
    cook.ConfigScheme = "b";
    EXPECT_EQ(Read(cook, R"({"energy":"much","coin":{"islandId_1":{"_vc0":0,"_vc1":8},"islandId_2":5},"configScheme":null,"unknown":1,
                             "spinData":{"id":[1,"x",3]},"rewardsData":{"z":1,"b":{},"a":2},"maxLevel":3e99,"lastLevel":1004})"),
              "energy is not a number");
    EXPECT_EQ(cook.Energy, 0);
    EXPECT_EQ(cook.MaxLevel, 0);
    EXPECT_EQ(cook.LastLevel, 1004);
    EXPECT_EQ(cook.ConfigScheme, "b");
    EXPECT_EQ(cook.Coin.Find("islandId_1")->GetValue(), 8);
    EXPECT_EQ(Text(cook.SpinData), R"({"id":[7,1,0,3],"time":[],"haveFirst":false,"isOpenMode":[]})");
    std::string rewards;
    for (auto& [id, count] : cook.RewardsData) rewards += id + std::to_string(count);
    EXPECT_EQ(rewards, "z1a2");
    EXPECT_TRUE(Text(cook).ends_with(R"(,"unknown":1})")) << "a newer game may know it";
}

TEST_F(SavedTest, ReferencesToRecordsStayValid) {
    auto& map = cook.UpgradeData.MapUpgradeData.GetOrAdd("3");
    auto& level = map.LevelResults.GetOrAdd("3001");
    level.Success = true;
    cook.Clear();
    EXPECT_TRUE(cook.UpgradeData.MapUpgradeData.Empty());
    Read(cook, R"({"upgradeData":{"mapUpgradeData":{"4":{},"3":{"levelResults":{"3001":{"time":9}}}}}})");
    EXPECT_EQ(&map, cook.UpgradeData.MapUpgradeData.Find("3"));
    EXPECT_EQ(&level, map.LevelResults.Find("3001"));
    EXPECT_EQ(level.Time, 9);
    EXPECT_FALSE(level.Success);
}

TEST_F(SavedTest, AbsentTextsAreNullOrLeftOut) {
    StorageMarketing marketing;
    marketing.Tracker = marketing.ClickLabel = std::nullopt;
    marketing.Network = "n";
    std::string text;
    WriteSave(marketing, AbsentTexts::Null, text);
    EXPECT_EQ(text, R"({"tracker":null,"network":"n","campaign":"","adGroup":"","creative":"","clickLabel":null})");
    EXPECT_EQ(Text(marketing), R"({"network":"n","campaign":"","adGroup":"","creative":""})");
}

TEST_F(SavedTest, BalancesAreExact) {
    auto& coins = cook.Coin.GetOrAdd("islandId_1");
    for (int value : {1, 239, 16'777'216, 16'777'217, 50'000'003, INT32_MAX, 0}) {
        for (int i = 0; i < 100; ++i) {
            coins.SetValue(i % 2);
            coins.SetValue(value);
            ASSERT_EQ(coins.GetValue(), value);
        }
        EXPECT_EQ(Report([&] { coins.SetValue(value); }), "0");
    }
    EXPECT_EQ(Report([&] { coins.SetValue(-5); }), "0");
    cook.VavorevDiamond.SetValue(20);
    EXPECT_NE(Report([&] { cook.Clear(); }), "0");
    EXPECT_EQ(cook.VavorevDiamond.GetValue(), 0);
    Read(coins, R"({"_vc0":0.0625,"_vc1":2})");
    EXPECT_EQ(coins.GetValue(), 2) << "halves are rounded to even";
    Read(coins, R"({"_vc0":0,"_vc1":-2147483648})");
    EXPECT_EQ(coins.GetValue(), 0) << "a balance is never negative";
}

}  // namespace
