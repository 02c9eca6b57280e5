/*
 * Follows event reports from the game to the server's log. BIManager gathers them and sends them
 * in batches of at most 128, but only what is on the disk and only after the player has agreed.
 * The tests play time forward with Send, then read events.log or the requests received. Begin has
 * to run before the first report, and again after a restart. The last tests cover adverts, other
 * log services and the length of a session.
 */
#include "game/net/BIManager.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "game/ads/AdLogicManager.h"
#include "game/net/PrivacyModel.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "platform/LogServices.h"
#include "proto/bi.pb.h"
#include "tests/game/net/ServerFixture.h"

#include <filesystem>
#include <fstream>

using testing::ElementsAre;

namespace {

class BIManagerTest : public ServerFixture {
protected:
    BIManagerTest() { Begin(); }
    // Kept apart from the constructor because a restarted program needs these settings again. The
    // GDPR entry stands for the player's consent, without which nothing is sent.
    void Begin() {
        ConfigurationController::Instance().UseServer(log.Address(), "test");
        Preferences::Instance().SetInt("GDPR", 1);
        StorageManager::Instance().Init();
    }
    static void Report(const std::string& text) { BIManager::Instance().SendCommonGameEvent(CommonGameEventType::DeepLink, {text}); }

    // What the reports of this test say, in the order in which the server has written them.
    std::vector<std::string> Written() const {
        std::vector<std::string> texts;
        std::ifstream file(folder + "/server/events.log");
        // In a line that ends in DeepLink "42", the ten characters up to and including the first
        // quote are skipped. The length is the rest less eleven, so the closing quote goes too and
        // 42 remains.
        for (std::string line; std::getline(file, line);)
            if (size_t at = line.find("DeepLink \""); at != line.npos) texts.push_back(line.substr(at + 10, line.size() - at - 11));
        return texts;
    }
    // The lines of the server's log about one kind of event.
    std::vector<std::string> Logged(const std::string& kind) const {
        std::vector<std::string> lines;
        std::ifstream file(folder + "/server/events.log");
        for (std::string line; std::getline(file, line);)
            if (size_t at = line.find(kind + " "); at != line.npos) lines.push_back(line.substr(at + kind.size() + 1));
        return lines;
    }
    static void AwaitDisk() {
        Preferences& disk = Preferences::Instance();
        disk.WriteSoon();
        // The number of changes is taken at the moment of the call, so what is changed later does
        // not prolong the wait.
        Await([&disk, change = disk.Changes()] { return disk.OnDisk(change); });
    }
    // Plays long enough to send that many batches.
    void Send(int batches = 1) {
        for (int i = 0; i < batches; ++i) {
            Play(8.1f);
            AwaitDisk();                             // batches are sent only once they are on the disk
            Frames(3, 0);
            Await([] { return Http::Instance().Idle(); });
        }
    }
    static std::vector<std::string> Numbers(int from, int to) {
        std::vector<std::string> all;
        for (int i = from; i <= to; ++i) all.push_back(std::to_string(i));
        return all;
    }

    GameServer log{{.secret = "test", .data = folder + "/server"}};
};

TEST_F(BIManagerTest, ArrivesInOrderAndOnce) {
    // 300 reports fill batches of 128, 128 and 44, hence the three requests below.
    for (int i = 1; i <= 300; ++i) Report(std::to_string(i));
    // Each try plays on by one batch, since waiting alone would not let the time for the next one
    // come.
    Await([&] { Send(); return Written().size() == 300; });
    EXPECT_EQ(Written(), Numbers(1, 300));
    std::vector<int> sizes;
    for (const ServerRequest& request : log.TakeRequests())
        if (request.route == "POST /bi") sizes.push_back(request.As<Tessaly::Network::API::Protocol::CSendEvents>().bi_events_size());
    EXPECT_EQ(sizes.size(), 3u) << "128 at most in one";

    // The answer is lost, and the program is killed before it asks again.
    log.Fail("POST /bi", {.lost = true, .times = 2});
    // The first two tries reach the server but get no answer, and the third is refused. So the
    // game cannot know that 301 was written and has to repeat it, while the log must still show it
    // once.
    log.Fail("POST /bi", {.status = 500});
    Report("301");
    Send();
    Report("302");
    Play(3);
    // After 3 seconds the batch with 302 is not due yet, so this report reaches the next run only
    // by way of the disk.
    AwaitDisk();
    std::string killed = folder + "/killed";
    std::filesystem::create_directory(killed);
    // Copied while the game still runs, these are what a killed program leaves behind. The
    // server's folder is left out: the server goes on with its own log.
    for (const char* name : {"/preferences", "/key", "/device"})
        std::filesystem::copy(folder + name, killed + name, std::filesystem::copy_options::recursive);
    Fixture::Restart(killed);
    Clock::Instance().SetTargetFrameRate(1'000'000);
    Begin();
    Report("303");
    Await([&] { Send(); return Written().size() >= 303; });
    // Two more rounds bring out reports that are sent twice.
    Send(2);
    EXPECT_EQ(Written(), Numbers(1, 303));
}

TEST_F(BIManagerTest, NothingIsSentBeforeThePlayerAgrees) {
    // Takes back the consent that Begin has given. The report made meanwhile is kept, and goes out
    // after the player agrees.
    Preferences::Instance().Delete("GDPR");
    ASSERT_TRUE(PrivacyModel::Instance().ShouldShowPrivacy());
    Report("a");
    Send(2);
    EXPECT_THAT(log.TakeRoutes(), testing::Not(testing::Contains("POST /bi")));
    PrivacyModel::Instance().SetPrivacyAgreed(true);
    Await([&] { Send(); return !Written().empty(); });
    EXPECT_THAT(Written(), ElementsAre("a"));
}

// Each event names its own player, whoever is logged in when it is sent; and a name that was cut does no harm.
TEST_F(BIManagerTest, ReportsBelongToTheirPlayer) {
    StorageCommon& common = StorageManager::Instance().GetStorage<StorageCommon>();
    common.PlayerId = 5;
    // The two bytes begin a UTF-8 character of four and lack the rest. Each of them turns into one
    // U+FFFD, so two are expected below.
    common.FacebookName = "Ann\xF0\x9F";
    Report("five\xF0\x9F");
    common.PlayerId = 6;
    common.FacebookName = "Ben";
    Report("six");
    Await([&] { Send(); return Written().size() == 2; });
    std::vector<std::string> who;
    for (const ServerRequest& request : log.TakeRequests()) {
        if (request.route != "POST /bi") continue;
        auto batch = request.As<Tessaly::Network::API::Protocol::CSendEvents>();
        for (auto& event : batch.bi_events()) who.push_back(fmt::format("{} {}", event.common().player_id(), event.common().facebook_name()));
    }
    // A superset, because batches may carry events besides the two reported here.
    EXPECT_THAT(who, testing::IsSupersetOf({"5 Ann\uFFFD\uFFFD", "6 Ben"}));
}

TEST_F(BIManagerTest, AnAdvertIsReportedFromItsLoadingToItsEnd) {
    Files::Replace(Files::DataFolder() + "/adverts.json", R"({"Networks":[{"Name":"North","Ecpm":2.5}]})");
    Files::Replace(Files::DataFolder() + "/social.json", "[]");
    Files::Replace(Files::DataFolder() + "/social.log", "");
    AdLogicManager& adverts = AdLogicManager::Instance();
    Play(1.1f);
    adverts.PlayVideo("ladder", [](bool) {});
    Frames();
    Tap("AwaySheet/Panel/CloseButton");
    Frames(2);
    Await([&] { Send(); return Logged("ad_event").size() == 4; });
    // The second Fill is the next advert, loaded once the first has ended.
    EXPECT_THAT(Logged("ad_event"),
                ElementsAre("Fill partner=North ad_unit_id=@North ad_unit_type=RewardVideo predicted_ecpm=2.5",
                            "PlayStart partner=North ad_unit_id=@North ad_unit_type=RewardVideo predicted_ecpm=2.5 place=ladder",
                            "PlayFinish partner=North ad_unit_id=@North ad_unit_type=RewardVideo predicted_ecpm=2.5 place=ladder",
                            "Fill partner=North ad_unit_id=@North ad_unit_type=RewardVideo predicted_ecpm=2.5"));
    EXPECT_EQ(Files::Read(Files::DataFolder() + "/social.log"), "{\"event\":\"AdImpression\",\"ad_type\":\"Rewarded\"}\n");
}

TEST_F(BIManagerTest, OtherAnalyticsKnowEventsByTheirNames) {
    Files::Replace(Files::DataFolder() + "/analytics.log", "");
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventDailyTaskOpen, "3");
    EXPECT_EQ(Files::Read(Files::DataFolder() + "/analytics.log"), "{\"event\":\"GameEventDailyTaskOpen\",\"param\":\"3\"}\n");
}

TEST_F(BIManagerTest, OtherServicesGetErrorReportsToo) {
    struct Listener : LogProvider {
        void SendLog(const std::string& file) override { heard.push_back(file); }
        void SendErrorReport(const ErrorReport& report) override { heard.push_back(report.description + ": " + report.reason); }
        std::vector<std::string> heard;
    };
    auto listener = std::make_shared<Listener>();
    // Although added twice, the listener must hear each message once, and none after
    // DisposePlugin.
    for (int time = 0; time < 2; ++time) LogServices::Instance().AddService(listener);
    BIManager::Instance().SendException(std::runtime_error("no answer"), "CGetProfile");
    LogServices::Instance().SendLog("crash.log");
    LogServices::Instance().DisposePlugin();
    LogServices::Instance().SendLog("nobody is there");
    EXPECT_THAT(listener->heard, ElementsAre("CGetProfile: no answer", "crash.log"));
}

TEST_F(BIManagerTest, ASessionEndsAfterHalfAnHourAway) {
    using Tessaly::Network::API::Protocol::BiEventCommon;
    constexpr int64_t minute = 60'000, hour = 60 * minute, start = 1'800'000'000'000;
    auto stored = [](int64_t began, int64_t last) { return fmt::format(R"({{"sessionStartTime":{},"lastTickTime":{}}})", began, last); };
    struct Case {
        const char* what;
        std::string before;
        int64_t began;                               // expected afterwards
    };
    // After 29 minutes away the old session goes on, after 31 a new one begins. A new one also
    // begins when the old has lasted seven hours, although its last tick is only a minute old, and
    // when that tick lies in the future.
    for (const Case& each : std::vector<Case>{
             {"the first start", "", start},
             {"back after 29 minutes", stored(start - hour, start - 29 * minute), start - hour},
             {"back after 31 minutes", stored(start - hour, start - 31 * minute), start},
             {"a session of seven hours", stored(start - 7 * hour, start - minute), start},
             {"the clock was set back", stored(start, start + minute), start},
             {"unreadable", "{\"sessionStartTime\":1", start},
         }) {
        SCOPED_TRACE(each.what);
        Restart();
        // The clock must be set before BIManager is first used, since that use takes up the stored
        // state. The last tick is then expected to be exactly start, so no time may pass in the
        // frame.
        Clock::Instance().SetUtc(start);
        if (each.before.empty()) Preferences::Instance().Delete("session_state");
        else Preferences::Instance().SetText("session_state", each.before);
        BIManager::Instance();
        Frames(1, 0);
        EXPECT_EQ(Preferences::Instance().GetText("session_state"), stored(each.began, start));
    }
}

}  // namespace
