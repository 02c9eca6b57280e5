// The days in which most of the game opens to a player, on a server that has just begun: all its seasons and sales are new to him.
#include "tests/game/boot/PlayerFixture.h"

namespace {

struct FirstDaysTest : PlayerFixture {
    FirstDaysTest() { std::filesystem::copy("server/seasons", folder + "/seasons", std::filesystem::copy_options::recursive); }

    void Start() {
        server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
        GameMain::Start();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI") || Level(); });
    }
    void Arrive() {
        std::vector<std::string> greetings = BeGreeted([this] { GoOn(); });
        EXPECT_LE(greetings.size(), 2u) << testing::PrintToString(greetings) << "before he can play";
        for (const std::string& each : greetings) {
            if (!presents.contains(each)) requests.push_back(each);
        }
    }

    // And lessons, and what his own wins have brought.
    const std::set<std::string> presents = {"a guide", "DailyBonusUI", "DailyTask", "Mail", "NewUpGradeUI", "WinStreakNewUI"};
    std::vector<std::string> requests;               // of a day
};

TEST_F(FirstDaysTest, LeaveHimTimeToPlay) {
    Start();
    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1009);
    for (int today = 1; today <= 4 && !HasFailure(); ++today) {
        SCOPED_TRACE(fmt::format("day {}", today));
        requests.clear();
        for (int visit = 0; visit < 2; ++visit) {    // he starts the game twice
            Restart(visit == 0 ? 1 : 0);
            Start();
            Arrive();
            for (int levels = 0; levels < 2; ++levels) {
                GoOnUntil([] { return Level(); });
                WinAtOnce();
                GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
                Arrive();
            }
        }
        EXPECT_LE(requests.size(), 3u) << testing::PrintToString(requests);
    }
}

}  // namespace
