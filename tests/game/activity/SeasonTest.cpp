// A season in the whole game, from the server's file to its end.
#include "game/activity/fund/ThanksGivingFundActivityModel.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

class SeasonTest : public PlayerFixture {
protected:
    static Node* Button() { return InLobby("FundButton"); }
};

TEST_F(SeasonTest, ASeasonAppearsRunsAndDisappears) {
    SetClocks(noon);
    PublishSeason(folder, "activities/fund", {{"[1,6]", "[]"}, {"[1011,0]", "[]"}});
    SkipIntroduction(1003);
    QuietLobby();
    GameMain::Start();
    GoToLobby();
    Await([this] {                                   // the game checks the season's files a second after the last one has come
        FastFrame();
        return Button();
    });
    Play(1.5f);
    Picture("season.png");
    const std::string window = "FundMainUI/__Panel/";
    Tap(*Button());
    Play(0.5f);
    Pictures("fund");
    Tap(window + "PurchaseButton");
    Play(0.1f);
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(0.5f);
    Tap(window + "ClaimButton");
    GoToLobby();
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("ActivityFund/FundMainUI") == nullptr);
    SetTime(noon + 2 * day);
    Play(1.2f);
    Tap(*Button());
    Play(0.5f);
    Picture("fund-third-day.png");
    auto claimed = [&] {
        Tap(window + "ClaimButton");
        GoToLobby();
        Tap(*Button());
        Play(0.5f);
        return At(window + "DescribeText").Get<Label>()->Text();
    };
    EXPECT_EQ(claimed(), "Well done! There's more tomorrow.");
    SetTime(noon + 6 * day);
    Play(1.2f);
    EXPECT_EQ(claimed(), "That was the last present. See you next time!");
    Picture("fund-last-day.png");

    SetTime(noon + 14 * day);                        // the season ends while its window is open
    Play(1.5f);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("ActivityFund/FundMainUI"));
    EXPECT_FALSE(Button());
    EXPECT_TRUE(CheckChainModel::IsLobbyFree());
    Picture("season-over.png");
}

}  // namespace
