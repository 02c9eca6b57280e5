// A year of playing, a quarter in each test. Each day the player starts the game, answers the lobby's windows and leaves; once a week
// they win a level. Seasons take turns, each month has its pass, and nothing that the player owns gets lost.
#include "engine/data/Preferences.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/world/KeyModel.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

constexpr int quarter = 91;                          // days

struct YearOfVisitsTest : PlayerFixture, testing::WithParamInterface<int> {
    YearOfVisitsTest() {
        std::filesystem::copy("server/seasons", folder + "/seasons", std::filesystem::copy_options::recursive);
        pace = 1 / 20.0f;
    }

    // The player spends nothing.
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
    void StartAfterDays(int days) {
        Restart(days);
        GameMain::Start();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        Compare();
    }
    void Arrive() {
        for (const std::string& what : AnswerLobby([this] { GoOn(); })) ++windowsSeen[what];
    }
    void WinALevel() {
        GoOnUntil([] { return Level(); });
        WinAtOnce();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        Arrive();
    }

    std::map<std::string, int> goods;
    std::map<std::string, int> windowsSeen;          // number of times, by window
};

TEST_P(YearOfVisitsTest, BringsSomethingOftenAndTakesNothing) {
    SetClocks(Clock::Instance().UtcNow() + day / 2);
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1030);
    if (GetParam() > 0) StartAfterDays(GetParam() * quarter);   // after an absence
    for (int day = 1; day <= quarter && !HasFailure(); ++day) {
        SCOPED_TRACE(fmt::format("day {} of quarter {}", day, GetParam()));
        StartAfterDays(1);
        Arrive();
        if (day % 7 == 0) WinALevel();
        Compare();
    }
    // What must be downloaded first takes real time, and may come too late for these fast days.
    for (const char* what : {"DailyBonusUI", "BattlePassMainUI"}) EXPECT_TRUE(windowsSeen.contains(what)) << what;
    EXPECT_LT(Preferences::Instance().GetText("StorageData").size(), 100'000u);
}

INSTANTIATE_TEST_SUITE_P(Quarters, YearOfVisitsTest, testing::Range(0, 4));

}  // namespace
