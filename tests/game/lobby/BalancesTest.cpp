// Money comes in many ways, and is often booked long before it is seen. The counter on the screen rises when something lands, and falls
// when something is spent, whatever opens, closes or flies meanwhile.
#include "engine/ui/Label.h"
#include "game/core/EventManager.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EffectManager.h"
#include "game/economy/GiftController.h"
#include "game/economy/Presents.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/economy/TopUIController.h"
#include "game/level/offers/BuyEnergyController.h"
#include "game/lobby/MainUIController.h"
#include "game/meta/bonus/HourlyBonusController.h"
#include "game/net/SDKEvents.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/Orders.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct BalancesTest : LevelFixture {
    BalancesTest() {
        QuietLobby();
        EnterRestaurant(1001);
        MainUIController::Open()->Init(Scene().lvCollection);
        Play(0.5f);
    }
    static void Book(int gems) { CommonUtils::AddReward(DiamondReward, gems, {}); }
    static void Fly(int gems) { EffectManager::Instance().FlyReward(DiamondReward, gems, {}, 1); }

    static std::string Gems() {
        std::string shown;
        for (Node* root : ::Scene::Instance().Roots())
            for (TopUIController* bar : root->GetAllBelow<TopUIController>(false))
                if (Node* gems = bar->Owner().Find("TopDiamondUI"); bar->Owner().Shown() && gems->ActiveInTree())
                    shown += (shown.empty() ? "" : " and ") + gems->Find("Text")->Get<Label>()->Text();
        return shown;
    }
    // All numbers that stand still for a moment, while the player goes on wherever that is possible.
    std::string Rests() {
        std::string rests, shown;
        for (int frame = 0, since = 0; frame < 900; ++frame) {
            if (std::string now = Gems(); std::exchange(shown, now) != now) since = frame;
            if (frame == since + 12) rests += (rests.empty() ? "" : ", ") + shown;
            if (frame % 60 == 59 && UIManager::Instance().Front({}) != MainUIController::Instance()) Input::Instance().AddKey(Key::Escape);
            Frames(1);
        }
        return rests;
    }
};

}  // namespace

TEST_F(BalancesTest, CountersRiseWhenSomethingLands) {
    const RewardList twenty{{DiamondReward, 20}}, five{{DiamondReward, 5}};
    const struct {
        const char *way, *rests;
        std::function<void()> come;
    } ways[] = {
        {"without a flight", "120", [] { Book(20); }},
        {"booked before it flies", "100, 120", [] { Book(20), Fly(20); }},
        {"booked after it flies", "100, 120", [] { Fly(20), Book(20); }},
        {"two flights", "100, 120, 125", [this] { Book(20), Fly(20), Play(0.9f), Book(5), Fly(5); }},
        {"spent while something flies", "70, 90", [] { Book(20), Fly(20), DiamondModel::Instance().CostDiamond(30, {}); }},
        {"presents that wait for each other", "100, 120, 125", [&] { Book(25), Presents::Show(twenty), Presents::Show(five); }},
        {"several pages", "100, 125", [&] {
             Book(25);
             CommonGetRewardController::Open({{DiamondReward, 5}, {1, 1}, {2, 1}, {3, 1}, {4, 1}, {DiamondReward, 20}});
         }},
        {"a closed box", "100, 120", [&] { Book(20), RovaSprintOpenBoxUIController::Open(twenty); }},
        {"a letter", "100, 120", [&] { Book(20), GiftController::Open("Common/MailClient", twenty, "For you!"); }},
        {"a window that closes too early", "120", [&] {
             Book(20), CommonGetRewardController::Open(twenty), Play(1);
             UIManager::Instance().CloseWindow(CommonGetRewardController::Path);
         }},
    };
    for (auto& [way, rests, come] : ways) {
        DiamondModel::Instance().SetDiamondNumber(100);
        Play(1);
        come();
        EXPECT_EQ(Rests(), rests) << way;
    }
}

// The rewards' own bar leaves in the frame in which the next window opens.
TEST_F(BalancesTest, EachNumberIsShownOnce) {
    DiamondModel::Instance().SetDiamondNumber(100);
    BuyEnergyController::Open();
    auto fly = [] { CommonGetRewardTopController::Join({{DiamondReward, 5, {}}}, {}, true); };
    int frames = 0;
    for (fly(); UIRoot::Instance().UIEffect().GetBelow<TopUIController>(); ++frames) Frames();
    fly();
    Frames(frames - 1);
    HourlyBonusController::Open();
    Frames(2);
    EXPECT_FALSE(UIRoot::Instance().UIEffect().GetBelow<TopUIController>());
    EXPECT_EQ(Gems(), "100");
    ResourceAbsentUIModel::Instance().OpenAbsentTransition(201, 500, {});
    Frames(2);
    EXPECT_EQ(Gems(), "100");
    EXPECT_TRUE(At("ResourceAbsentUI/TopUI").Shown()) << "the one below is covered";
}

// The server's answer to a letter can come just then. The rewards' own bar would cover the lobby's shop.
TEST_F(BalancesTest, TheLobbysBarCountsAsSoonAsTheWindowHasGone) {
    HourlyBonusController::Open();
    Play(1);
    UIWindow& window = *UIManager::Instance().Front();
    const std::string path = window.WindowName();
    window.Close();
    while (UIManager::Instance().GetUIWindow(path)) Frames(1);
    EXPECT_EQ(TopUIController::Visible(), TopUIController::InsUi());
}

// The save that the player has chosen doesn't have them. A purchase is given to it again, and then shown once.
TEST_F(BalancesTest, PresentsOfAnotherSaveAreNotShown) {
    const char* const window = CommonGetRewardController::Path;
    const RewardList five{{DiamondReward, 5}};
    int answers = 0;
    for (int i = 0; i < 2; ++i) CommonGetRewardController::Open(five, [&] { ++answers; });   // the second one waits for the first
    Presents::Show(five);
    Orders::Instance().Give({.ShopItemId = 4, .Rewards = five});
    EventManager::Instance().Raise(ProfileReplacedEvent{});
    Play(0.5f);
    UIManager::Instance().CloseWindow(window);
    Play(1);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow(window));
    EXPECT_EQ(answers, 2);
    Orders::Instance().Give({.ShopItemId = 4, .Rewards = five});
    Play(0.5f);
    EXPECT_EQ(At("shopPurchase").FindBelow("Content")->Child(0)->GetBelow<Label>()->Text(), "5");
}
