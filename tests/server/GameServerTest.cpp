#include "engine/core/Log.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Gzip.h"
#include "proto/bi.pb.h"
#include "proto/helpers.pb.h"
#include "proto/mail.pb.h"
#include "proto/others.pb.h"
#include "proto/profile.pb.h"
#include "proto/shop.pb.h"
#include "server/HttpServer.h"
#include "server/Player.h"
#include "tests/server/ServerPeer.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <filesystem>
#include <thread>

#include <sys/fsuid.h>

using namespace Tessaly::Network::API::Protocol;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// A record that belongs to no single player.
struct Board {
    static constexpr const char* Folder = "boards";
    uint64_t id = 0;
    std::string name;
    ColumnList Columns() const;
};
COLUMNS(Board, id, name)

using GameServerTest = ServerPeer;

TEST_F(GameServerTest, ProfileRules) {
    CGetProfile get;
    EXPECT_EQ(Ask("GET /api/profile", get), 16) << "without a login";
    ASSERT_EQ(LogIn("phone"), 0);
    EXPECT_EQ(Ask("GET /api/profile", get), 49);
    EXPECT_EQ(Upload(5, 0), 49);

    CCreateProfile create;
    create.mutable_profile()->set_version(3);
    create.mutable_profile()->set_json(R"({"a":"é"})");
    EXPECT_EQ(Ask("POST /api/profile", create), 0);
    EXPECT_EQ(body, "");

    std::string large = "{\"text\":\"" + std::string(5000, 'x') + "\"}";
    struct Case {
        const char* what;
        uint64_t version, oldVersion;
        int error;
        uint64_t replied;   // the version in the reply, which is also the stored one
    };
    for (const Case& each : {Case{"agreed", 7, 3, 0, 7}, Case{"behind", 8, 3, 50, 7}, Case{"an older one is as good", 4, 7, 0, 4},
                             Case{"never seen", 9, 0, 50, 4}}) {
        SCOPED_TRACE(each.what);
        EXPECT_EQ(Upload(each.version, each.oldVersion, large), each.error);
        auto reply = Reply<SUpdateProfile>();
        EXPECT_EQ(reply.profile().version(), each.replied);
        EXPECT_EQ(reply.profile().json(), each.error ? large : "");
        EXPECT_EQ(server->FindProfile(session.player_id())->version, each.replied);
    }

    get.set_old_version(4);
    EXPECT_EQ(Ask("GET /api/profile", get), 0);
    EXPECT_EQ(body, "");
    server->SetProfile(session.player_id(), {.version = 4000, .force = true, .json = R"({"other":"device"})"});
    EXPECT_EQ(Ask("GET /api/profile", get), 50);
    EXPECT_EQ(Reply<SGetProfile>().profile().json(), R"({"other":"device"})");
    EXPECT_TRUE(Reply<SGetProfile>().profile().force());
}

TEST_F(GameServerTest, SessionsOutliveTheServer) {
    ASSERT_EQ(LogIn("phone"), 0);
    ASSERT_EQ(Ask("POST /api/profile", CCreateProfile()), 0);
    Start();
    EXPECT_EQ(Upload(1, 0), 0);

    SLogin first = session;
    auto renew = [&](CLogin& login) { login.set_refresh_token(first.refresh_token()); };
    ASSERT_EQ(LogIn("tablet"), 0);
    EXPECT_NE(session.player_id(), first.player_id());
    ASSERT_EQ(LogIn("phone", renew), 0);
    EXPECT_EQ(session.player_id(), first.player_id());

    // Only now does the second login end the first.
    token = first.token();
    EXPECT_EQ(Upload(2, 1), 0);
    server->SetOneSession(true);
    EXPECT_EQ(Upload(3, 2), 16);
    EXPECT_EQ(LogIn("phone", renew), 17);
    std::string secret = first.token().substr(first.token().rfind('-'));
    const std::string forgeries[] = {"t-1-0" + secret, "t-1-99" + secret, "t-1-1x" + secret,
                                     "t-1" + secret,   "t-99-1" + secret, first.refresh_token(),
                                     "t-1-1",          "t-1-1-",          ""};
    for (const std::string& forged : forgeries) {
        token = forged;
        EXPECT_EQ(Upload(3, 2), 16) << forged;
    }
}

TEST_F(GameServerTest, LinkedAccounts) {
    auto as = [](const char* credential) { return [credential](CLogin& login) { login.set_facebook_token(credential); }; };
    EXPECT_EQ(LogIn("phone", [](CLogin& login) { login.set_checksum("wrong"); }), 3);
    EXPECT_EQ(LogIn("phone", [](CLogin&) {}), 2);
    EXPECT_EQ(LogIn("phone", as("unknown")), 32);

    ASSERT_EQ(LogIn("phone"), 0);
    CBindFacebook bind;
    bind.set_facebook_token("dev-1001");
    ASSERT_EQ(Ask("POST /api/account/facebook", bind), 0);
    EXPECT_EQ(Reply<SBindFacebook>().facebook_name(), "Anna");

    ASSERT_EQ(LogIn("tablet"), 0);
    EXPECT_EQ(Ask("POST /api/account/facebook", bind), 19) << "the account belongs to the first player";
    ASSERT_EQ(LogIn("tablet", as("dev-1001")), 0);
    EXPECT_EQ(session.player_id(), 1u);
    EXPECT_EQ(session.facebook_id(), "1001");
    ASSERT_EQ(LogIn("tablet"), 0);
    EXPECT_EQ(session.player_id(), 1u) << "a device belongs to the player of its last login";
    ASSERT_EQ(LogIn("tablet", as("dev-1002")), 0);
    EXPECT_EQ(session.player_id(), 3u) << "a linked player is not given to another account";

    ASSERT_EQ(Ask("POST /api/account/facebook/logout", CUnbindFacebook()), 0);
    ASSERT_EQ(LogIn("tablet"), 0);
    EXPECT_EQ(session.facebook_id(), "");
}

// Whatever players send is stored, and much of it is shown to others.
TEST_F(GameServerTest, OnlySavesReportsAndPicturesMayBeLong) {
    const std::string large(300'000, 'x');
    ASSERT_EQ(LogIn("phone"), 0);
    ASSERT_EQ(Ask("POST /api/profile", CCreateProfile()), 0);
    EXPECT_EQ(Upload(1, 0, "{\"text\":\"" + large + "\"}"), 0);
    EXPECT_EQ(LogIn(large), 2);
}

TEST_F(GameServerTest, OtherRequests) {
    CGetConfig get;
    EXPECT_EQ(Ask("GET /client_config", get), 0);
    EXPECT_EQ(ToHex(wire), "ec8b2d139b57");
    server->SetConfig("common", R"({"a":1})");
    get.set_route("common");
    EXPECT_EQ(Ask("GET /client_config", get), 0);
    EXPECT_EQ(Reply<SGetConfig>().config().json(), R"({"a":1})");

    ASSERT_EQ(LogIn("phone"), 0);
    server->SetTime(5000);
    EXPECT_EQ(Ask("GET /api/heart_beat", CHeartBeat()), 0);
    EXPECT_EQ(Reply<SHeartBeat>().timestamp(), 5000u);

    server->TakeRequests();
    EXPECT_EQ(Ask("GET /api/shop", CGetShopConfig()), 0);
    EXPECT_EQ(body, "");
    SGetShopConfig shop;
    shop.add_shop_sale_configs()->set_shop_item_id(5);
    server->SetAnswer(shop);
    EXPECT_EQ(Ask("GET /api/shop", CGetShopConfig()), 0);
    EXPECT_EQ(Reply<SGetShopConfig>().shop_sale_configs(0).shop_item_id(), 5u);
    EXPECT_THAT(server->TakeRoutes(), ElementsAre("GET /api/shop", "GET /api/shop"));
}

TEST_F(GameServerTest, UnknownRoutesAreReported) {
    std::vector<std::string> logged;
    Log::Listener before = Log::SetListener([&](LogLevel, std::string_view line) { logged.emplace_back(line); });
    ASSERT_EQ(LogIn("phone"), 0);
    EXPECT_EQ(Ask("GET /api/shops", CGetShopConfig()), 4);
    EXPECT_EQ(Ask("POST /api/shop", CGetShopConfig()), 4);
    server->Fail("GET /android/ui/map2.ab", {});
    EXPECT_THAT(logged, ElementsAre());
    server->Fail("POST /api/shop", {});
    server->SetAnswer(SListProfiles());
    server->SetAnswer(CGetShopConfig());
    EXPECT_THAT(logged, ElementsAre(HasSubstr("POST /api/shop"), HasSubstr("SListProfiles"), HasSubstr("CGetShopConfig")));
    Log::SetListener(before);
}

TEST_F(GameServerTest, RecordsSurviveARestart) {
    Mail mail;
    mail.set_mail_id("m1");
    mail.add_rewards()->set_reward_value(5);
    (*mail.mutable_locale_mail_infos())["en"].set_title("Hi");
    ASSERT_EQ(LogIn("phone"), 0);
    server->Change([&](Stores& stores) {
        stores.Of<Player>().Find(1)->mails = {mail};
        stores.Of<Board>().Add().name = "week";
    });
    Start();
    auto listed = [&]() -> std::optional<Mail> {             // the letter m1, among those that the server has written to the player
        EXPECT_EQ(Ask("GET /api/mail", CListMail()), 0);
        SListMail all = Reply<SListMail>();
        for (const Mail& each : all.mails())
            if (each.mail_id() == "m1") return each;
        return std::nullopt;
    };
    EXPECT_EQ(listed().value_or(Mail()).SerializeAsString(), mail.SerializeAsString());

    CClaimMail claim;
    EXPECT_EQ(Ask("POST /api/mail/claim", claim), 2);
    claim.set_mail_id("m1");
    ASSERT_EQ(Ask("POST /api/mail/claim", claim), 0);
    EXPECT_EQ(Reply<SClaimMail>().mail_id(), "m1");
    Start();
    ASSERT_TRUE(listed()) << "a game that missed the reply claims it again";
    EXPECT_EQ(listed()->mail_status(), Mail::CLAIMED);
    server->SetTime(listed()->expire());
    EXPECT_FALSE(listed());
    server->Change([](Stores& stores) { EXPECT_EQ(stores.Of<Board>().Find(1)->name, "week"); });
}

TEST_F(GameServerTest, AClockThatWasAheadDeletesNoLetters) {
    ASSERT_EQ(LogIn("phone"), 0);
    server->Change([](Stores& stores) {
        Mail& letter = stores.Of<Player>().Find(1)->mails.emplace_back();
        letter.set_mail_id("m1");
        letter.set_expire(3000);
    });
    for (auto [now, there] : {std::pair{uint64_t{40'000'000'000}, 0}, {uint64_t{2000}, 1}}) {
        server->SetTime(now);
        ASSERT_EQ(Ask("GET /api/mail", CListMail()), 0);
        const SListMail all = Reply<SListMail>();
        EXPECT_EQ(std::ranges::count(all.mails(), std::string("m1"), &Mail::mail_id), there) << now;
    }
}

// The player comes every day, but the clock is far ahead once and behind once.
TEST_F(GameServerTest, AWrongClockDoesNotLookLikeAnAbsence) {
    constexpr uint64_t day = 86'400'000;
    std::pair<uint64_t, uint64_t> visits[] = {{10, 0}, {11, 10}, {400, 11}, {401, 400}, {12, 400}, {13, 12}, {1, 12}, {14, 12}, {15, 14}};
    Player player;
    for (auto [today, last] : visits) {
        player.NoteRequest(today * day);
        EXPECT_EQ(player.lastVisit, last * day) << today;
    }
}

TEST_F(GameServerTest, UploadsAndReportsDoNotFillTheDisk) {
    const std::string data = folder + "/data/";
    auto make = [&](const std::string& name, int megabytes, int hoursAgo) {
        Files::Replace(data + name, "");
        std::filesystem::resize_file(data + name, static_cast<uintmax_t>(megabytes) << 20);
        std::filesystem::last_write_time(data + name, std::filesystem::file_time_type::clock::now() - std::chrono::hours(hoursAgo));
    };
    ASSERT_EQ(LogIn("phone"), 0);
    Files::MakeFolders(data + "shares");
    make("shares/a.jpg", 50, 1);
    make("shares/b.jpg", 150, 3);
    make("shares/c.jpg", 149, 2);
    CUploadFile upload;
    upload.mutable_file()->set_file_data("\xff\xd8 a fine cook");
    ASSERT_EQ(Ask("POST /api/helpers/upload_file", upload), 0);
    std::vector<std::string> left;
    for (const FileEntry& each : Files::List(data + "shares")) left.push_back(each.name);
    const std::string url = Reply<SUploadFile>().file_rul();
    EXPECT_THAT(left, testing::UnorderedElementsAre("a.jpg", "c.jpg", url.substr(url.rfind('/') + 1)));

    make("events.log", 50, 0);
    CSendEvents report;
    report.add_bi_events()->set_payload_type("Soup");
    ASSERT_EQ(Ask("POST /bi", report), 0);
    EXPECT_THAT(Files::Read(data + "events.log").value_or(""), HasSubstr("UNKNOWN Soup"));
    EXPECT_EQ(Files::Size(data + "events.old.log"), 50 << 20);
}

// First the new contents must be on the disk, then the name that makes them count.
TEST_F(GameServerTest, WhatWasAnsweredOutlivesAPowerCut) {
    std::vector<std::string> steps;
    Files::SetWatcher([&](std::string_view change, const std::string& path) {
        if (change == "sync" || (change == "rename" && path.ends_with("/written")))
            steps.push_back(fmt::format("{} {}", change, path.substr(folder.size())));
        return 0;
    });
    ASSERT_EQ(LogIn("phone"), 0);
    Files::SetWatcher({});
    EXPECT_THAT(steps, ElementsAre("sync /data/writing/players/1.json", "rename /data/written", "sync /data"));
}

TEST_F(GameServerTest, NoSaveIsLost) {
    ASSERT_EQ(LogIn("phone"), 0);
    ASSERT_EQ(Ask("POST /api/profile", CCreateProfile()), 0);
    ASSERT_EQ(Upload(1, 0), 0);

    // On a full disk nothing changes, neither in memory nor on the disk, and the game gets an error.
    Files::SetWatcher([](std::string_view, const std::string&) { return ENOSPC; });
    EXPECT_EQ(Upload(2, 1), 1);
    EXPECT_EQ(LogIn("tablet"), 1);
    Files::SetWatcher({});
    EXPECT_EQ(server->FindProfile(1)->version, 1u);
    EXPECT_FALSE(server->FindProfile(2));
    EXPECT_EQ(Upload(2, 1), 0);

    // Nor does it later, with another request, if the disk refused even to delete what had been written.
    Files::SetWatcher([broken = false](std::string_view change, const std::string& path) mutable {
        broken = broken || (change == "rename" && path.ends_with("/written"));
        return broken ? EIO : 0;
    });
    EXPECT_EQ(Upload(3, 2), 1);
    Files::SetWatcher({});
    EXPECT_EQ(LogIn("tablet"), 0);
    Start();
    EXPECT_EQ(server->FindProfile(1)->version, 2u);

    // Once a request's changes count, they do so even if the disk doesn't let the server replace all files, before and after a new start.
    Files::SetWatcher([](std::string_view change, const std::string& path) {
        return change == "rename" && path.ends_with("/data/players/1.json") ? EIO : 0;
    });
    server->Change([](Stores& stores) {
        stores.Of<Board>().Add().name = "week";
        stores.Of<Player>().Find(1)->iapTotal = 5;
    });
    for (bool refuses : {true, false}) {
        if (!refuses) Files::SetWatcher({});
        Start();
        EXPECT_EQ(LogIn("tablet"), refuses);
        server->Change([](Stores& stores) {
            EXPECT_TRUE(stores.Of<Board>().Find(1));
            EXPECT_EQ(stores.Of<Player>().Find(1)->iapTotal, 5u);
        });
    }

    // A player's file that can't be read stays until somebody has repaired it.
    std::string file = folder + "/data/players/1.json", text = Files::Read(file).value(), misspelt = text;
    misspelt.replace(misspelt.find("profile"), 7, "prcfile");
    // What a later server has added inside of a member would get lost.
    std::string deeper = text;
    deeper.insert(deeper.find(R"("version")"), R"("day":1,)").insert(deeper.size() - 1, R"(,"today":3)");
    for (const std::string& damaged : {text.substr(1), misspelt, deeper}) {
        Files::Replace(file, damaged);
        Start();
        ASSERT_EQ(LogIn("phone"), 0);
        EXPECT_GT(session.player_id(), 1u);
        EXPECT_EQ(Files::Read(file), damaged);
    }
    Files::Replace(file, text);
    Start();
    EXPECT_EQ(server->FindProfile(1)->version, 2u);

    // What a later server has added stays, since the player may return to it.
    Files::Replace(file, text.insert(text.size() - 1, R"(,"luck":{"today":3})"));
    Start();
    server->Change([](Stores& stores) { stores.Of<Player>().Find(1)->iapTotal = 6; });
    EXPECT_THAT(Files::Read(file).value(), AllOf(HasSubstr(R"("iapTotal":6)"), HasSubstr(R"(,"luck":{"today":3}})")));
}

int Connect(int port) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    int client = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    return client;
}

TEST_F(GameServerTest, SilentConnectionsBlockNobody) {
    std::vector<int> silent(50);
    for (int& each : silent) each = Connect(server->Port());
    EXPECT_EQ(LogIn("phone"), 0);
    for (int each : silent) close(each);
}

TEST_F(GameServerTest, APortBelongsToOneServer) { EXPECT_EQ(GameServer({.secret = Secret, .port = server->Port()}).Port(), 0); }

// Each request arrives byte by byte.
TEST_F(GameServerTest, OtherClientsSendRequestsInOtherWays) {
    const std::string game = "POST /api/heart_beat HTTP/1.1\r\nHOST:127.0.0.1\r\nx-method: GET\r\n";
    for (const auto& [sent, answer] : std::vector<std::pair<std::string, std::string>>{
             {game + "Transfer-Encoding: chunked\r\n\r\n1\r\nx\r\n0\r\n\r\n", "HTTP/1.1 200"},
             {game + "Content-Length: 1\r\nExpect: 100-continue\r\n\r\n", "HTTP/1.1 100"},
             {game + "Content-Length: 99999999\r\n\r\n", "HTTP/1.1 413"},
             {"GET /privacy\r\n\r\n", "HTTP/1.1 400"},
             {"GET /socket.io/ HTTP/1.1\r\nHost: 127.0.0.1\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\n"
              "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n", "HTTP/1.1 101"},
         }) {
        int client = Connect(server->Port());
        send(client, sent.data(), 1, 0);
        LogIn("phone");                                      // meanwhile, the server sees the first byte alone
        for (char each : sent.substr(1)) send(client, &each, 1, 0);
        std::string reply(answer.size(), ' ');
        recv(client, reply.data(), reply.size(), MSG_WAITALL);
        EXPECT_EQ(reply, answer) << sent;
        close(client);
    }
    EXPECT_EQ(HttpServer::ReadQuery("/landing_page/share?title=Pie+%26+tea&title=No&msg")["title"], "Pie & tea");
}

// Every user of the computer can reach the port.
TEST_F(GameServerTest, OtherUsersOfTheComputerGetNoAnswer) {
    httplib::Client client("127.0.0.1", server->Port());
    EXPECT_TRUE(client.Get("/privacy"));
    setfsuid(1);                                             // whose connections this thread opens from now on
    if (setfsuid(1) != 1) GTEST_SKIP() << "only root can be another user";
    EXPECT_FALSE(client.Get("/privacy"));
    client.set_socket_options([](int socket) { setsockopt(socket, SOL_SOCKET, SO_BINDTODEVICE, "lo", 3); });
    EXPECT_FALSE(client.Get("/privacy"));
    setfsuid(0);
}

// A killed game has closed its end before the server looks whose it is.
TEST_F(GameServerTest, TheLastRequestsOfAKilledGameCount) {
    constexpr std::string_view request = "GET /privacy HTTP/1.1\r\nHost: 127.0.0.1\r\n\r\n";
    size_t missing = 20;
    for (size_t i = 0; i < missing; ++i) {
        int game = Connect(server->Port());
        send(game, request.data(), request.size(), 0);
        close(game);
    }
    for (int tries = 0; missing && tries < 500; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        missing -= server->TakeRoutes().size();
    }
    EXPECT_EQ(missing, 0u);
}

// Any page open in a browser can send requests to this machine.
TEST_F(GameServerTest, WebPagesCannotActForThePlayer) {
    ASSERT_EQ(LogIn("phone"), 0);
    const std::string own = fmt::format("127.0.0.1:{}", server->Port());
    struct Case {
        const char *what, *method;
        httplib::Headers headers;
        int status;
        size_t invited, sent = 0;                            // number of friends invited by then; bytes sent
    };
    httplib::Client client("127.0.0.1", server->Port());
    for (const Case& each : std::vector<Case>{
             {"a picture on another site", "GET", {{"Sec-Fetch-Site", "cross-site"}}, 200, 0},
             {"a form on another site", "POST", {{"Origin", "http://elsewhere.example"}}, 403, 0},
             {"no origin", "POST", {}, 403, 0},
             {"another host name that leads here", "POST", {{"Host", "elsewhere.example"}, {"Origin", "http://elsewhere.example"}}, 403, 0},
             {"the same, only reading", "GET", {{"Host", "elsewhere.example"}}, 403, 0},
             {"a large body", "POST", {{"Origin", "http://" + own}}, 403, 0, 2 << 20},
             {"the page's own button", "POST", {{"Origin", "http://" + own}}, 200, 1},
         }) {
        SCOPED_TRACE(each.what);
        httplib::Request request;
        request.method = each.method;
        request.path = "/landing_page/invite?invite_code=1";
        request.headers = each.headers;
        request.body = std::string(each.sent, 'x');
        auto reply = client.send(request);
        ASSERT_TRUE(reply);
        EXPECT_EQ(reply->status, each.status);
        server->Change([&](Stores& stores) { EXPECT_EQ(stores.Of<Player>().Find(1)->invited.size(), each.invited); });
    }
    EXPECT_FALSE(client.Get("/socket.io/", {{"Origin", "http://elsewhere.example"}, {"Connection", "Upgrade"}, {"Upgrade", "websocket"},
                                            {"Sec-WebSocket-Version", "13"}, {"Sec-WebSocket-Key", "dGhlIHNhbXBsZSBub25jZQ=="}}));
}

TEST_F(GameServerTest, Faults) {
    ASSERT_EQ(LogIn("phone"), 0);
    ASSERT_EQ(Ask("POST /api/profile", CCreateProfile()), 0);
    struct Case {
        const char* what;
        Fault fault;
        int answer;
        bool stored;
    };
    uint64_t version = 0;
    for (const Case& each : std::vector<Case>{
             {"code", {.error = 18}, 18, false},
             {"conflict without a profile", {.error = 50}, 50, false},
             {"status", {.status = 500}, -500, false},
             {"lost", {.lost = true}, NoReply, true},
             {"cut", {.cut = 1}, NoReply, true},
             {"empty", {.empty = true}, 0, true},
             {"instead", {.instead = "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"}, -404, true},
         }) {
        SCOPED_TRACE(each.what);
        server->Fail("PUT /api/profile", each.fault);
        EXPECT_EQ(Ask("GET /api/heart_beat", CHeartBeat()), 0) << "other routes still work";
        EXPECT_EQ(Upload(version + 1, version), each.answer);
        EXPECT_EQ(body, "");
        version += each.stored;
        EXPECT_EQ(server->FindProfile(1)->version, version);
    }
    EXPECT_EQ(Upload(version + 1, version), 0) << "each fault only affects one request";

    server->Fail("", {.error = 16, .times = Fault::Always});
    EXPECT_EQ(Ask("GET /api/shop", CGetShopConfig()), 16);
    EXPECT_EQ(Ask("GET /api/heart_beat", CHeartBeat()), 16);
    server->ClearFaults();

    server->TakeRequests();
    server->Fail("GET /api/shop", {.held = true});
    int answer = NoReply;
    std::thread waiting([&] { answer = Ask("GET /api/shop", CGetShopConfig()); });
    while (server->TakeRequests().empty()) std::this_thread::yield();
    server->ClearFaults();
    waiting.join();
    EXPECT_EQ(answer, 0);
}

TEST_F(GameServerTest, Downloads) {
    Files::MakeFolders(folder + "/content/android/ui");
    Files::Replace(folder + "/content/android/ui/map2.ab", "0123456789");
    Files::Replace(folder + "/content/secret", "hidden");
    struct Case {
        const char *path, *range;
        int status;
        std::string body;
        Fault fault = {.times = 0};
    };
    httplib::Client client("127.0.0.1", server->Port());
    for (const Case& each : std::vector<Case>{
             {"/android/ui/map2.ab", "", 200, "0123456789"},
             {"/android/ui/map2.ab", "bytes=4-10", 206, "456789"},
             {"/android/ui/map2.ab", "bytes=4-6", 206, "456"},
             {"/android/ui/map2.ab", "bytes=4-", 206, "456789"},
             {"/android/ui/map2.ab", "bytes=10-10", 416, ""},
             {"/android/ui/map3.ab", "", 404, ""},
             {"/android/../secret", "", 404, ""},
             {"/android/%2e%2e/secret", "", 404, ""},
             {"/secret", "", 404, ""},
             {"/android/ui/map2.ab", "bytes=4-10", 200, "0123456789", {.whole = true}},
             {"/android/ui/map2.ab", "", 200, "0133456789", {.spoil = 2}},
         }) {
        SCOPED_TRACE(std::string(each.path) + " " + each.range);
        if (each.fault.times) server->Fail("", each.fault);
        httplib::Headers headers;
        if (*each.range) headers.emplace("Range", each.range);
        auto reply = client.Get(each.path, headers);
        ASSERT_TRUE(reply);
        EXPECT_EQ(reply->status, each.status);
        EXPECT_EQ(reply->body, each.body);
    }
    auto head = client.Head("/android/ui/map2.ab");
    ASSERT_TRUE(head);
    EXPECT_EQ(head->get_header_value("Content-Length"), "10");
    for (auto [path, languages, title] : std::vector<std::array<const char*, 3>>{{"/privacy", "", "Your data"},
                                                                                 {"/privacy", "fr,de-AT;q=0.9,en;q=0.8", "Deine Daten"},
                                                                                 {"/privacy?locale=en", "de", "Your data"},
                                                                                 {"/privacy?locale=de", "en", "Deine Daten"},
                                                                                 {"/landing_page/share?map=map2", "de", "Dein Tisch ist gedeckt"}}) {
        auto page = client.Get(path, httplib::Headers{{"Accept-Language", languages}});
        ASSERT_TRUE(page);
        EXPECT_THAT(page->body, HasSubstr(title)) << path << " " << languages;
    }

    std::string received;
    server->Fail("GET /android/ui/map2.ab", {.cut = 4});
    EXPECT_FALSE(client.Get("/android/ui/map2.ab", [&](const char* bytes, size_t size) {
        received.append(bytes, size);
        return true;
    }));
    EXPECT_EQ(received, "0123");
}

}  // namespace
