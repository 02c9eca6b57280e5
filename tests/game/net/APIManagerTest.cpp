/*
 * Sends requests through APIManager to a server on this machine and checks three things: the
 * outcome as text, the routes the server has seen and the headers it got. Faults are set on the
 * server before a request to spoil, replace or hold back its reply. Ask waits for the outcome,
 * while Send returns at once with a list that is filled later, so a test can change the login or
 * the player in between. TakeRoutes also empties the server's record, which is why it is called
 * just before the requests that matter.
 */
#include "game/net/APIManager.h"

#include "engine/data/Ciphers.h"
#include "engine/data/Gzip.h"
#include "engine/net/NetworkLink.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "proto/account.pb.h"
#include "proto/others.pb.h"
#include "proto/profile.pb.h"
#include "proto/shop.pb.h"
#include "tests/game/net/ServerFixture.h"

using namespace Tessaly::Network::API::Protocol;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

using APIManagerTest = ServerFixture;

// Builds a whole reply by hand. The message is encrypted with the key that the client uses here;
// RC4 keeps the length, so the plain size is right for Content-Length. Each header passed in must
// end with its own line break.
std::string Raw(const std::string& headers, const std::string& message = "", const std::string& status = "200 OK") {
    return fmt::format("HTTP/1.1 {}\r\n{}Content-Length: {}\r\n\r\n{}", status, headers, message.size(),
                       ApplyRc4(message, "test").value());
}

// Without a cable, a server elsewhere must not be waited for; one on this machine needs none.
TEST_F(APIManagerTest, WithoutACableOnlyALocalServerIsAsked) {
    NetworkLink::Instance().isConnected = [] { return false; };
    EXPECT_TRUE(LogIn());
    // The network is looked at with each heartbeat, and 31 seconds are long enough to include one.
    Play(31);
    EXPECT_TRUE(APIManager::Instance().HasNetwork());
    // The cable is still missing, but now the server is elsewhere, so a heartbeat must give the
    // network up and the next request must fail at once.
    ConfigurationController::Instance().UseServer("https://game.example", "test");
    Until([] { return !APIManager::Instance().HasNetwork(); }, 31);
    EXPECT_EQ((Ask<CGetConfig, SGetConfig>()), "NetworkError: no network");
}

TEST_F(APIManagerTest, EachReplyHasOneOutcome) {
    // The json is how the six bytes read once decoded; the text after it is what a reply without
    // content gives.
    const std::string message("\x42\x04\x0a\x02{}", 6), json = R"({"Config":{"Json":"{}"}})", none = R"({"Config":null})";
    // These are 65 MiB of one letter, which pack into a small reply. Only unpacking shows that it
    // is too large.
    const std::string packed = "x-errno: 0\r\nX-GZIP: 1\r\n", large(65 << 20, 'x');
    struct Case {
        const char* what;
        Fault fault;
        // A success is the reply as JSON. A failure is the error's name and text, followed by the
        // reply if there was one to read.
        testing::Matcher<std::string> outcome;
    };
    // Two of the codes would pass as a success if they were read carelessly: "0x" begins with a 0,
    // and 4294967296 is 2 to the power of 32, which becomes 0 when cut down to 32 bits.
    for (const Case& each : std::vector<Case>{
             {"a good reply", {.times = 0}, json},
             {"a compressed reply", {.instead = Raw(packed, Gzip(message))}, json},
             {"an empty reply", {.instead = Raw("x-errno: 0\r\n")}, none},
             {"a code below 0 is a success", {.instead = Raw("x-errno: -3\r\n", message)}, json},
             {"a refusal", {.instead = Raw("x-errno: 18\r\nx-errmsg: wait\r\n", message)}, "ServerMaintainingError: wait " + json},
             {"a code without a name", {.instead = Raw("x-errno: 150\r\n")}, "150: Unknow " + none},
             {"no code", {.instead = Raw("", message)}, "UnknownError: Unknow " + json},
             {"a code that is no number", {.instead = Raw("x-errno: 0x\r\n")}, "UnknownError: Unknow " + none},
             {"a code that is too large", {.instead = Raw("x-errno: 4294967296\r\n")}, "UnknownError: Unknow " + none},
             {"an HTTP error", {.status = 500}, "HttpError: 500"},
             {"a redirect", {.instead = Raw("Location: /login\r\n", "", "302 Found")}, "HttpError: 302"},
             {"lost", {.lost = true}, StartsWith("UnknownError: ")},
             {"a reply that is cut off", {.cut = 3}, StartsWith("UnknownError: ")},
             {"a damaged reply", {.spoil = 0}, "UnknownError: the reply to CGetConfig cannot be read"},
             {"marked as compressed, but isn't", {.instead = Raw(packed, message)}, HasSubstr("cannot be read")},
             {"compressed, then cut off", {.instead = Raw(packed, Gzip(message).substr(0, 12))}, HasSubstr("cannot be read")},
             {"expands to more than a reply may have", {.instead = Raw(packed, Gzip(large))}, HasSubstr("cannot be read")},
             {"something other than HTTP", {.instead = "good morning"}, StartsWith("UnknownError: ")},
         }) {
        SCOPED_TRACE(each.what);
        // The case with times = 0 sets no fault, so the server gives its usual reply.
        if (each.fault.times) server.Fail("GET /client_config", each.fault);
        std::string outcome = Ask<CGetConfig, SGetConfig>();
        EXPECT_THAT(outcome, each.outcome);
        if (outcome.ends_with("cannot be read")) ExpectLog(HasSubstr("cannot be read"));
    }
}

// Each request here is stopped by a different check: the pair of types, the table of requests, the
// login, the network and the secret. Nobody has logged in, yet CGetConfig is answered, as it needs
// no player.
TEST_F(APIManagerTest, SomeRequestsAreNeverSent) {
    ExpectLog(HasSubstr("not match"));
    EXPECT_EQ((Ask<CLogin, SGetProfile>()), "ParameterError: request and response type not match");
    EXPECT_EQ((Ask<CListProfiles, SListProfiles>()), "ApiNotExistsError: api mapping dosen't contain the CListProfiles");
    EXPECT_EQ((Ask<CGetProfile, SGetProfile>()), "TokenExpireError: not login");

    Device::Instance().network = NetworkKind::None;
    EXPECT_EQ((Ask<CGetConfig, SGetConfig>()), R"({"Config":{"Json":"{}"}})") << "the lost network is noticed only at the next heartbeat";
    // Just over 30 seconds bring the next heartbeat, which finds that the network is gone.
    Play(30.1f);
    // Drops what was sent so far, so that the last line of the test sees only the two requests
    // that must not go out.
    server.TakeRoutes();
    EXPECT_EQ((Ask<CGetConfig, SGetConfig>()), "NetworkError: no network");

    ConfigurationController::Instance().UseServer(server.Address(), "");
    EXPECT_EQ((Ask<CGetConfig, SGetConfig>()), "NetworkError: no secret: ORLENTA_SERVER_SECRET is not set");
    EXPECT_THAT(server.TakeRoutes(), ElementsAre());
}

TEST_F(APIManagerTest, RequestsWaitForALogin) {
    using enum LoginStatus;
    auto& account = AccountManager::Instance();
    ASSERT_TRUE(LogIn());
    // The third case never leaves the locked state, so its request has to end by itself with a
    // timeout.
    struct Case {
        const char* what;
        int frameRate;
        LoginStatus after;
        testing::Matcher<std::string> outcome;
    };
    for (const Case& each : std::vector<Case>{
             {"logged in", 60, LOGIN, HasSubstr("ShopBaseConfigs")},
             {"the login failed", 60, LOGOUT, "TokenExpireError: not login"},
             {"not in time", 1, LOGIN_LOCKING, "HttpTimeoutError: timeout wating for login lock"},
         }) {
        SCOPED_TRACE(each.what);
        Clock::Instance().SetTargetFrameRate(each.frameRate);
        // A login is now under way, and a request that needs a player must wait for its end.
        account.loginStatus = LOGIN_LOCKING;
        server.TakeRoutes();
        auto outcomes = Send<CGetShopConfig, SGetShopConfig>();
        // The request gets fifteen frames in which it could go out, but no time passes, so it
        // cannot time out yet. Other routes may turn up meanwhile; only this one is forbidden.
        Frames(15, 0);
        EXPECT_THAT(server.TakeRoutes(), Not(Contains("GET /api/shop")));
        EXPECT_TRUE(outcomes->empty());
        account.loginStatus = each.after;
        Await([&] { return !outcomes->empty(); });
        // The list must hold exactly one entry, so an outcome that is delivered twice fails too.
        EXPECT_THAT(*outcomes, ElementsAre(each.outcome));
    }
}

TEST_F(APIManagerTest, AnAnswerIsForThePlayerWhoAsked) {
    ASSERT_TRUE(LogIn());
    auto& account = AccountManager::Instance();
    // This is a reference into the save: writing to it changes the player whom the manager sees.
    // The line below keeps a copy of the true id.
    auto& player = StorageManager::Instance().GetStorage<StorageCommon>().PlayerId;
    uint64_t me = player;
    const testing::Matcher<std::string> refused = StartsWith("TokenExpireError: the player has changed {");
    const testing::Matcher<std::string> answered = HasSubstr("ShopBaseConfigs");
    struct Case {
        const char* what;
        // The ids when the request is made and when its answer comes. An id that goes from 0 to a
        // real one is not a change of player, so the answer is accepted.
        uint64_t asked, now;
        testing::Matcher<std::string> outcome;
        Fault fault = {.times = 0};
        bool early = false;   // the player changes while the request waits for a login
    };
    for (const Case& each : std::vector<Case>{{"another player has logged in", me, me + 1, refused},
                                              {"the same, and the reply is lost: no retry", me, me + 1, refused, {.lost = true}},
                                              {"another player logs in before the request is sent", me, me + 1, refused, {.times = 0}, true},
                                              {"the same player", me, me, answered, {.times = 0}, true},
                                              {"the player's id has just arrived", 0, me, answered, {.times = 0}, true}}) {
        SCOPED_TRACE(each.what);
        if (each.fault.times) server.Fail("GET /api/shop", each.fault);
        if (each.early) account.loginStatus = LoginStatus::LOGIN_LOCKING;
        player = each.asked;
        server.TakeRoutes();
        auto outcomes = Send<CGetShopConfig, SGetShopConfig>();
        auto open = Send<CGetConfig, SGetConfig>();
        // The request has been made but not answered: it is either on its way or, in the early
        // cases, still waiting for the login that the next line ends.
        player = each.now;
        account.loginStatus = LoginStatus::LOGIN;
        Await([&] { return !outcomes->empty() && !open->empty(); });
        EXPECT_THAT(*outcomes, ElementsAre(each.outcome));
        EXPECT_THAT(*open, ElementsAre(R"({"Config":{"Json":"{}"}})")) << "this request is the same for all players";
        bool sent = std::ranges::count(server.TakeRoutes(), "GET /api/shop") > 0;
        // Only one case must never reach the server: the request was still waiting when another
        // player came. One that had already left is refused when its answer arrives.
        EXPECT_EQ(sent, !each.early || each.now == me);
    }
}

TEST_F(APIManagerTest, RequestsCarryTheirHeadersAndArePackedIfLong) {
    ASSERT_TRUE(LogIn());
    server.TakeRequests();
    CUpdateProfile update;
    for (bool packed : {false, true}) {
        // The six bytes are what the two nested fields cost: a tag of one byte and a length of two
        // bytes each. So 1018 letters make a message of 1024 bytes, which goes out unpacked, and
        // one letter more makes 1025, which is packed.
        update.mutable_profile()->set_json(std::string(1024 - 6 + packed, 'x'));
        ASSERT_EQ(update.ByteSizeLong(), 1024u + packed);
        Ask<CUpdateProfile, SUpdateProfile>(update);
        std::vector<ServerRequest> requests = server.TakeRequests();
        // Other requests may have been recorded as well, so the right one is found by its route.
        auto sent = std::ranges::find(requests, "PUT /api/profile", &ServerRequest::route);
        ASSERT_NE(sent, requests.end());
        auto& headers = sent->headers;
        // The server has undone the encryption and the packing, so both sizes must arrive
        // unchanged.
        EXPECT_EQ(sent->message, update.SerializeAsString());
        EXPECT_EQ(headers.contains("x-gzip"), packed);
        EXPECT_EQ(headers["x-token"], AccountManager::Instance().token);
        EXPECT_EQ(headers["x-platform"], "Google");
        EXPECT_EQ(headers["x-client-version-code"], "1");
        EXPECT_EQ(headers["user-agent"], "Orlenta/Google/1.0.0");
    }
}

TEST_F(APIManagerTest, OneOutcomeIsDeliveredEachFrame) {
    int delivered = 0;
    for (int i = 0; i < 2; ++i) {
        // Each exception must end up in the log, one line for each request.
        ExpectLog("CGetProfile: a careless window");
        auto& api = APIManager::Instance();
        // Nobody has logged in, so both requests fail and the second handler runs. What it throws
        // must not keep the other outcome from being delivered.
        api.Send(api, CGetProfile(), [](const SGetProfile&) {}, [&](ErrorCode, const std::string&, const SGetProfile*) {
            ++delivered;
            throw std::runtime_error("a careless window");
        });
    }
    for (int frame = 1; frame <= 2; ++frame) {
        Frames();
        // Both outcomes could be ready in the first frame, but the second one has to wait for the
        // next.
        EXPECT_EQ(delivered, frame);
    }
}

TEST_F(APIManagerTest, RepliesAreDroppedIfTheirOwnerIsGone) {
    struct Window : Component {};
    auto& api = APIManager::Instance();
    auto& account = AccountManager::Instance();
    std::string replies;
    auto ask = [&](Object& owner, const char* who) {
        // The word is added only by a good reply, so the string records whose handlers ran and in
        // what order.
        api.Send(owner, CGetShopConfig(), [&replies, who](const SGetShopConfig&) { replies += who; });
    };
    ASSERT_TRUE(LogIn());
    server.TakeRoutes();
    // The reply is held back until the faults are cleared, which leaves time to destroy the owner
    // while its request is on the way.
    server.Fail("GET /api/shop", {.held = true});
    auto& closed = Scene::Instance().Make("closed").Add<Window>();
    ask(closed, "closed ");
    // The request must have reached the server first; otherwise this would test a request that was
    // never sent.
    Await([&] { return !server.TakeRoutes().empty(); });
    closed.Destroy();
    server.ClearFaults();
    ask(api, "manager ");
    Await([&] { return !replies.empty(); });
    // The manager's reply has come; a few more frames give the closed window's reply the chance to
    // turn up wrongly.
    Frames(3, 0);

    // Now the owner goes earlier, while its request still waits for the login. The handler it gave
    // to Login must be dropped as well.
    account.loginStatus = LoginStatus::LOGIN_LOCKING;
    auto& early = Scene::Instance().Make("early").Add<Window>();
    ask(early, "early ");
    account.Login(early, [&](bool) { replies += "login "; });
    early.Destroy();
    account.loginStatus = LoginStatus::LOGIN;
    server.TakeRoutes();
    ask(api, "manager ");
    // "manager " has 8 characters, so a longer string means that a second reply has been handled.
    Await([&] { return replies.size() > 8; });
    Frames(3, 0);
    EXPECT_EQ(replies, "manager manager ");
    EXPECT_THAT(server.TakeRoutes(), ElementsAre("GET /api/shop")) << "a closed window must not ask: what the server gave it would be lost";
}

TEST_F(APIManagerTest, MessageTypesMayBeKnownOnlyAtRunTime) {
    std::unique_ptr<google::protobuf::Message> request = std::make_unique<CGetConfig>();
    std::string json;
    auto& api = APIManager::Instance();
    // The compiler sees only a Message here, so the type of the reply has to be found from the
    // request while the program runs.
    api.Send(api, *request, [&](const google::protobuf::Message& reply) { json = WriteMessageJson(reply); });
    Await([&] { return !json.empty(); });
    EXPECT_EQ(json, R"({"Config":{"Json":"{}"}})");
}

TEST_F(APIManagerTest, ServerTimeIgnoresTheDevicesClock) {
    auto& api = APIManager::Instance();
    int64_t now = Clock::Instance().UtcNow(), hour = 60 * 60 * 1000;
    // As long as the server has told no time, the device's clock is used.
    EXPECT_EQ(api.GetServerTime(), now);
    server.SetTime(static_cast<uint64_t>(now + 60'000));
    ASSERT_TRUE(LogIn());
    Await([&] { return api.GetServerTime() == now + 60'000; });
    // The server now names a time that fits no calendar. It must be ignored, so the checks below
    // still expect the earlier minute ahead.
    server.SetTime(INT64_MAX);   // no date
    server.TakeRoutes();
    api.HeartBeat();
    Await([&] { return !server.TakeRoutes().empty(); });
    // A full round trip after the heartbeat was seen gives its answer time to come in before the
    // checks.
    Ask<CGetConfig, SGetConfig>();
    for (int64_t moved : {hour, -hour}) {
        Clock::Instance().SetUtc(now + moved);
        EXPECT_EQ(api.GetServerTime(), now + 60'000) << "the device's clock is anybody's to set";
    }
    // Eight frames of a quarter second make 2 seconds, so the lead grows from 60,000 to 62,000
    // milliseconds, though the device's clock now stands an hour back.
    Frames(8, 0.25f);
    EXPECT_EQ(api.GetServerTime(), now + 62'000);
}

}  // namespace
