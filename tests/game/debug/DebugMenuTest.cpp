#include "game/debug/DebugMenu.h"

#include "engine/ui/InputField.h"
#include "game/activity/fund/ThanksGivingFundActivityModel.h"
#include "game/debug/DebugTools.h"
#include "game/economy/DiamondModel.h"
#include "game/net/GameDay.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

struct DebugMenuTest : PlayerFixture {
    DebugMenuTest() { setenv("ORLENTA_DEBUG", "1", 1); }
    ~DebugMenuTest() override { unsetenv("ORLENTA_DEBUG"); }

    static constexpr const char* panel = "DebugMenu/__Panel/";
    void Run(const std::string& area, const std::string& title, const std::string& first = {}) {
        SCOPED_TRACE(title);
        if (!UIManager::Instance().GetUIWindow("Debug/Menu")) Tap("DebugTools/Menu");
        Play(0.5f);
        Tap(Cell("Areas", area));
        At(fmt::format("{}First", panel)).Get<InputField>()->SetText(first);
        Tap(Cell("Entries", title));
        Play(0.5f);
    }
    Node& Cell(const std::string& list, const std::string& title) {
        for (Label* label : At(fmt::format("{}{}/Content", panel, list)).GetAllBelow<Label>())
            if (label->Text() == title) return *label->Owner().Parent();
        ADD_FAILURE() << "there is no " << title;
        return At("UIRoot");
    }
};

TEST_F(DebugMenuTest, LeadsAnywhereAtOnce) {
    GameMain::Start();
    DebugTools::Start();
    GoOnUntil([] { return Level(); });
    Run("A running level", "Win it");
    GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
    BeGreeted([this] { GoOn(); });
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), 1002);

    Tap("DebugTools/Menu");
    Play(0.5f);
    Pictures("debug-menu");
    Run("Goods", "Gems", "7");
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 7);
    Run("Goods", "Gems", "many");
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 7) << "it asks for a number";
    Tap("Notice/__Panel/OkButton");
    int64_t now = GameDay::Now();
    Run("Clock", "Days later", "3");
    EXPECT_NEAR(static_cast<double>(GameDay::Now() - now), 3 * 86'400'000.0, 3'600'000);   // his time flies, and the server sets it right
    Tap("Notice/__Panel/OkButton");
    Run("Levels", "Play a level", "1012");
    GoOnUntil([] { return Level(); });
    EXPECT_EQ(Level()->LevelId, 1012);
    Pictures("debug-level");
}

// It has its files already, and a record of its own.
struct DebugSeasonTest : SeasonFixture {};
TEST_F(DebugSeasonTest, TheNextOneBeginsAtOnce) {
    Announce("activities/fund");
    Save().MaxLevel = 1020;
    Load();
    auto& fund = ThanksGivingFundActivityModel::Instance();
    Await([&] {
        ActivityModel::Instance().CheckActivityResState();
        return fund.IsActivityOpened();
    });
    std::string first = fund.ActivityId();
    DebugMenu::Search("Begin the next one").front()->run("fund", "");
    Frames(3);
    EXPECT_NE(fund.ActivityId(), first);
    EXPECT_TRUE(fund.IsActivityOpened());
}

}  // namespace
