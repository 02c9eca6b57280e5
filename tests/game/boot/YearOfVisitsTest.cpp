// A year in Orlenta, a quarter in each test. Each day somebody starts the game, is greeted, and goes again; on Sundays he also wins a
// level. Seasons take turns, each month has its pass, and what he has got stays.
#include "engine/data/Preferences.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/KeyModel.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

constexpr int quarter = 91;                          // days

struct YearOfVisitsTest : PlayerFixture, testing::WithParamInterface<int> {
    YearOfVisitsTest() {
        std::filesystem::copy("server/seasons", folder + "/seasons", std::filesystem::copy_options::recursive);
        pace = 1 / 20.0f;
    }

    // He spends nothing.
    static std::map<std::string, int> Owned() {
        std::map<std::string, int> goods{{"gems", DiamondModel::Instance().DiamondNumber()}, {"coins", CoinModel::Instance().CoinNumber()},
                                         {"bills", BillModel::Instance().BillNumber()}, {"keys", KeyModel::Instance().KeyCount()}};
        for (auto& [boost, count] : Save().BoostsData) goods["boost " + boost] = count;
        for (auto& [type, parts] : Save().RoleData.OwnedParts) goods[fmt::format("clothes of type {}", type)] = static_cast<int>(parts->Parts.Size());
        return goods;
    }
    void Compare() {
        for (auto& [name, count] : std::exchange(goods, Owned())) EXPECT_GE(goods[name], count) << name;
    }
    void ComeBack(int days) {
        Restart(days);
        GameMain::Start();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        Compare();
    }
    void Arrive() {
        for (const std::string& what : BeGreeted([this] { GoOn(); })) ++met[what];
    }
    void WinALevel() {
        GoOnUntil([] { return Level(); });
        WinAtOnce();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        Arrive();
    }

    std::map<std::string, int> goods;
    std::map<std::string, int> met;                  // and how often
};

TEST_P(YearOfVisitsTest, BringsSomethingOftenAndTakesNothing) {
    SetClocks(Clock::Instance().UtcNow() + day / 2);
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1030);
    if (GetParam() > 0) ComeBack(GetParam() * quarter);      // he was away
    for (int day = 1; day <= quarter && !HasFailure(); ++day) {
        SCOPED_TRACE(fmt::format("day {} of quarter {}", day, GetParam()));
        ComeBack(1);
        Arrive();
        if (day % 7 == 0) WinALevel();
        Compare();
    }
    // What has to be downloaded first comes in real time, and may miss somebody whose days fly.
    for (const char* what : {"DailyBonusUI", "BattlePassMainUI"}) EXPECT_TRUE(met.contains(what)) << what;
    EXPECT_LT(Preferences::Instance().GetText("StorageData").size(), 100'000u);
}

INSTANTIATE_TEST_SUITE_P(Quarters, YearOfVisitsTest, testing::Range(0, 4));

}  // namespace
