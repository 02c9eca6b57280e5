#include "platform/Adverts.h"

#include "game/ads/AdLogicManager.h"
#include "game/ads/AdLogicModel.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/SecretUtils.h"
#include "game/economy/EnergyModel.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/offers/BuyEnergyController.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

using Video = RewardedVideoPositionEnum;
using Between = InterstitialEnumeration;

struct AdvertsTest : WindowFixture {
    AdvertsTest() {
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        PlayerSave().MaxLevel = 1020;
    }
    // 1 if the video was watched, 0 if not, -1 if there was none.
    int Watch(Video place) {
        int heard = -1;
        if (!rules.TryShowRewardedVideo(place, [&heard](bool watched) { heard = watched; })) return -1;
        Frames(2);
        return heard;
    }
    void Pass(int seconds) { Clock::Instance().SetUtc(Clock::Instance().UtcNow() + seconds * int64_t{1000}); }

    FakeAdverts& adverts = FakeAdverts::Use();
    AdLogicManager& rules = AdLogicManager::Instance();
};

TEST_F(AdvertsTest, ARetryContinuesAfterOneVideo) {
    struct {
        bool again;
        AdvertEnd end;
        int energy, windows;
    } cases[] = {{false, AdvertEnd::Watched, 1, 1}, {true, AdvertEnd::Watched, 1, 0}, {true, AdvertEnd::ClosedEarly, 0, 0}};
    for (auto& each : cases) {
        Pass(100);
        adverts.end = each.end;
        EnergyModel::Instance().SetEnergy(0);
        GameStaticMemberManager::Instance().IsRetryUINow = each.again;
        BuyEnergyController::Open();
        Play(0.5f);
        Tap("BuyEnergy/__Panel/ButtonGroup/VideoButton");
        Play(0.5f);
        EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), each.energy);
        EXPECT_EQ(UIManager::Instance().OtherUICount({}), each.windows);
        UIManager::Instance().CloseAllWindows();
    }
}

TEST_F(AdvertsTest, AVideoCountsOnlyIfItAppeared) {
    AdLogicModel& counts = AdLogicModel::Instance();
    struct {
        AdvertEnd end;
        bool ready;
        int heard, counted;
    } cases[] = {{AdvertEnd::NeverShown, true, 0, 0},
                 {AdvertEnd::Watched, false, -1, 0},
                 {AdvertEnd::ClosedEarly, true, 0, 1},
                 {AdvertEnd::Watched, true, 1, 2}};
    for (auto& each : cases) {
        adverts.end = each.end;
        adverts.ready = each.ready;
        EXPECT_EQ(Watch(Video::E_GameWin), each.heard);
        EXPECT_EQ(counts.GetRewardedVideoWatchCount(Video::E_GameWin), each.counted);
        Pass(100);
    }
}

TEST_F(AdvertsTest, EachPlaceHasADailyLimit) {
    int watched = 0;
    for (; Watch(Video::E_GameBoost) == 1; ++watched) Pass(31);
    EXPECT_EQ(watched, 2);
    EXPECT_FALSE(rules.ShouldShowRV(Video::E_GameBoost_Chance)) << "shares the limit";
    EXPECT_TRUE(rules.ShouldShowRV(Video::E_GameWin));
    EXPECT_FALSE(rules.ShouldShowRV(Video::E_MainScene)) << "this place has no row in the table";
    Pass(24 * 60 * 60);
    EXPECT_TRUE(rules.ShouldShowRV(Video::E_GameBoost_Chance));
    Watch(Video::E_GameBoost);
    EXPECT_FALSE(rules.ShouldShowRV(Video::E_GameBoost)) << "not again at once";
    Pass(-7 * 24 * 60 * 60);   // a clock that was ahead
    EXPECT_TRUE(rules.ShouldShowRV(Video::E_GameBoost));
    PlayerSave().MaxLevel = 1004;
    EXPECT_FALSE(rules.ShouldShowRV(Video::E_GameBoost)) << "too early in the game";
}

TEST_F(AdvertsTest, TheNextAdvertMustWait) {
    EXPECT_TRUE(rules.TryShowInterstitial(Between::E_ReturnChooseScene));
    Frames(2);
    EXPECT_FALSE(rules.TryShowInterstitial(Between::E_PopupClose));
    Pass(361);
    rules.specialOrder = true;
    EXPECT_FALSE(rules.TryShowInterstitial(Between::E_ReturnChooseScene));
    EXPECT_TRUE(rules.TryShowInterstitial(Between::E_ReturnChooseScene)) << "only one advert is skipped";
    Frames(2);
    rules.RecordBackgroundTime();
    Pass(29);
    EXPECT_FALSE(rules.ShouldShowInterstitial(Between::E_Background));
    Pass(2);
    EXPECT_TRUE(rules.ShouldShowInterstitial(Between::E_Background));
    Pass(361);
    PlayerSave().NoAdsBought = true;
    EXPECT_FALSE(rules.ShouldShowInterstitial(Between::E_ReturnChooseScene));
}

TEST_F(AdvertsTest, UnreadableTablesFromTheServerAreIgnored) {
    const std::string key = "ad/reward_video_group";
    struct {
        const char* text;
        int limit;
    } cases[] = {{R"({"configrewardad":[{"Id":1,"PlaceId":5,"UserGroup":1,"LimitPerDay":9}]})", 9}, {"null", 3}, {"{", 3}, {R"({"adstask":[{"UserClass":1},{"UserClass":1}]})", 3}};
    AllowLog(testing::HasSubstr("not used"));
    for (auto& each : cases) {
        Utils::SaveToLocal(key, each.text);
        AdLogicModel::Instance().GetRemoteConfig();
        EXPECT_EQ(AdLogicModel::Instance().GetRewardedVideoWatchCap(Video::E_GameWin), each.limit) << each.text;
        EXPECT_TRUE(RewardAdConfigManager::Instance().GetUserClassConfig(6)) << "the other tables must stay";
        EXPECT_EQ(Utils::ReadFromLocal(key).empty(), each.limit == 3);
        const AdConfig* row = AdLogicModel::Instance().AdConfig();
        AdLogicModel::Instance().GetRemoteConfig();
        EXPECT_EQ(AdLogicModel::Instance().AdConfig(), row) << "tables that are read again take more memory each time";
    }
}

TEST_F(AdvertsTest, ThreeCardsOfDifferentKindsHelpWithTheNextLevel) {
    AdvertisingBuffManager& help = AdvertisingBuffManager::Instance();
    for (int seed = 1; seed <= 50; ++seed) {
        Random::Instance().Seed(static_cast<uint64_t>(seed));
        auto cards = help.RoundConfigs(1 + seed % 3, true);
        for (int big = help.GetShowBigCount(), video = 0; video < 3; ++video) {
            std::set<int> kinds;
            for (const AdvertisingBuffConfig* card : cards) kinds.insert(card->buffGroup);
            EXPECT_EQ(kinds.size(), 3u);
            cards = help.RoundConfigs(1 + seed % 3, false);
            EXPECT_EQ(help.GetShowBigCount(), big = std::min(3, big + 1));
        }
        help.SetUseConfigs(cards);
    }
    EXPECT_TRUE(help.RoundConfigs(77, true).empty()) << "a restaurant without cards";

    help.HasGuestLimit = false;                      // then there are only two big cards
    help.RoundConfigs(1, true);
    for (int video = 0; video < 20; ++video) {
        auto before = help.Shown();
        EXPECT_FALSE(std::ranges::is_permutation(help.RoundConfigs(1, false), before)) << "the player has watched a video for other cards";
    }

    help.HasTimeLimit = false;
    std::set<int> useful;
    for (bool first : {true, false, false, false})
        for (const AdvertisingBuffConfig* card : help.RoundConfigs(4, first)) useful.insert(card->buffId);
    EXPECT_EQ(useful, (std::set{401, 405, 406})) << "no extra time without a limit, and no help for an item that is not there yet";
    EXPECT_FALSE(help.HasOtherCards()) << "a video would bring the same three";
    ClientMgr::Instance().IsMap99 = true;
    EXPECT_TRUE(help.HasOtherCards()) << "the holiday kitchen has every item";
    ClientMgr::Instance().IsMap99 = false;

    help.Debug_buffIDs("102_105_106");
    help.SetUseConfigs(help.RoundConfigs(1, true));
    EXPECT_EQ(help.GetCookTime(11).value, -2);
    EXPECT_TRUE(help.GetCookTime(12).ReduceTo);
    EXPECT_EQ(help.GetFoodPrice(3), 2);
    help.ClearInfo();
    EXPECT_EQ(help.GetFoodPrice(3), 0);
}

}  // namespace
