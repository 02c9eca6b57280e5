/*
 * Checks how a device gets, keeps, renews and loses its session. A login brings tokens and a
 * player id; the tokens go to the preferences and the id to StorageCommon, and the next start
 * resumes or renews the session from them. The tests provoke trouble with server faults, damaged
 * preferences, restarts and passing time, then look at loginStatus and at the login requests that
 * reached the server.
 */
#include "game/net/AccountManager.h"

#include "engine/data/Ciphers.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "game/core/EventManager.h"
#include "game/core/SecretUtils.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "proto/account.pb.h"
#include "proto/others.pb.h"
#include "proto/shop.pb.h"
#include "tests/game/net/ServerFixture.h"

#include <filesystem>

using namespace Tessaly::Network::API::Protocol;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

namespace {

const std::string loginRoute = "POST /api/account/login";

class AccountManagerTest : public ServerFixture {
protected:
    static AccountManager& Account() { return AccountManager::Instance(); }
    static StorageCommon& Common() { return StorageManager::Instance().GetStorage<StorageCommon>(); }

    // The login requests that the server has received since the last call.
    std::vector<CLogin> Logins() {
        std::vector<CLogin> logins;
        // TakeRequests empties the server's list, so requests on other routes are dropped here
        // too. Several tests call Logins only for that, to count from zero.
        for (const ServerRequest& request : server.TakeRequests())
            if (request.route == loginRoute) logins.push_back(request.As<CLogin>());
        return logins;
    }
    static void AwaitStatus(LoginStatus status) {
        Await([status] { return Account().loginStatus == status; });
    }
};

TEST_F(AccountManagerTest, AFreshDeviceLogsInAndCreatesAProfile) {
    ASSERT_TRUE(LogIn());
    std::vector<ServerRequest> requests;
    std::vector<std::string> routes;
    // Requests come in over several frames, so they are gathered until there are four. The order
    // of the last three is left open, but the login has to be the first, as front() is read as
    // CLogin below.
    Await([&] {
        for (ServerRequest& request : server.TakeRequests()) {
            routes.push_back(request.route);
            requests.push_back(std::move(request));
        }
        return requests.size() >= 4;
    });
    EXPECT_THAT(routes, UnorderedElementsAre(loginRoute, "GET /api/heart_beat", "GET /api/profile", "POST /api/profile"));
    auto login = requests.front().As<CLogin>();
    EXPECT_EQ(login.device_id().size(), 32u);
    EXPECT_EQ(login.checksum(), Sha1Of(login.device_id() + "test"));
    EXPECT_EQ(login.old_device_id(), DeviceHelper::GetInstallationId());
    EXPECT_EQ(login.platform(), PLATFORM_GOOGLE);
    EXPECT_EQ(Common().PlayerId, 1u);
    EXPECT_NE(Common().InstalledAt, 0u);

    // The token may be stored, but no file may show it in readable form. An empty token would be
    // found in every file, so a missing one fails here too.
    for (const FileEntry& file : Files::ListTree(folder))
        EXPECT_THAT(Files::Read(folder + "/" + file.name).value_or(""), Not(HasSubstr(Account().token))) << file.name;
    EXPECT_TRUE(LogIn()) << "nothing to do";
    EXPECT_THAT(Logins(), IsEmpty());
}

TEST_F(AccountManagerTest, TheNextStartResumesOrRenewsTheSession) {
    // The damaged keys are overwritten past Utils, so that they cannot be read back; the lost ones
    // are deleted. renewed tells whether the restart sends a login request, loggedIn whether a
    // session follows without anybody asking for it.
    struct Case {
        const char* what;
        int days;
        std::vector<std::string> damaged, lost;
        bool renewed, loggedIn;
        std::vector<std::string> garbled{};              // stored correctly, but with characters that no request could carry
    };
    // A token lasts longer than one day and less than 31. Without an expiry date it is used as it
    // is, even after 31 days; with an unreadable date it is renewed, even after one.
    for (const Case& each : std::vector<Case>{
             {"the next day", 1, {}, {}, false, true},
             {"a month later", 31, {}, {}, true, true},
             {"the expiry date is missing", 31, {}, {"tokenExpire"}, false, true},
             {"the expiry date is unreadable", 1, {"tokenExpire"}, {}, true, true},
             {"the token is unreadable", 1, {"token"}, {}, true, true},
             {"the refresh token is missing", 31, {}, {"refreshToken"}, false, false},
             {"both tokens are unreadable", 1, {"token", "refreshToken"}, {}, false, false},
             {"the token is garbled", 1, {}, {}, true, true, {"token"}},
             {"both tokens are garbled", 31, {}, {}, false, false, {"token", "refreshToken"}},
         }) {
        SCOPED_TRACE(each.what);
        ASSERT_TRUE(LogIn());
        for (auto& key : each.damaged) Preferences::Instance().SetText(key, "damaged");
        for (auto& key : each.garbled) Utils::SaveToLocal(key, "~>\xC1PZy\n4ac2fea8d896cd");
        for (auto& key : each.lost) Preferences::Instance().Delete(key);
        std::string old = Utils::ReadFromLocal("refreshToken");
        Logins();
        Restart(each.days);
        // Right after the start only a resumed session counts as a login: a renewed one still
        // waits for the server.
        EXPECT_EQ(Account().HasLogin(), each.loggedIn && !each.renewed);
        if (each.loggedIn) AwaitStatus(LoginStatus::LOGIN);
        std::vector<CLogin> logins = Logins();
        ASSERT_EQ(logins.size(), each.renewed);
        if (!each.renewed) continue;
        EXPECT_EQ(logins[0].refresh_token(), old);
        // A renewal proves itself with the refresh token, so it carries no checksum, unlike the
        // first login of a device.
        EXPECT_EQ(logins[0].checksum(), "");
    }
    EXPECT_EQ(Common().PlayerId, 1u) << "the player must stay the same";

    ASSERT_TRUE(LogIn());
    Common().PlayerId = 0;   // a session without its player
    Restart();
    EXPECT_FALSE(Account().HasLogin());
    AwaitStatus(LoginStatus::LOGIN);
    EXPECT_EQ(Common().PlayerId, 1u);
}

// The test server has no such players, and refuses them.
TEST_F(AccountManagerTest, ALoginCanSendAnAddressAndAPassword) {
    StorageManager::Instance().Init();
    std::vector<bool> answers;
    Account().LoginWithEmailAndPassword(Account(), "anna@example.org", "soup", [&](bool success) { answers.push_back(success); });
    Await([&] { return !answers.empty(); });
    EXPECT_THAT(answers, testing::ElementsAre(false));
    std::vector<CLogin> logins = Logins();
    ASSERT_EQ(logins.size(), 1u);
    EXPECT_EQ(logins[0].email() + " " + logins[0].password(), "anna@example.org soup");
}

TEST_F(AccountManagerTest, ASessionIsKeptWithItsPlayer) {
    StorageManager::Instance().Init();
    Account().Login();
    AwaitStatus(LoginStatus::LOGIN);
    // From here folder names a copy made as soon as the status changed, and first keeps the
    // original path. Starting from the copy shows that the tokens and the player's id were both
    // written by then.
    std::string first = std::exchange(folder, folder + "-ended");   // what the disk has now
    std::filesystem::copy(first, folder, std::filesystem::copy_options::recursive);
    Restart();
    EXPECT_TRUE(Account().HasLogin());
    EXPECT_EQ(Common().PlayerId, 1u);
    engine.reset();
    std::filesystem::remove_all(std::exchange(folder, first));
}

TEST_F(AccountManagerTest, ARefusedTokenIsRenewed) {
    ASSERT_TRUE(LogIn());
    std::string token = Account().token;
    server.Fail("GET /api/shop", {.error = 16});
    // One of the two requests is refused at once, the other only after ClearFaults. Which of the
    // two lists gets which is not fixed, hence the sums below.
    server.Fail("GET /api/shop", {.error = 16, .held = true});
    auto late = Send<CGetShopConfig, SGetShopConfig>(), outcomes = Send<CGetShopConfig, SGetShopConfig>();
    Await([&] { return Account().token != token; });
    AwaitStatus(LoginStatus::LOGIN);
    EXPECT_EQ(late->size() + outcomes->size(), 1u);
    token = Account().token;

    server.ClearFaults();
    Await([&] { return late->size() + outcomes->size() == 2; });
    EXPECT_EQ(Account().token, token) << "the late refusal is about the old token";
    EXPECT_TRUE(Account().HasLogin());
}

TEST_F(AccountManagerTest, AfterARefusedFreshTokenTheNextRenewalWaits) {
    ASSERT_TRUE(LogIn());
    Logins();
    server.Fail("GET /api/heart_beat", {.error = 16, .times = Fault::Always});
    APIManager::Instance().HeartBeat();
    Await([&] { return Logins().size() == 1; });
    AwaitStatus(LoginStatus::TOKEN_EXPIRED);
    // The pause is 30 seconds: nothing after 29, one login after 30.1. Without it, a server that
    // refuses each new token would be asked for another without end.
    Play(29);
    EXPECT_THAT(Logins(), IsEmpty());
    Play(1.1f);
    Await([&] { return Logins().size() == 1; });
}

TEST_F(AccountManagerTest, AnotherDevicesLoginEndsTheSession) {
    int notices = 0;
    auto listen = [&] { return EventManager::Instance().Listen<AccountLoginOtherDeviceEvent>([&](auto&) { ++notices; }); };
    Subscription listens = listen();
    // With 16 the heartbeat is refused, the renewal starts, and its login request gets the 17.
    // With 17 the heartbeat itself brings the news. Both must end in LOGOUT with one notice.
    for (int error : {16, 17}) {   // noticed when the session is renewed, or by any request
        ASSERT_TRUE(LogIn());
        server.Fail("GET /api/heart_beat", {.error = error});
        if (error == 16) server.Fail(loginRoute, {.error = 17});
        APIManager::Instance().HeartBeat();
        AwaitStatus(LoginStatus::LOGOUT);
        EXPECT_EQ(std::exchange(notices, 0), 1);
        Logins();
        Play(100);
        EXPECT_THAT(Logins(), IsEmpty()) << "otherwise the two devices would log each other out for ever";
        Restart();
        EXPECT_EQ(Account().loginStatus, LoginStatus::LOGOUT);
        listens = listen();
    }

    // Also if the old token is refused while the session is being renewed.
    ASSERT_TRUE(LogIn());
    Logins();
    Restart(31);
    listens = listen();
    // Keeps the renewal under way while another request is refused with 16. That refusal clears
    // the old token at once; the held 17 then ends the session, with a single notice for both.
    server.Fail(loginRoute, {.error = 17, .held = true});
    server.Fail("GET /client_config", {.error = 16});
    // The first use of the manager after a restart is enough to start the renewal.
    Account();
    Await([&] { return !Logins().empty(); });
    ASSERT_NE(Account().token, "");
    Ask<CGetConfig, SGetConfig>();
    EXPECT_EQ(Account().token, "");
    server.ClearFaults();
    AwaitStatus(LoginStatus::LOGOUT);
    EXPECT_EQ(notices, 1);
}

TEST_F(AccountManagerTest, ASessionThatCannotBeRenewedIsReplaced) {
    ASSERT_TRUE(LogIn());
    Preferences::Instance().Delete("refreshToken");
    Restart();
    ASSERT_TRUE(LogIn());
    Logins();
    server.Fail("GET /api/heart_beat", {.error = 16});
    APIManager::Instance().HeartBeat();
    AwaitStatus(LoginStatus::LOGOUT);
    // Without a refresh token there is nothing to renew with, so the refusal ends the session and
    // no login is sent. After 30 seconds the device logs in anew.
    EXPECT_THAT(Logins(), IsEmpty());
    Play(30.1f);
    AwaitStatus(LoginStatus::LOGIN);
}

TEST_F(AccountManagerTest, AFailedLoginIsTriedAgain) {
    Play(40);
    EXPECT_THAT(Logins(), IsEmpty()) << "nobody wants to play yet";
    // Builds a whole HTTP response by hand, encrypted with the server's secret as the game
    // expects, so that only the token in it is wrong.
    auto reply = [](const std::string& token) {
        SLogin broken;
        broken.set_player_id(1);
        broken.set_token(token);
        std::string message = ApplyRc4(broken.SerializeAsString(), "test").value();
        return fmt::format("HTTP/1.1 200 OK\r\nx-errno: 0\r\nContent-Length: {}\r\n\r\n{}", message.size(), message);
    };
    // The last two replies name player 1 and can be decrypted. Still neither token nor player may
    // be taken over: one token would break a header line, the other has 1 << 20, or 1,048,576,
    // characters.
    for (const Fault& fault : {Fault{.status = 500}, Fault{.empty = true}, Fault{.instead = reply("no header\r\ncan carry this")},
                               Fault{.instead = reply(std::string(1 << 20, 'x'))}}) {
        server.Fail(loginRoute, fault);
        EXPECT_FALSE(LogIn());
        EXPECT_EQ(Account().token, "");
        EXPECT_EQ(Common().PlayerId, 0u);
    }
    Logins();
    Play(29);
    EXPECT_THAT(Logins(), IsEmpty());
    Common().FacebookId = "1001";
    Play(31);
    EXPECT_THAT(Logins(), IsEmpty()) << "a sign-in could open in the middle of a level";
    Common().FacebookId = "";
    Until([] { return Account().loginStatus != LoginStatus::LOGOUT; }, 31);
    AwaitStatus(LoginStatus::LOGIN);

    Account().Clear();
    server.Fail(loginRoute, {.empty = true});
    EXPECT_FALSE(LogIn());
    EXPECT_EQ(Common().PlayerId, 1u) << "an empty reply must not count as another player";
}

TEST_F(AccountManagerTest, LaterLoginsJoinTheOneUnderWay) {
    int successes = 0;
    for (int i = 0; i < 3; ++i) Account().Login(Account(), [&](bool success) { successes += success; });
    Await([&] { return successes == 3; });
    EXPECT_EQ(Logins().size(), 1u);
}

TEST_F(AccountManagerTest, TheSaveNotesWhichPlayerIsLoggedIn) {
    Common().PlayerId = 77;
    Common().Country = "NO";
    Common().FacebookName = "somebody else";
    ASSERT_TRUE(LogIn());
    EXPECT_EQ(Common().PlayerId, 1u);
    EXPECT_EQ(Common().Country, "");
    EXPECT_EQ(Common().FacebookName, "");

    Common().PlayerId = 0;   // an older save came from the server
    // The id from this run's login is put back before Raise returns. After the restart below no
    // login has happened, so the test waits for LOGIN before it looks.
    EventManager::Instance().Raise(ProfileReplacedEvent{});
    EXPECT_EQ(Common().PlayerId, 1u);

    Restart();
    ASSERT_TRUE(Account().HasLogin());
    Common().PlayerId = 0;   // the same in a run in which nobody had to log in
    EventManager::Instance().Raise(ProfileReplacedEvent{});
    AwaitStatus(LoginStatus::LOGIN);
    EXPECT_EQ(Common().PlayerId, 1u);
}

// The player's id reaches the disk only with the next write. A game that ends before that must lose nothing.
TEST_F(AccountManagerTest, AKilledFirstLoginCausesNoConflict) {
    AllowLog(HasSubstr("Read-only file system"));
    std::string index = folder + "/preferences/index.json";
    // Writing works until the index mentions refreshToken; from then on each write fails with
    // EROFS. The disk thus has the session, but perhaps not the player's id.
    Files::SetWatcher([index](std::string_view, const std::string&) {
        return Files::Read(index).value_or("").find("refreshToken") == std::string::npos ? 0 : EROFS;   // as if killed: no more is written
    });
    Account().Login();
    Await([] { return Account().HasLogin(); });
    Restart();
    // Lifted only after the restart, so that the ending run cannot write on its way out.
    Files::SetWatcher({});

    bool asked = false;
    // Changes the save, forces a sync and waits until the server has acknowledged the local
    // version or a conflict comes up. Either ends the wait, so asked has to be checked afterwards.
    auto play = [&](int level) {
        auto conflicts = EventManager::Instance().Listen<ProfileConflictEvent>(
            [&](const ProfileConflictEvent& event) { asked = event.Handled = true; });
        PlayerSave().MaxLevel = level;
        Account();
        StorageManager::Instance().SyncForceRemote = true;
        Await([&] { return asked || ProfileSync::Instance().RemoteVersionACK() >= StorageManager::Instance().LocalVersion; });
    };
    play(1005);
    Restart(31);                                     // the session is renewed
    play(1006);
    EXPECT_FALSE(asked);
}

}  // namespace
