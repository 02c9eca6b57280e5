// Whatever is lost on the way, a present arrives exactly once.
#include "engine/data/Preferences.h"
#include "game/boot/SDKEventsHandler.h"
#include "game/economy/CoinModel.h"
#include "game/economy/GiftController.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/services/DeepLinkPlugin.h"
#include "game/social/mail/MailClientModel.h"
#include "game/social/mail/MailController.h"
#include "game/ui/windows/UIManager.h"
#include "platform/DeepLinks.h"
#include "platform/SocialAccess.h"
#include "tests/game/social/SocialFixture.h"

using testing::HasSubstr;

namespace {

struct PresentsTest : SocialFixture {
    // The letter is here, and can be claimed.
    static bool CanClaim(const std::string& id) {
        auto letter = MailModel::Instance().Find(id);
        return letter && MailModel::MayClaim(*letter);
    }
    void Claim(const std::string& id) {
        MailModel::Instance().ClaimMail(id);
        Await([&] { return !MailModel::Instance().IsClaiming(id); });
    }
};

static void AwaitAnswer() {
    HttpPeer<>::Await([] { return !DeepLinkModel::Instance().IsClaiming(); });
}

TEST_F(PresentsTest, ALetterStaysUntilTheServerConfirmsTheClaim) {
    int before = Diamonds(), number = 0;
    for (const Fault& fault : {Fault{.status = 500}, Fault{.lost = true}, Fault{.empty = true}, Fault{.error = 1}}) {
        std::string id = fmt::format("letter{}", ++number);
        SCOPED_TRACE(id);
        SendLetter(id, "Hello", "Yours", 5);
        FetchLetters();
        ASSERT_TRUE(CanClaim(id));
        town.Fail("POST /api/mail/claim", fault);
        Claim(id);
        EXPECT_EQ(Diamonds(), before);
        EXPECT_TRUE(CanClaim(id));
        FetchLetters();
        ASSERT_TRUE(CanClaim(id)) << "even if the server has booked the claim";
        MailModel::Instance().ClaimMail(id);                 // two quick taps
        Claim(id);
        EXPECT_EQ(Diamonds(), before += 5);
        FetchLetters();
        EXPECT_FALSE(MailModel::Instance().Find(id));
    }
}

TEST_F(PresentsTest, ALetterWithAnUnknownRewardWaits) {
    SendLetter("letter", "Hello", "Yours", 5);
    town.Change([](Stores& stores) { stores.Of<Player>().Find(1)->mails.back().add_rewards()->set_reward_type("moonstone"); });
    FetchLetters();
    int before = Diamonds();
    Claim("letter");
    EXPECT_TRUE(CanClaim("letter"));
    EXPECT_EQ(Diamonds(), before);
}

TEST_F(PresentsTest, AKilledGameLosesNoPresent) {
    SendLetter("letter", "Hello", "Yours", 5);
    FetchLetters();
    town.Fail("POST /api/mail/claim", {.held = true});
    MailModel::Instance().ClaimMail("letter");
    Await([&] { return std::ranges::count(town.TakeRoutes(), "POST /api/mail/claim") > 0; });
    int before = Diamonds();
    RestartGame();
    town.ClearFaults();
    FetchLetters();
    ASSERT_TRUE(CanClaim("letter"));
    Claim("letter");
    EXPECT_EQ(Diamonds(), before + 5);
    Frames(3);
    RestartGame();
    FetchLetters();
    EXPECT_FALSE(CanClaim("letter"));
    EXPECT_EQ(Diamonds(), before + 5);
}

// Otherwise the next window in the lobby would open over the present, or below it.
TEST_F(PresentsTest, TheLobbyIsNotFreeWhileAPresentIsComing) {
    auto follow = [] { DeepLinkModel::Instance().OnWorking(DeepLinkEvent({{"couponId", "tram"}, {"route", "coupon"}})); };
    ASSERT_TRUE(CheckChainModel::IsLobbyFree());
    town.Fail("POST /api/coupon/claim", {.status = 500});
    follow();
    AwaitAnswer();
    Frames(2);
    EXPECT_TRUE(CheckChainModel::IsLobbyFree()) << "no present is coming";
    town.Fail("POST /api/coupon/claim", {.held = true});
    follow();
    Play(1);
    EXPECT_FALSE(CheckChainModel::IsLobbyFree());
    town.ClearFaults();
    AwaitAnswer();
    EXPECT_FALSE(CheckChainModel::IsLobbyFree());
    Frames(2);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/Coupon"));
    Play(0.5f);
    Pictures("coupon");
}

TEST_F(PresentsTest, ACouponPaysOnce) {
    Scene::Instance().Make("Events").Add<SDKEventsHandler>();
    DeepLinkPlugin::Instance();
    int before = Diamonds();
    auto follow = [&] {
        DeepLinks::Instance().Open("game://open?route=coupon&couponId=tram");
        Frames(2);
        AwaitAnswer();
    };
    town.Fail("POST /api/coupon/claim", {.lost = true});
    follow();
    EXPECT_EQ(Diamonds(), before);
    RestartGame();                                           // the coupon was kept for the next start
    DeepLinkModel::Instance().TryClaimCoupon();
    AwaitAnswer();
    EXPECT_EQ(Diamonds(), before + 2);
    EXPECT_FALSE(Preferences::Instance().Has(DeepLinkPlugin::lastQuery));
    Scene::Instance().Make("Events").Add<SDKEventsHandler>();
    DeepLinkPlugin::Instance();
    follow();
    EXPECT_EQ(Diamonds(), before + 2);
    ExpectLog(HasSubstr("it is not a link into the game"));
    DeepLinks::Instance().Open("file:///etc/passwd");
    DeepLinks::Instance().Open("game://open?route=coupon&couponId=none");
    Frames(2);
    AwaitAnswer();
    EXPECT_FALSE(Preferences::Instance().Has(DeepLinkPlugin::lastQuery)) << "the coupon should not be claimed again";
}

TEST_F(PresentsTest, ACouponLeavesItsLetterOpen) {
    SendLetter("letter", "Hello", "A <a href=game://open?route=coupon&couponId=tram>ticket</a> for you, and more to read", 5);
    FetchLetters();
    MailController::Open("letter", UIWindowType::PopupTip);
    DeepLinkModel::Instance().OnWorking(DeepLinkEvent({{"couponId", "tram"}, {"route", "coupon"}}));
    AwaitAnswer();
    Play(0.5f);
    Tap("Coupon/__Panel/Button");
    Play(0.5f);
    EXPECT_TRUE(CanTap("Mail/__Panel/Button"));
}

TEST_F(PresentsTest, ALongTextWithAPresentCanBeScrolled) {
    std::string words;
    for (int i = 0; i < 30; ++i) words += "Another line about soup. ";
    for (bool isLong : {false, true}) {
        GiftController::Open("Common/Coupon", {{static_cast<int>(BoostTypeEnum::E_Candy), 1}}, "Soup", isLong ? words : "Soup!");
        Frames(2);
        Node& page = At("Coupon/__Panel/Paper/Page");
        EXPECT_EQ(page.Find("Content")->Size().y > page.Size().y, isLong);
        UIManager::Instance().CloseWindow("Common/Coupon");
        Frames();
    }
}

TEST_F(PresentsTest, TwoCouponsTappedInARowBothPay) {
    Scene::Instance().Make("Events").Add<SDKEventsHandler>();
    DeepLinkPlugin::Instance();
    int diamonds = Diamonds(), coins = CoinModel::Instance().CoinNumberByWorldId(1);
    town.Fail("POST /api/coupon/claim", {.held = true});
    for (const char* coupon : {"tram", "soup"}) {
        DeepLinks::Instance().Open(fmt::format("game://open?route=coupon&couponId={}", coupon));
        Frames(2);
    }
    town.ClearFaults();
    AwaitAnswer();
    EXPECT_EQ(Diamonds(), diamonds + 2);
    EXPECT_EQ(CoinModel::Instance().CoinNumberByWorldId(1), coins + 75);
}

TEST_F(PresentsTest, TwoCouponsTappedOfflineBothPayLater) {
    Scene::Instance().Make("Events").Add<SDKEventsHandler>();
    DeepLinkPlugin::Instance();
    int diamonds = Diamonds(), coins = CoinModel::Instance().CoinNumberByWorldId(1);
    town.Fail("", {.lost = true, .times = Fault::Always});
    for (const char* coupon : {"tram", "soup"}) {
        DeepLinks::Instance().Open(fmt::format("game://open?route=coupon&couponId={}", coupon));
        Frames(2);
        AwaitAnswer();
    }
    town.ClearFaults();
    RestartGame();
    DeepLinkModel::Instance().TryClaimCoupon();              // as the loading screen does
    AwaitAnswer();
    EXPECT_EQ(Diamonds(), diamonds + 2);
    EXPECT_EQ(CoinModel::Instance().CoinNumberByWorldId(1), coins + 75);
}

// The player has played on another device, takes the coupon here before this device knows of that, and then chooses the other save.
TEST_F(PresentsTest, ACouponIsNotLostWithAReplacedSave) {
    std::string other = StorageManager::Instance().ToJson();
    int before = Diamonds();
    DeepLinkModel::Instance().OnWorking(DeepLinkEvent({{"couponId", "tram"}, {"route", "coupon"}}));
    AwaitAnswer();
    EXPECT_EQ(Diamonds(), before + 2);
    ASSERT_TRUE(StorageManager::Instance().Replace(other, StorageManager::Instance().LocalVersion + 9));
    Frames(3);
    RestartGame();
    DeepLinkModel::Instance().TryClaimCoupon();
    AwaitAnswer();
    EXPECT_EQ(Diamonds(), before + 2);
}

// Another player signs in before the answer comes, which isn't for them.
TEST_F(PresentsTest, ALateAnswerDoesNotPayAnotherPlayer) {
    int before = Diamonds();
    auto& player = StorageManager::Instance().GetStorage<StorageCommon>().PlayerId;
    uint64_t me = player;
    town.Fail("POST /api/coupon/claim", {.held = true});
    DeepLinkModel::Instance().OnWorking(DeepLinkEvent({{"couponId", "tram"}, {"route", "coupon"}}));
    player = me + 1;
    town.ClearFaults();
    AwaitAnswer();
    EXPECT_EQ(Diamonds(), before);
    for (uint64_t who : {me + 1, me}) {
        player = who;
        DeepLinkModel::Instance().TryClaimCoupon();
        AwaitAnswer();
        EXPECT_EQ(Diamonds(), who == me ? before + 2 : before);
    }
}

TEST_F(PresentsTest, LateLettersAreNotShownToAnotherPlayer) {
    SendLetter("letter", "Hello", "Yours", 5);
    town.Fail("GET /api/mail", {.held = true});
    Play(2.1f);
    MailModel::Instance().RequestMailList();
    Await([&] { return std::ranges::count(town.TakeRoutes(), "GET /api/mail") > 0; });
    auto& player = StorageManager::Instance().GetStorage<StorageCommon>().PlayerId;
    player = player + 1;
    MailModel::Instance().Clear();                           // the other player's save has been loaded
    town.ClearFaults();
    AwaitNoRequests();
    EXPECT_FALSE(MailModel::Instance().HasMails());
    FetchLetters();
    EXPECT_TRUE(MailModel::Instance().HasMails());
}

TEST_F(PresentsTest, AnEmptyCouponIsTriedAgainLater) {
    int before = Diamonds();
    town.Fail("POST /api/coupon/claim", {.empty = true});
    DeepLinkModel::Instance().OnWorking(DeepLinkEvent({{"couponId", "tram"}, {"route", "coupon"}}));
    AwaitAnswer();
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/CommonTextUI"));
    DeepLinkModel::Instance().TryClaimCoupon();
    AwaitAnswer();
    EXPECT_EQ(Diamonds(), before + 2);
}

// A coupon whose id can't be read is claimed only once.
TEST_F(PresentsTest, ABrokenCouponIsForgotten) {
    DeepLinkModel::Instance().OnWorking(DeepLinkEvent({{"couponId", "\xff\xfe"}, {"route", "coupon"}}));
    AwaitAnswer();
    town.TakeRoutes();
    DeepLinkModel::Instance().TryClaimCoupon();
    AwaitNoRequests();
    EXPECT_EQ(std::ranges::count(town.TakeRoutes(), "POST /api/coupon/claim"), 0);
    EXPECT_FALSE(DeepLinks::IsValid("game://open?route=coupon&couponId=\xff\xfe"));
}

TEST_F(PresentsTest, FriendsSendEnergyAndGetSome) {
    FBModel& friends = FBModel::Instance();
    friends.RequestFacebookFriendsList();
    AwaitNoRequests();
    EXPECT_EQ(std::ranges::count(town.TakeRoutes(), "GET /api/gift"), 0) << "the player hasn't signed in";
    Pass((23 * hour - Clock::Instance().UtcNow() % day + day) % day);   // late in the evening all friends have written
    SignIn();
    FetchFriends();
    ASSERT_EQ(friends.FBGifts().Size(), 8u) << "each friend sends energy and asks for some";
    EXPECT_EQ(friends.FBFriendsSendingTo().size(), 4u);
    town.Change([](Stores& stores) { stores.Of<Player>().Find(1)->gifts.front().set_sender_facebook_id("555"); });   // no friend any more
    FetchFriends();
    std::vector<std::string> sent, asked;
    for (auto& [id, gift] : friends.FBGifts()) (gift.asked ? asked : sent).push_back(id);

    PlayerSave().Energy = 0;
    for (const Fault& fault : {Fault{.lost = true}, Fault{.empty = true}}) {
        town.Fail("POST /api/gift/claim", fault);
        AwaitEvent<RefreshFriendMailEvent>([&] {
            for (int tap = 0; tap < 2; ++tap) friends.ClaimGift(sent[0], {});
        });
        EXPECT_EQ(PlayerSave().Energy, 0);
    }
    FetchFriends();
    for (int tap = 0; tap < 2; ++tap)
        for (const std::string& id : sent) friends.ClaimGift(id, {});
    Await([&] { return friends.FBGifts().Size() == 4; });
    EXPECT_EQ(PlayerSave().Energy, 4);
    EXPECT_EQ(PlayerSave().LastAcceptEnergyCount, 4);
    FetchFriends();
    EXPECT_EQ(friends.FBGifts().Size(), 4u) << "claimed presents should not come again";
    friends.ReplyGift(asked[0]);
    Await([&] { return friends.FBGifts().Size() == 3; });
    FetchFriends();
    EXPECT_EQ(friends.FBFriendsSendingTo().size(), 4u) << "friends who were helped can still be sent energy";

    AwaitEvent<SentToFriendGiftEvent>([&] { friends.AskGifts({"1002"}); });
    EXPECT_EQ(friends.FBFriendsAskingFor().size(), 3u);
    Pass(60'000);
    FetchFriends();
    EXPECT_EQ(friends.FBGifts().Size(), 4u) << "the friend who was asked should have sent energy within a minute";
    EXPECT_EQ(friends.FBFriendsAskingFor().size(), 3u);

    // So many presents can be taken in a day, and as many the next.
    PlayerSave().LastAcceptEnergyCount = GameConfigManager::Instance().GlobalConfig.FBFriendEnergyDailyClaimLimitation;
    auto claim = [&] {
        for (auto& [id, gift] : friends.FBGifts())
            if (!gift.asked) return friends.ClaimGift(id, {});
    };
    claim();
    AwaitNoRequests();
    EXPECT_EQ(PlayerSave().Energy, 4);
    Pass(day);
    claim();
    AwaitNoRequests();
    EXPECT_EQ(PlayerSave().LastAcceptEnergyCount, 1);

    SocialAccess::Instance().Logout({});             // nobody knows the player's friends
    FetchFriends();
    EXPECT_TRUE(friends.HasGifts());
    EXPECT_FALSE(friends.CheckIsNoReadHaveFriendGifts());
}

TEST_F(PresentsTest, ReturningPlayersFindALetter) {
    auto visit = [] { return CheckSteps::Run(CheckPlace::CheckCycleEnergy); };
    int coins = CoinModel::Instance().CoinNumberByWorldId(1);
    visit();
    Pass(2 * day);
    visit();
    EXPECT_EQ(CoinModel::Instance().CoinNumberByWorldId(1), coins);
    Pass(4 * day);
    visit();
    EXPECT_EQ(CoinModel::Instance().CoinNumberByWorldId(1), coins + 100);
    EXPECT_TRUE(PlayerSave().ClientMailSet.Empty());
    Play(0.5f);
    Pictures("letter-recall");
    Tap("MailClient/__Panel/Button");
    Play(3);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/MailClient"));
    for (int id : {1, 1, 7}) MailClientModel::Send(id);
    RestartGame();
    EXPECT_TRUE(MailClientModel::Trigger());
    EXPECT_EQ(CoinModel::Instance().CoinNumberByWorldId(1), coins + 300);
    EXPECT_FALSE(MailClientModel::Trigger());
}

}  // namespace
