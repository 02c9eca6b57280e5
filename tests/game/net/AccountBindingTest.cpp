/*
 * Links a player's game to an account of the social network, and unlinks it, against a game server
 * that the test runs itself. An action goes from AccountManager to the sign-in sheet, where a test
 * taps an entry of social.json, then to the server, and its outcome comes back through a callback
 * and in StorageCommon. Answer drives this path frame by frame; Bind and Login build on it. Files
 * and faults have to be in place before the tap that needs them.
 */
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "game/core/EventManager.h"
#include "game/net/AccountManager.h"
#include "game/net/FacebookManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/ui/windows/WaitingManager.h"
#include "platform/AppleAccess.h"
#include "platform/SocialAccess.h"
#include "server/Player.h"
#include "tests/game/net/ServerFixture.h"
#include "tests/game/ui/WindowFixture.h"

using testing::ElementsAre;

namespace {

// Anna and Ben have accounts of the social network, and can sign in to them on this machine.
class AccountBindingTest : public ServerFixture {
protected:
    // The member network is built before this body runs, so its address is known here.
    AccountBindingTest() { UseNetwork(); }

    static AccountManager& Account() { return AccountManager::Instance(); }
    static StorageCommon& Common() { return StorageManager::Instance().GetStorage<StorageCommon>(); }
    void UseNetwork() { ConfigurationController::Instance().UseServer(network.Address(), "test"); }

    // Returns the outcome: "true" or "false". Taps `button` on the sheet that opens, if given.
    using Ask = std::function<void(std::function<void(bool)>)>;
    // The callback must come after the call and exactly once: an early answer fails right after
    // ask, and the three extra frames at the end let a second one show up.
    std::string Answer(const Ask& ask, const std::string& button = "") {
        std::vector<std::string> answers;
        ask([&](bool success) { answers.push_back(success ? "true" : "false"); });
        EXPECT_TRUE(answers.empty()) << "answered inside the call";
        Frames();
        if (!button.empty()) Tap("AwaySheet/Panel/" + button);
        Await([&] { return !answers.empty(); });
        Frames(3, 0);
        EXPECT_EQ(answers.size(), 1u);
        return answers.empty() ? "none" : answers[0];
    }
    std::string Bind(const std::string& button) {
        return Answer([](auto done) { Account().BindFacebook(Account(), done); }, button);
    }
    std::string Login() {
        return Answer([](auto done) { Account().Login(Account(), done); });
    }

    // Choices count from 1 in the order of social.json, so this is Anna only as long as her entry
    // comes first.
    const std::string anna = "List/Content/Choice1";
    // The lambda writes the accounts while this member is being built. Anna's friend 7 has no
    // entry, so her list of friends in the game must come out as Ben alone.
    GameServer network{{.secret = "test", .accounts = [this] {
        std::string file = folder + "/social.json";
        Files::Replace(file, R"([{"id":"1001","name":"Anna","email":"anna@example.org","token":"dev-1001","friends":["1002","7"]},
                                 {"id":"1002","name":"Ben","token":"dev-1002"}])");
        return file;
    }()}};
};

TEST_F(AccountBindingTest, ALinkedPlayerIsNotAskedToSignInAgain) {
    LoadTexts();
    ASSERT_TRUE(LogIn());
    auto tapAccount = [this] {
        UIManager::Instance().CloseAllWindows();
        UIManager::Instance().OpenWindow("Common/Set", UIWindowType::Normal);
        Play(0.5f);
        Tap("Set/__Panel/Player/AccountButton");
        Play(0.5f);
        return UIManager::Instance().Front()->WindowName();
    };
    EXPECT_EQ(tapAccount(), "Common/FBLoginFirst");
    ASSERT_EQ(Bind(anna), "true");
    EXPECT_EQ(tapAccount(), "Common/Set");
    Pictures("linked");
}

// On phones that have a sign-in of their own.
TEST_F(AccountBindingTest, ThePlayerMayCloseThePhonesSignIn) {
    struct Closed : AppleAccess {
        bool Supported() override { return true; }
        void Login(const Permissions&, Answer answer) override {
            MainLoop::Instance().Post([answer] { answer(std::nullopt, {kErrorUserCanceled, 0, "closed"}); });
        }
    };
    AppleAccess::Use(std::make_unique<Closed>());
    ConnectUIController::Open();
    Play(0.5f);
    Tap("ConnectUI/__Panel/Ways/IphoneButton");
    Play(0.5f);
    EXPECT_TRUE(CanTap("ConnectUI/__Panel/Ways/IphoneButton")) << "neither a notice nor the waiting overlay covers it";
}

// The player needn't wait for an answer that nobody shows any more.
TEST_F(AccountBindingTest, ClosingTheWindowEndsTheWait) {
    LoadTexts();
    ASSERT_TRUE(LogIn());
    ConnectUIController::Open();
    Play(0.5f);
    Tap("ConnectUI/__Panel/Ways/FBButton");
    Frames();
    // Set before the tap, since the tap sends this request. Being held, it stays unanswered until
    // ClearFaults, so the overlay can vanish only because the windows were closed.
    network.Fail("POST /api/account/facebook", {.held = true});
    Tap("AwaySheet/Panel/" + anna);
    Frames(3, 0);
    EXPECT_TRUE(WaitingManager::Instance().IsOpening());
    UIManager::Instance().CloseAllWindows();
    Frames(2, 0);
    EXPECT_FALSE(WaitingManager::Instance().IsOpening());
    network.ClearFaults();
    // Closing the window ends only the wait: once the held reply arrives, the account is linked
    // all the same.
    Await([] { return Account().HasBindFacebook(); });
}

TEST_F(AccountBindingTest, AnAccountIsLinkedAndUnlinked) {
    ASSERT_TRUE(LogIn());
    EXPECT_EQ(Bind("CloseButton"), "false");
    EXPECT_FALSE(Account().HasBindFacebook());
    network.Fail("GET /api/profile", {.status = 500});       // the player's save cannot be fetched yet
    EXPECT_EQ(Bind(anna), "true");
    EXPECT_EQ(Account().GetFacebookId(), "1001");
    EXPECT_EQ(Common().FacebookEmail, "anna@example.org");
    EXPECT_EQ(Bind(""), "true") << "it is linked already";

    std::vector<std::string> friends;
    FacebookManager::Instance().GetFBFriendInGame([&](const FacebookManager::Friends& list) {
        for (auto& each : list) friends.push_back(each.Id + " " + each.Name);
    });
    Frames(3);
    EXPECT_THAT(friends, ElementsAre("1002 Ben"));

    // The next session is opened with the account, without asking the player; also automatically.
    Account().Clear();
    // Anna is still signed in on this machine, so the automatic login goes ahead although the save
    // is linked. The limit of 31 is just above the pause of about 30 seconds between such logins.
    Until([] { return Account().loginStatus != LoginStatus::LOGOUT; }, 31);
    Await([] { return Account().HasLogin(); });
    Account().Clear();
    network.TakeRequests();
    EXPECT_EQ(Login(), "true");
    EXPECT_EQ(Common().PlayerId, 1u);

    EXPECT_EQ(Answer([](auto done) { Account().LogoutWithFacebook(Account(), done); }), "true");
    EXPECT_FALSE(Account().HasBindFacebook());
    EXPECT_EQ(Common().FacebookName, "");
    EXPECT_FALSE(FacebookManager::Instance().IsLoggedIn());
    EXPECT_EQ(Answer([](auto done) { Account().BindApple(Account(), done); }), "false") << "no such account";
}

// Ben's account is linked to another game of his, which he goes on with here. The server does not know Cara's account.
TEST_F(AccountBindingTest, AnAccountLinkedElsewhereBringsItsPlayer) {
    // The server was built with the former file, which had Ben but not Cara. In the sheet Ben is
    // now the first choice and Cara the second.
    Files::Replace(folder + "/social.json", R"([{"id":"1002","name":"Ben","token":"dev-1002"},{"id":"1003","name":"Cara","token":"dev-1003"}])");
    // Ben's player has to be added before LogIn, so that it gets id 1 and the new player of this
    // device id 2.
    network.Change([](Stores& stores) { stores.Of<Player>().Add().facebookId = "1002"; });
    ASSERT_TRUE(LogIn());
    EXPECT_EQ(Common().PlayerId, 2u);
    EXPECT_EQ(Bind("List/Content/Choice2"), "false");
    EXPECT_TRUE(Account().HasLogin());
    EXPECT_EQ(Common().PlayerId, 2u);

    // Signs out whoever the refused attempt signed in, so that the sheet opens again and Ben can
    // be chosen.
    SocialAccess::Instance().Logout({});
    EXPECT_EQ(Bind("List/Content/Choice1"), "true");
    EXPECT_TRUE(Account().HasLogin());
    EXPECT_EQ(Common().PlayerId, 1u);
    EXPECT_EQ(Account().GetFacebookId(), "1002");
}

TEST_F(AccountBindingTest, AnExpiredSignInOffersANewOne) {
    int prompts = 0;
    auto listening = EventManager::Instance().Listen<ReauthFacebookAccessTokenConfirmEvent>([&](const auto&) { ++prompts; });
    FacebookManager& facebook = FacebookManager::Instance();
    // Feeds five replies and counts the prompts. Two name an OAuthException with code 190, once as
    // a number and once as text; the last is not even JSON. With the flag off the count rises from
    // 1 to 2, so the flag narrows which refusals lead to a prompt.
    auto refuse = [&] {
        prompts = 0;
        for (const char* text : {R"({"error":{"type":"OAuthException","code":190,"error_subcode":460}})",
                                 R"({"error":{"type":"OAuthException","code":"190"}})", R"({"error":"no"})", "[]", "no json"})
            facebook.CheckGraphAPIError("refused", text);
        return prompts;
    };
    EXPECT_EQ(refuse(), 1);
    facebook.ReauthFacebookAccessTokenCareCode = false;
    EXPECT_EQ(refuse(), 2);

    Common().FacebookId = "1001";   // linked, but not signed in here
    prompts = 0;
    // Stays empty until the callback runs, so an empty list (0) can be told from no answer at all.
    std::optional<size_t> friends;
    facebook.GetFBFriendInGame([&](const FacebookManager::Friends& list) { friends = list.size(); });
    Frames(2);
    EXPECT_EQ(friends, 0u) << "the caller must always get an answer";
    EXPECT_EQ(prompts, 1);
}

}  // namespace
