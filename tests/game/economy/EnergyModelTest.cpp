/*
 * Checks how energy returns with time, is spent and bought, and becomes unlimited for a while,
 * above all when clocks disagree. Most tests write the energy and its timestamp straight into the
 * save, let frames pass and read the model. Frames of zero length make the model recalculate
 * without time moving on. The same fixture is built on a plain base or on one with a test server,
 * since the server's time, once known, takes precedence over the device's clock.
 */
#include "game/economy/EnergyModel.h"

#include "game/economy/DiamondModel.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"
#include "tests/game/net/ServerFixture.h"

namespace {

constexpr int minute = 60'000;

// Member initialisers run before the constructor's body, so the model is obtained before the
// tables are loaded. LoadTables is static and separate because the tests that restart the game
// must load the tables again.
template <class Base>
struct EnergyTest : Base {
    EnergyTest() { LoadTables(); }
    static void LoadTables() {
        // At most 5 energy, 1 more every 600 seconds, which is 10 minutes, and 20 diamonds for a
        // refill.
        LoadGameTables({{"global", R"([{"MaxUserEnergy":5,"EnergyRefillTime":600,"EnergyRefillAmount":1,"EnergyGemPrice":20}])"}});
    }
    EnergyModel& energy = EnergyModel::Instance();
    StorageCook& save = PlayerSave();
};

struct EnergyModelTest : EnergyTest<Fixture> {};
struct EnergyServerTest : EnergyTest<ServerFixture> {};

}  // namespace

TEST_F(EnergyModelTest, ComesBackWithTime) {
    // A negative energy counts as 0, so -3 after 15 minutes gives 1 with 5 minutes left over. 4
    // after 35 minutes gains one, reaches the maximum of 5 and keeps the other 25 minutes. 7 is
    // above the maximum and is neither cut nor raised. A timestamp 600 minutes in the future is
    // set to the present.
    struct {
        int energy, minutesAgo, then, waited;
    } cases[] = {{-3, 15, 1, 5}, {3, 5, 3, 5}, {3, 15, 4, 5}, {4, 35, 5, 25}, {7, 60, 7, 60}, {2, -600, 2, 0}};
    for (auto& each : cases) {
        int64_t now = Clock::Instance().UtcNow();
        save.Energy = each.energy;
        save.LastAddEnergyTime = now - each.minutesAgo * minute;
        Frames(1, 0);
        EXPECT_EQ(energy.EnergyNumber(), each.then) << each.minutesAgo;
        // The timestamp moves by whole intervals, not to the present. Otherwise the 5 minutes left
        // of 15 would be lost at each gain.
        EXPECT_EQ((now - save.LastAddEnergyTime) / minute, each.waited) << each.minutesAgo;
    }
    save.LastAddEnergyTime = 0;                                   // no wait has begun yet, and the maximum has been raised
    Frames(1, 0);
    EXPECT_EQ(energy.LeftAutoAddEnergyTime(), 10 * minute);
}

// Whether the pass raises the maximum is known only after the start.
TEST_F(EnergyModelTest, ComesBackUpToAMaximumThatIsRaisedLater) {
    // Time that the lower maximum couldn't use must be kept. From 3, two energies use 20 of the 60
    // minutes, and the other 40 still pay for the two up to 7. From 5 two are added after the
    // raise, and from 6 one.
    for (int left : {3, 5, 6}) {
        energy.SetExtraMaxEnergy(0);
        save.Energy = left;
        save.LastAddEnergyTime = Clock::Instance().UtcNow() - 60 * minute;
        Frames(1, 0);
        energy.SetExtraMaxEnergy(2);
        Frames(1, 0);
        EXPECT_EQ(energy.EnergyNumber(), 7) << left;
    }
}

TEST_F(EnergyModelTest, CanBeSpentBoughtAndUnlimitedForATime) {
    save.Energy = 5;
    EXPECT_TRUE(energy.CostEnergy(1, {}));
    EXPECT_EQ(energy.LeftAutoAddEnergyTime(), 10 * minute) << "the wait begins when the first energy is spent";
    EXPECT_FALSE(energy.CostEnergy(5, {}));
    EXPECT_FALSE(energy.BuyEnergyWithDiamond());
    // One refill costs 20 and leaves 10.
    DiamondModel::Instance().SetDiamondNumber(30);
    EXPECT_TRUE(energy.BuyEnergyWithDiamond());
    EXPECT_FALSE(energy.BuyEnergyWithDiamond()) << "the energy is full";
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 10);
    // 30 days are 2,592,000,000 ms, above the 2,147,483,647 of a signed int. The LL on the first
    // factor makes the whole product 64 bits wide. The second grant is added to the first and
    // doesn't replace it.
    energy.SetEnergyUnlimitedTime(30LL * 24 * 60 * minute, {});   // more than 32 bits hold
    energy.SetEnergyUnlimitedTime(60 * minute, {});
    EXPECT_EQ(energy.EnergyUnlimitedLeftTime(), (30LL * 24 + 1) * 60 * minute);
    // While energy is unlimited, spending succeeds and takes nothing, so the 5 from the refill
    // remain.
    EXPECT_TRUE(energy.CostEnergy(1, {}));
    EXPECT_EQ(energy.EnergyNumber(), 5);
}

// Without a server's time, an hour must last exactly an hour of play.
TEST_F(EnergyModelTest, SettingTheClockBackDoesNotChangeUnlimitedEnergy) {
    int64_t now = Clock::Instance().UtcNow();
    energy.SetEnergyUnlimitedTime(60 * minute, {});
    // Puts the clock anywhere, plays the given minutes in frames of a quarter second, and returns
    // what is left. Only the minutes played may count: 60 - 20 = 40, then 30, 20, 10 and 0,
    // wherever the clock jumped in between.
    auto play = [&](int64_t from, int minutes) {
        Clock::Instance().SetUtc(from);
        Frames(minutes * 60 * 4, 0.25f);
        return energy.EnergyUnlimitedLeftTime();
    };
    EXPECT_NEAR(play(now - 24 * 60 * minute, 20), 40 * minute, 1000);
    EXPECT_NEAR(play(now + 20 * minute, 10), 30 * minute, 1000) << "the clock is right again";
    EXPECT_NEAR(play(now, 10), 20 * minute, 1000);
    EXPECT_NEAR(play(now, 10), 10 * minute, 1000);
    EXPECT_EQ(play(now, 11), 0);
    energy.SetEnergyUnlimitedTime(10 * minute, {});
    EXPECT_EQ(play(now + 365LL * 24 * 60 * minute, 11), 0);
    EXPECT_EQ(play(now, 1), 0) << "what ended by a clock that was ahead stays over";
}

// Older saves only have the end of unlimited energy, not how much was given.
TEST_F(EnergyModelTest, MoreUnlimitedEnergyLeavesThatOfAnOlderSave) {
    // The save holds this end in seconds, while the model's methods take and return milliseconds.
    save.UnlimitedEnergyEndUTCTimeInSeconds = Clock::Instance().UtcNow() / 1000 + 120 * 60;
    energy.SetEnergyUnlimitedTime(30 * minute, {});
    EXPECT_NEAR(energy.EnergyUnlimitedLeftTime(), 150 * minute, 1000);
}

// Such a clock may end what was paid for, or shorten it, just when the player gets more.
TEST_F(EnergyModelTest, AClockThatWasAheadCostsNoUnlimitedEnergy) {
    const int64_t now = Clock::Instance().UtcNow(), hour = 60 * minute;
    // 10 hours ahead shorten the 24 hours that were granted. 30 hours or a year ahead end them.
    for (int64_t ahead : {10 * hour, 30 * hour, 365 * 24 * hour}) {
        SCOPED_TRACE(ahead / hour);
        // Clears what the previous round left, before the clock goes back to its start.
        energy.SetEnergyUnlimitedTimeDirectly(0);
        Clock::Instance().SetUtc(now);
        energy.SetEnergyUnlimitedTime(24 * hour, {});
        for (int gifts = 0; gifts < 2; ++gifts) {
            Clock::Instance().SetUtc(now + ahead + gifts * hour);
            Frames();
            energy.SetEnergyUnlimitedTime(30 * minute, {});
            EXPECT_GT(energy.EnergyUnlimitedLeftTime(), 29 * minute) << "the gift must count by that clock, too";
        }
        Clock::Instance().SetUtc(now + 2 * hour);
        Frames();
        // By the right clock 24 - 2 = 22 hours of the grant remain. The two gifts of 30 minutes
        // can add up to one hour, so 23 hours is the most.
        EXPECT_GE(energy.EnergyUnlimitedLeftTime(), 22 * hour + 29 * minute);
        EXPECT_LE(energy.EnergyUnlimitedLeftTime(), 23 * hour);
        // Even 24 hours and both gifts make just 25, so nothing may be left after 26.
        Clock::Instance().SetUtc(now + 26 * hour);
        Frames();
        EXPECT_EQ(energy.EnergyUnlimitedLeftTime(), 0) << "it is over by the right clock";
    }
}

// Setting the device's clock ahead must not shorten the wait. If the connection is lost later, energy must still come back.
TEST_F(EnergyServerTest, ComesBackByTheServersClock) {
    int64_t now = Clock::Instance().UtcNow();
    server.SetTime(static_cast<uint64_t>(now));
    ASSERT_TRUE(LogIn());
    Await([] { return APIManager::Instance().KnowsServerTime(); });
    save.Energy = 0;
    save.LastAddEnergyTime = now;
    // The device is a day ahead, but the server's time is known and hasn't moved, so no energy may
    // appear.
    Clock::Instance().SetUtc(now + 24 * 60 * minute);
    Frames(5, 0);
    EXPECT_EQ(energy.EnergyNumber(), 0);
    Clock::Instance().SetUtc(now);
    server.Fail("", {.lost = true, .times = Fault::Always});
    auto fly = [this](int hours) { Frames(hours * 60 * 60 * 4, 0.25f); };
    fly(3);
    // Emptied three hours into the outage, to show that time still counts then. Five energies need
    // 50 minutes, and the last hour covers them.
    save.Energy = 0;
    fly(1);
    EXPECT_EQ(energy.EnergyNumber(), 5);
}

// The player returns a day later. That day counts once the server has been asked, even if it doesn't answer.
TEST_F(EnergyServerTest, ComesBackOverNightWithoutAServer) {
    int64_t now = Clock::Instance().UtcNow();
    ASSERT_TRUE(LogIn());
    Await([] { return APIManager::Instance().KnowsServerTime(); });
    save.Energy = 0;
    save.LastAddEnergyTime = now;
    Play(2);
    Restart(1);
    LoadTables();
    Play(1);
    // The model is fetched anew, because the fixture's reference was taken before the restart. The
    // night doesn't count yet, as the server hasn't been asked.
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 0);
    server.Fail("", {.status = 500, .times = Fault::Always});
    bool asked = false;
    // The callback also comes for a failed request. That failure is what allows the device's clock
    // to be used for energy.
    APIManager::Instance().HeartBeat([&asked] { asked = true; });
    Await([&asked] { return asked; });
    Frames(2);
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 5);
    EXPECT_LT(APIManager::Instance().GetServerTime(), now + 60 * minute) << "apart from energy no day has passed";
}

// Until the server tells the time, the clock is a day behind.
TEST_F(EnergyServerTest, AnHourWonBeforeTheServerAnswersLastsAnHour) {
    ASSERT_TRUE(LogIn());
    Await([] { return APIManager::Instance().KnowsServerTime(); });
    energy.SetEnergyUnlimitedTime(120 * minute, {});
    Play(2);
    Restart(1);
    LoadTables();
    server.Fail("", {.lost = true, .times = Fault::Always});
    // Granted while the server can't be reached, on top of whatever yesterday's two hours seem to
    // have left.
    EnergyModel::Instance().SetEnergyUnlimitedTime(60 * minute, {});
    Frames(10 * 60 * 4, 0.25f);
    Restart(1);                                      // no answer in this run either
    LoadTables();
    // The result isn't needed. The call makes sure that the model exists while the next ten
    // minutes are played.
    EnergyModel::Instance();
    Frames(10 * 60 * 4, 0.25f);
    ASSERT_FALSE(APIManager::Instance().KnowsServerTime());
    server.ClearFaults();
    SetTime(Clock::Instance().UtcNow());
    // Ten minutes were played in each of the two runs, so 60 - 20 = 40 remain. Yesterday's 120
    // minutes must not be added.
    EXPECT_NEAR(EnergyModel::Instance().EnergyUnlimitedLeftTime(), 40 * minute, minute) << "yesterday's rest is over, the new hour isn't";
}
