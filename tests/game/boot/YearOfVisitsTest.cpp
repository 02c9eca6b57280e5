// A year in Orlenta. Each day somebody starts the game, is greeted, and goes again; on Sundays he also wins a level. Seasons take turns,
// each month has its pass, never do more than two things keep him from playing, and what he has got stays his.
#include "game/activity/framework/ActivityEntityBaseModel.h"
#include "game/activity/framework/EActivityType.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/KeyModel.h"
#include "game/save/StorageManager.h"
#include "tests/game/boot/PlayerFixture.h"

#include <set>

namespace {

struct YearOfVisitsTest : PlayerFixture {
    YearOfVisitsTest() {
        std::filesystem::copy("server/seasons", folder + "/seasons", std::filesystem::copy_options::recursive);
        pace = 1 / 20.0f;
    }

    // He spends nothing.
    static std::map<std::string, int> Owned() {
        std::map<std::string, int> goods{{"gems", DiamondModel::Instance().DiamondNumber()}, {"coins", CoinModel::Instance().CoinNumber()},
                                         {"bills", BillModel::Instance().BillNumber()}, {"keys", KeyModel::Instance().KeyCount()}};
        for (auto& [boost, count] : PlayerSave().BoostsData) goods["boost " + boost] = count;
        for (auto& [type, parts] : PlayerSave().RoleData.OwnedParts) goods["clothes of type " + type] = static_cast<int>(parts->Parts.Size());
        return goods;
    }
    void Keep() {
        for (auto& [name, count] : std::exchange(goods, Owned())) EXPECT_GE(goods[name], count) << name;
    }
    void StartTheNextDay() {
        ++today;
        Restart(1);
        server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
        GameMain::Start();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        Keep();
    }
    void BeGreetedAndAnswer() {
        std::vector<std::string> greetings = BeGreeted([this] { GoOn(); });
        EXPECT_LE(greetings.size(), 2u) << testing::PrintToString(greetings);
        for (const std::string& each : greetings) ++opened[each];
    }
    void WinALevel() {
        GoOnUntil([] { return Level(); });
        WinAtOnce();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        BeGreetedAndAnswer();
    }

    int today = 0;
    std::map<std::string, int> goods, opened;
};

TEST_F(YearOfVisitsTest, BringsSomethingOftenAndTakesNothing) {
    Clock::Instance().SetUtc(Clock::Instance().UtcNow() + 12 * 3'600'000LL);
    server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1030);
    int days = std::getenv("DAYS") ? std::atoi(std::getenv("DAYS")) : 365;
    while (today < days && !HasFailure()) {
        StartTheNextDay();
        SCOPED_TRACE(today);
        BeGreetedAndAnswer();
        if (today % 7 == 0) WinALevel();
        Keep();
    }
    for (auto& [what, times] : opened) fmt::print("{} {}\n", times, what);
    EXPECT_EQ(today, days);
}

}  // namespace
