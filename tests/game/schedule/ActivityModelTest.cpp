/*
 * Runs ActivityModel against the fixture's server and checks which season each model takes up,
 * when it opens and what becomes of its files. A test fills a reply with Add and hands it to Load,
 * which asks the server and waits. The test then looks at the models, whose lists record what
 * ActivityModel passed to them. Times are offsets in milliseconds from noon, the time given to
 * both the server and the device before the login. Tests that load one list after another set the
 * list's lifetime to 0 or call Forget first, since an answer that is still valid is not fetched
 * again.
 */
#include "game/schedule/ActivityModel.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "game/config/GameConfigManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"
#include "proto/activity.pb.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/net/ServerFixture.h"

using namespace Tessaly::Network::API::Protocol;
using State = ActivityEntity::State;

namespace {

// Activities of kinds that the game itself doesn't have.
template <EActivityType type>
class Fair : public ActivityEntityBaseModel<Fair<type>> {
public:
    // The answer of CheckCondition. While it is false the season stays Closed, even in the middle
    // of its time.
    bool fits = true;
    // Only configs that were accepted, in the order of their arrival, so the length tells how
    // often a record was really used.
    std::vector<std::string> configs;
    // What state() returns at each call of the hook; the hook's argument is ignored.
    std::vector<State> states;
    std::vector<std::string> seasons;
    using ActivityEntity::Admits;

protected:
    // Two texts play the two ways in which a config can fail: "throws" raises an exception and
    // "bad" is refused with false. Neither leaves an entry in configs.
    bool TakeConfig(const std::string& json) override {
        if (json == "throws") throw std::runtime_error("a shop item is missing");
        if (json == "bad") return false;
        configs.push_back(json);
        return true;
    }
    bool CheckCondition() const override { return fits; }
    void OnActivityStateUpdate(State) override { states.push_back(this->state()); }
    void OnNewSeason() override { seasons.push_back(this->ActivityId()); }
};
using Poll = Fair<EActivityType::OPS_EVENT_TYPE_POLL>;
using Sale = Fair<EActivityType::OPS_EVENT_TYPE_SALE>;
using Recall = Fair<EActivityType::OPS_EVENT_TYPE_RECALL>;

// Ties each model to the types it serves. The records below give a type as a number or by its
// name: "7" reaches Poll, "6" and OPS_EVENT_TYPE_SALE reach Sale, and both "8" and "5" reach
// Recall, which serves two types.
ACTIVITY(Poll, EActivityType::OPS_EVENT_TYPE_POLL)
ACTIVITY(Sale, EActivityType::OPS_EVENT_TYPE_SALE)
ACTIVITY(Recall, EActivityType::OPS_EVENT_TYPE_RECALL, EActivityType::OPS_EVENT_TYPE_RETENTION)

constexpr int64_t noon = 1'600'000'000'000, hour = 3'600'000;

class ActivityModelTest : public ServerFixture {
protected:
    ActivityModelTest() {
        GameConfigManager::InitConfigs();
        server.SetTime(noon);
        Clock::Instance().SetUtc(noon);
        LogIn();
    }

    // Makes a record that runs at noon: it starts an hour earlier, ends an hour later and gives
    // rewards for one more hour. The result points into the reply, so a test can still change
    // single fields before it calls Load.
    static ResActivity& Add(SGetResActivities& reply, const std::string& id, const std::string& type, const std::string& config = "") {
        ResActivity& made = *reply.add_activities();
        made.set_activity_id(id);
        made.set_activity_type(type);
        made.set_start_time(noon - hour);
        made.set_end_time(noon + hour);
        made.set_reward_end_time(noon + 2 * hour);
        made.set_config(config);
        return made;
    }
    void Load(const SGetResActivities& reply) {
        server.SetAnswer(reply);
        Load();
    }
    // Asks the server for its activities and waits for the answer, whatever it is.
    void Load() {
        // The game's own flag is borrowed as the signal, by reference: clearing it here lets the
        // wait below notice when it is set again.
        bool& answered = ClientMgr::Instance().InitFromServer;
        answered = false;
        // An answer without a new list, such as a failed request or a list that is still valid, is
        // announced only here. Without this handler the wait would not end for it.
        Subscription none = ActivityModel::Instance().NoNewList.Add([&] { answered = true; });
        ActivityModel::Instance().RequestActivityInfosFromServer();
        Await([&] { return answered; });
        Frames(2, 0.01f);
    }

    // For how many seconds an answer of the server stays valid.
    static void SetListLifetime(int seconds) { SetGlobal(&GlobalConfig::ServerActivityDataFetchCD, seconds); }
};

// Each case changes one thing about a season that would run at noon. The cases at noon + hour and
// one millisecond later show the border: at the very end the state is Reward already, but
// IsActivityInReward holds only after it. At noon + 2 * hour, the end of the rewards, the state is
// Ended.
TEST_F(ActivityModelTest, StateFollowsTimesConditionsAndFiles) {
    Poll& poll = Poll::Instance();
    struct Case {
        const char* what;
        int64_t now;
        std::function<void(ResActivity&)> change;
        State state;
        bool open, reward;
    };
    auto as = [](ResActivity&) {};
    int id = 0;
    for (const Case& each : std::vector<Case>{
             {"before", noon, [](ResActivity& sent) { sent.set_start_time(noon + hour / 2); }, State::Closed, false, false},
             {"running", noon, as, State::Running, true, false},
             {"ended early", noon, [](ResActivity& sent) { sent.set_manual_end(true); }, State::Closed, false, false},
             {"not for this player", noon, [&](ResActivity&) { poll.fits = false; }, State::Closed, false, false},
             {"a file is missing", noon, [](ResActivity& sent) { sent.add_resource_path("ui_poll_1_00.ab"); }, State::Closed, false, false},
             {"at the very end", noon + hour, as, State::Reward, false, false},
             {"reward", noon + hour + 1, as, State::Reward, false, true},
             {"over", noon + 2 * hour, as, State::Ended, false, false},
             {"without a time for rewards", noon + hour, [](ResActivity& sent) { sent.set_reward_end_time(0); }, State::Ended, false, false},
         }) {
        SCOPED_TRACE(each.what);
        // Must come before the case's change, which may set it to false, and undoes what an
        // earlier case left behind.
        poll.fits = true;
        SGetResActivities reply;
        // A new id for each case makes it a new season, and the check of ActivityId below proves
        // that the model has taken up this one.
        each.change(Add(reply, std::to_string(++id), "7"));
        server.SetTime(static_cast<uint64_t>(each.now));
        Clock::Instance().SetUtc(each.now);
        // Drops the list of the case before, so that the next request is really sent.
        ActivityModel::Instance().Forget();
        Load(reply);
        bool answered = false;                           // the heartbeat brings the exact time
        APIManager::Instance().HeartBeat([&answered] { answered = true; });
        Await([&answered] { return answered; });
        // The state was worked out when the list arrived; this does it again with the time from
        // the heartbeat.
        poll.UpdateState();
        EXPECT_EQ(poll.ActivityId(), std::to_string(id));
        EXPECT_EQ(poll.state(), each.state);
        EXPECT_EQ(poll.IsActivityOpened(), each.open);
        EXPECT_EQ(poll.IsActivityInReward(), each.reward);
    }
}

TEST_F(ActivityModelTest, ReturningToTheLobbyFetchesNewActivities) {
    // The login may have fetched a list already. With a lifetime of 0 it doesn't keep the check
    // step from asking again.
    SetListLifetime(0);
    SGetResActivities reply;
    Add(reply, "1", "7");
    server.SetAnswer(reply);
    CheckSteps::Run(CheckPlace::TheFirstCheck);
    Await([] { return Poll::Instance().ActivityId() == "1"; });
}

TEST_F(ActivityModelTest, ABadRecordDoesNotAffectTheOthers) {
    SetListLifetime(0);
    // Both rounds send the same records except for the config of the sale. The unknown type comes
    // first and the unusable sale stands between two good records, so stopping at either would
    // leave a later model without its season.
    for (const char* bad : {"throws", "bad"}) {
        ExpectLog(testing::HasSubstr("unknown type: OPS_EVENT_TYPE_MOON"));
        if (bad == std::string("throws")) ExpectLog(testing::HasSubstr("a shop item is missing"));
        SGetResActivities reply;
        Add(reply, "0", "OPS_EVENT_TYPE_MOON");
        Add(reply, "1", "7", "first");
        Add(reply, "2", "OPS_EVENT_TYPE_SALE", bad);
        Add(reply, "3", "8", "third");
        Load(reply);
        EXPECT_EQ(Poll::Instance().state(), State::Running);
        EXPECT_EQ(Sale::Instance().state(), State::Closed);
        EXPECT_EQ(Recall::Instance().state(), State::Running);
    }
    EXPECT_THAT(Poll::Instance().configs, testing::ElementsAre("first")) << "an unchanged record must be read only once";

    // A record that couldn't be used is read again; the others only if their times have changed, or after Forget.
    ExpectLog(testing::HasSubstr("OPS_EVENT_TYPE_MOON"));
    SGetResActivities reply;
    Add(reply, "0", "OPS_EVENT_TYPE_MOON");
    // Only the config differs from what Poll has read, not the times, so the new text is not taken
    // until Forget has been called.
    Add(reply, "1", "7", "other tables alone");
    Add(reply, "2", "6", "good");
    // An end one hour later is enough for the record to be read again, with its new config.
    Add(reply, "3", "8", "moved").set_end_time(noon + 2 * hour);
    Load(reply);
    EXPECT_THAT(Poll::Instance().configs, testing::ElementsAre("first"));
    EXPECT_THAT(Sale::Instance().configs, testing::ElementsAre("good"));
    EXPECT_THAT(Recall::Instance().configs, testing::ElementsAre("third", "moved"));
    ExpectLog(testing::HasSubstr("OPS_EVENT_TYPE_MOON"));
    ActivityModel::Instance().Forget();
    // The server still gives the same answer; only the forgotten list makes Poll read its config a
    // second time.
    Load();
    EXPECT_THAT(Poll::Instance().configs, testing::ElementsAre("first", "other tables alone"));
}

TEST_F(ActivityModelTest, TheServersClockDecidesFromTheStart) {
    Restart();
    GameConfigManager::InitConfigs();
    server.SetTime(noon);
    // The device is a year ahead. By its clock the season would be long over, and Ended would show
    // up in the recorded states.
    Clock::Instance().SetUtc(noon + 365 * 24 * hour);
    LogIn();
    SGetResActivities reply;
    Add(reply, "1", "7");
    Load(reply);
    EXPECT_THAT(Poll::Instance().states, testing::ElementsAre(State::Running));

    // The server's answer stays valid for a while.
    int news = 0;
    Subscription none = ActivityModel::Instance().NoNewList.Add([&] { ++news; });
    SetListLifetime(600);
    // Empties the record of requests, so that the check below sees only what the next Load sends.
    server.TakeRoutes();
    Load();
    EXPECT_EQ(news, 1);
    EXPECT_THAT(server.TakeRoutes(), testing::IsEmpty());
    SetListLifetime(0);
    // A failed request counts as no new list, and the season that is known goes on running.
    server.Fail("GET /api/activity/res_activity", {.status = 500});
    Load();
    EXPECT_EQ(news, 2);
    EXPECT_EQ(Poll::Instance().state(), State::Running);
}

// Poll and Sale both need ui/fair.ab but with different bytes, and only one version can lie at
// that path. The model whose version is there opens, the other stays Closed.
TEST_F(ActivityModelTest, ASeasonOpensOnceItsFilesAreDownloaded) {
    // Puts a file where the server offers those of a season and returns the name for the record.
    // The name carries the version and the digest of the bytes, as in ui_fair_2_<digest>.ab, while
    // the game loads it as ui/fair.ab.
    auto serve = [&](const std::string& id, const std::string& bytes, const std::string& version) {
        std::string entry = "ui_fair_" + version + "_" + Md5Of(bytes) + ".ab", place = folder + "/served/android/activities/" + id;
        Files::MakeFolders(place);
        Files::Replace(place + "/" + entry, bytes);
        return entry;
    };
    SetListLifetime(0);
    SGetResActivities reply;
    Add(reply, "1", "7").add_resource_path(serve("1", "old", "1"));
    ResActivity& later = Add(reply, "2", "6");
    later.add_resource_path(serve("2", "new", "2"));
    // Rewards until noon + 3 * hour instead of noon + 2 * hour make this the later season, so its
    // file wins.
    later.set_reward_end_time(noon + 3 * hour);
    ResActivity& over = Add(reply, "3", "8");
    over.add_resource_path("ui_gone_1_00.ab");
    // Over one millisecond before noon. Its file isn't on the server and must not even be asked
    // for, which the check of the routes below proves.
    over.set_end_time(noon - 1);
    over.set_reward_end_time(noon - 1);
    Load(reply);
    EXPECT_EQ(Poll::Instance().state(), State::Closed);

    ActivityModel::Instance().TryPullActivityRes();
    std::string file = FilePathTools::GetBundleLoadPath("ui/fair.ab");
    // The download is first seen under the bundle's path with the digest added.
    // CheckActivityResState then has to run before the season can open.
    Await([&] { return Files::Exists(file + "." + Md5Of("new")); });
    ActivityModel::Instance().CheckActivityResState();
    Frames(2);
    EXPECT_EQ(Files::Read(file), "new") << "two seasons name the same file: the later one should win";
    EXPECT_EQ(Poll::Instance().state(), State::Closed);
    EXPECT_EQ(Sale::Instance().state(), State::Running);
    for (const std::string& route : server.TakeRoutes()) EXPECT_THAT(route, testing::Not(testing::HasSubstr("gone")));

    Files::Delete(file);   // as if it had been damaged
    ActivityModel::Instance().CheckActivityResState();
    Frames(2);
    EXPECT_EQ(Sale::Instance().state(), State::Closed);

    // The season gets other pictures. They are fetched, and deleted at the first start after the season's end.
    reply.mutable_activities(1)->set_resource_path(0, serve("2", "mended", "2"));
    // One millisecond more changes the times, without which the record would count as known and
    // its new file name would go unnoticed.
    reply.mutable_activities(1)->set_end_time(noon + hour + 1);
    Load(reply);
    ActivityModel::Instance().TryPullActivityRes();
    Await([&] { return Files::Read(file) == "mended"; });
    Frames(2);
    Restart();
    // An hour after the rewards have ended at noon + 3 * hour. The list that follows is empty, so
    // the game has to remember by itself which file to delete.
    server.SetTime(noon + 4 * hour);
    Clock::Instance().SetUtc(noon + 4 * hour);
    LogIn();
    Load(SGetResActivities());
    EXPECT_FALSE(Files::Exists(file));
}

// Two types of season share a model: one that is over or still to come must not hide the one that runs.
TEST_F(ActivityModelTest, AModelPrefersItsRunningSeason) {
    SetListLifetime(0);
    // Start, end and end of rewards are given in hours from noon and may be negative. Records add
    // up in the reply, so each Load below also sends the earlier ones.
    auto add = [](SGetResActivities& reply, const char* id, const char* type, int64_t start, int64_t end, int64_t rewards) {
        ResActivity& made = Add(reply, id, type);
        made.set_start_time(noon + start * hour);
        made.set_end_time(noon + end * hour);
        made.set_reward_end_time(noon + rewards * hour);
    };
    Recall& recall = Recall::Instance();
    SGetResActivities reply;
    add(reply, "over", "8", -9, -8, -7);
    add(reply, "later", "5", 3, 4, 5);
    add(reply, "next", "8", 1, 2, 3);
    Load(reply);
    // Of two seasons to come, the one that starts in 1 hour goes before the one that starts in 3,
    // though it stands later in the list.
    EXPECT_EQ(recall.ActivityId(), "next");
    // Ended an hour ago but gives rewards for another hour, which counts for more than a season
    // still to come.
    add(reply, "reward", "5", -2, -1, 1);
    Load(reply);
    EXPECT_EQ(recall.ActivityId(), "reward");
    add(reply, "runs", "8", -1, 1, 2);
    add(reply, "runs too", "5", 0, 1, 2);
    // Index 4 is "runs", the season that is about to be chosen.
    reply.mutable_activities(4)->set_activity_sub_type("../Login");
    Load(reply);
    EXPECT_EQ(recall.ActivityId(), "runs");
    EXPECT_EQ(recall.resPath(), "BaseActivity") << "the server must not be able to name other folders";
    // One entry for each change of season. Loading the same season again adds none, and "runs too"
    // never replaces the one that runs.
    EXPECT_THAT(recall.seasons, testing::ElementsAre("next", "reward", "runs"));

    // A player who has met the conditions once stays in, even if they no longer hold. The next season checks them again.
    StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    EXPECT_TRUE(recall.Admits({2}, {2}));
    // Type 2 with value 2 admits only players who haven't paid. After this payment a fresh check
    // would refuse, so the second true comes from what the season remembers.
    player.RevenueUSDCents = 99;
    EXPECT_TRUE(recall.Admits({2}, {2}));
    reply.clear_activities();
    add(reply, "another", "8", -1, 1, 2);
    Load(reply);
    EXPECT_FALSE(recall.Admits({2}, {2}));
}

TEST_F(ActivityModelTest, ConditionsDecideWhoIsAdmitted) {
    StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    // Installed 3600 seconds ago, which lies between the 3599 and 4000 used for types 3 and 4
    // below.
    player.InstalledAt = static_cast<uint64_t>(noon - hour);
    struct Case {
        std::vector<int> types, values;
        bool poor, payer;
    };
    // Each type belongs to the value at the same place, and all pairs have to hold: {1, 2} with
    // {0, 1} admits only the payer. No types, an unknown type such as 7 and a type without a value
    // don't restrict anybody. With 3600 seconds since the installation, type 3 asks for at least
    // its value, so 3599 passes and 4000 fails; type 4 asks for at most its value, so it is the
    // other way round.
    for (const Case& each : std::vector<Case>{
             {{}, {}, true, true}, {{7}, {1}, true, true}, {{2}, {1}, false, true}, {{2}, {2}, true, false}, {{2}, {3}, true, true},
             {{1}, {0}, true, true}, {{1}, {1001}, false, false}, {{3}, {3599}, true, true}, {{3}, {4000}, false, false}, {{4}, {3599}, false, false},
             {{4}, {4000}, true, true}, {{5}, {1}, false, false}, {{1, 2}, {0, 1}, false, true}, {{1, 2}, {0}, true, true}}) {
        SCOPED_TRACE(testing::PrintToString(each.types) + testing::PrintToString(each.values));
        player.RevenueUSDCents = 0;
        EXPECT_EQ(ActivityModel::CheckOpenType(each.types, each.values), each.poor);
        player.RevenueUSDCents = 99;
        EXPECT_EQ(ActivityModel::CheckOpenType(each.types, each.values), each.payer);
    }
    EXPECT_TRUE(ActivityModel::CheckOpenType("", "5"));
    // The player has paid by now, so the second condition holds and the first one alone refuses.
    EXPECT_FALSE(ActivityModel::CheckOpenType("1,2", "1001,1"));
}

}  // namespace
