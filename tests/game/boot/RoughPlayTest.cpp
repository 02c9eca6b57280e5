// For half an hour of game time a player taps everything, drags, goes back at any moment, loses the connection, changes the clock and
// ends the game in the middle of things. The game always goes on, and no goods are lost or doubled.
#include "engine/data/Preferences.h"
#include "engine/data/Worker.h"
#include "engine/ui/Controls.h"
#include "game/core/EventManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CurrencyEvents.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelUtils.h"
#include "platform/Purchases.h"
#include "tests/game/boot/PlayerFixture.h"
#include "tests/game/level/Skill.h"

#include <set>

namespace {

// Everything in the save that could be lost or doubled.
using Goods = std::map<std::string, int>;

Goods Owned() {
    const StorageCook& save = PlayerSave();
    Goods goods{{"gems", DiamondModel::Instance().DiamondNumber()},
                {"coins", CoinModel::Instance().CoinNumberByWorldId(1)},
                {"bills", BillModel::Instance().BillNumber()},
                {"keys", KeyModel::Instance().KeyCount()}};
    auto size = [](const auto& list) { return static_cast<int>(list.Size()); };
    for (auto& [boost, count] : save.BoostsData) goods["boost " + boost] = count;
    for (auto& [order, delivered] : save.PaidOrders) goods["order " + order] = delivered;
    for (auto& [type, parts] : save.RoleData.OwnedParts) goods[fmt::format("clothes of type {}", type)] = size(parts->Parts);
    for (auto& [map, furniture] : save.MapFurniture) goods[fmt::format("furniture of {}", map)] = size(furniture->Buys);
    for (auto& [map, restaurant] : save.UpgradeData.MapUpgradeData) {
        goods["levels won in " + map] = static_cast<int>(
            std::ranges::count_if(restaurant->LevelResults, [](auto& level) { return level.second->Success.Get(); }));
        for (auto& [thing, level] : restaurant->UpgradeLevels) goods[fmt::format("{} of {}", thing, map)] = level;
    }
    return goods;
}

std::set<int> WonLevels() {
    std::set<int> won;
    for (auto& [map, restaurant] : PlayerSave().UpgradeData.MapUpgradeData)
        for (auto& [level, result] : restaurant->LevelResults)
            if (result->Success) won.insert(std::stoi(level));
    return won;
}

// Records what the player owns whenever the save changes, and since when the disk must have it.
class Ledger : public Component {
public:
    struct Entry {
        uint64_t version;                            // of the save
        Goods goods;
        double time;
        uint64_t change = 0;                         // the preferences' change that includes it for certain
    };
    // The first one is on the disk for certain; later ones may be lost if the game is killed.
    std::deque<Entry> entries;
    int coins = CoinModel::Instance().CoinNumberByWorldId(1);   // as the currency bars are told

private:
    void Created() override {
        Keep(EventDispatcher::Listen<CoinChangedEvent>([this](const CoinChangedEvent& change) {
            if (change.DataRealChanged && change.WorldId == 1) coins += change.ChangedNumber;
        }));
        Keep(EventManager::Instance().Listen<ProfileConflictEvent>([](const ProfileConflictEvent&) {
            ADD_FAILURE() << "asked to choose a save with only one device";
        }));
    }
    void LateStep() override {
        const Preferences& disk = Preferences::Instance();
        double now = Clock::Instance().RealTime();
        if (now >= nextWait) {                       // lets the disk keep up with the game's fast clock
            nextWait = now + 1;
            Worker::Instance().Finish();
        }
        uint64_t version = StorageManager::Instance().LocalVersion;
        if (entries.empty() || entries.back().version != version) entries.push_back({version, Owned(), now});
        constexpr double patience = 1.2;             // seconds until the save is written
        for (Entry& entry : entries)
            if (entry.change == 0 && now - entry.time > patience) entry.change = disk.Changes();
        while (entries.size() > 1 && entries[1].change > 0 && disk.OnDisk(entries[1].change)) entries.pop_front();
    }

    double nextWait = 0;
};

class RoughPlayTest : public PlayerFixture, public testing::WithParamInterface<int> {
protected:
    RoughPlayTest() {
        std::filesystem::copy("server/seasons", folder + "/seasons", std::filesystem::copy_options::recursive);
        server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
    }
    ~RoughPlayTest() override { Files::SetWatcher({}); }

    int RandomBelow(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
    bool OneIn(int count) { return RandomBelow(count) == 0; }

    // -- What the player does
    Vec2 Anywhere() {
        Vec2 size = Screen::Instance().Size();
        return {static_cast<float>(RandomBelow(static_cast<int>(size.x))), static_cast<float>(RandomBelow(static_cast<int>(size.y)))};
    }
    // From some random buttons, the one that was tapped least.
    Vec2 SomeButton() {
        std::vector<Button*> buttons;
        for (Node* root : Scene::Instance().Roots())
            for (Button* button : root->GetAllBelow<Button>(false)) buttons.push_back(button);
        Node* chosen = nullptr;
        for (int look = 0; !buttons.empty() && look < 12; ++look) {
            Node& node = buttons[static_cast<size_t>(RandomBelow(static_cast<int>(buttons.size())))]->Owner();
            if ((!chosen || tapped[node.Path()] < tapped[chosen->Path()]) && CanTap(node)) chosen = &node;
        }
        if (!chosen) return Anywhere();
        ++tapped[chosen->Path()];
        return Screen::Instance().FromNode(*chosen, chosen->Rect().Center());
    }
    void TapSomething() {
        Vec2 at = OneIn(4) ? Anywhere() : SomeButton();
        Input::Instance().Add({Input::Action::Down, 0, at, {}});
        Pass(1);
        if (OneIn(5)) {
            Input::Instance().Add({Input::Action::Move, 0, Anywhere(), {}});
            Pass(1);
        }
        Input::Instance().Add({Input::Action::Up, 0, at, {}});
        Pass(1);
    }
    void LoseTheConnection() {
        const Fault faults[] = {{.lost = true},
                                {.lost = true},
                                {.lost = true},
                                {.held = true},
                                {.empty = true},
                                {.status = 500},
                                {.error = 1 + RandomBelow(60)},
                                {.cut = static_cast<size_t>(RandomBelow(300))},
                                {.instead = "HTTP/1.1 200 OK\r\n\r\n<html>Welcome to our hotel!</html>"}};
        Fault fault = faults[RandomBelow(std::size(faults))];
        fault.times = 1 + RandomBelow(4);
        server.Fail("", fault);
    }
    // Reconnects, unless the server itself is down.
    void Connect() {
        server.ClearFaults();
        if (seconds < serverBackAt) server.Fail("", {.lost = true, .times = Fault::Always});
    }
    void TurnTheScreen() {
        static constexpr int widths[] = {1334, 1000, 1625, 750, 500, 2400};
        Screen::Instance().SetSize(widths[RandomBelow(std::size(widths))], 750);
    }
    void ChangeDeviceClock() {
        int64_t right = Clock::Instance().UtcNow() - clockError;
        clockError = OneIn(2) ? 0 : (RandomBelow(400) - 200) * int64_t{3'600'000};
        Clock::Instance().SetUtc(right + clockError);
    }
    void DoSomething() {
        int what = RandomBelow(1000);
        if (what < 700) TapSomething();
        else if (what < 800) Input::Instance().AddKey(Key::Escape);
        else if (what < 845) LoseTheConnection();
        else if (what < 864) Connect();
        else if (what < 865) {
            serverBackAt = seconds + static_cast<float>(60 + RandomBelow(240));
            Connect();
        } else if (what < 900) {
            Engine::Current().Pause(true);
            Engine::Current().Pause(false);
        } else if (what < 910) SceneFsm::Instance().BackToLogin();
        else if (what < 918) TurnTheScreen();
        else if (what < 920) ChangeDeviceClock();
        else if (what < 922) RestartGame(OneIn(3));
        else if (Level()) Cook(true, static_cast<float>(RandomBelow(40)));
        Pass(1 + RandomBelow(20));
    }
    // Otherwise there would be nothing to lose.
    void CookUndisturbed() {
        serverBackAt = 0;
        Connect();
        Pass(1);
        Cook();
        Pass(60);
    }
    // If a download is needed first, this tries again until the server is back.
    void ReachLevel() {
        GoOnUntil([this] {
            if (serverBackAt > 0 && (serverBackAt -= 0.1f) <= seconds) {   // the time may have come during a level
                serverBackAt = 0;
                Connect();
            }
            return Level();
        });
    }
    void Pass(int frames) {
        constexpr float frame = 1 / 20.0f;
        for (; frames > 0; --frames, seconds += frame) Engine::Current().Frame(frame);
        std::this_thread::yield();
    }

    // -- Ending and starting
    void Start() {
        GameMain::Start();
        Node& node = Scene::Instance().Make("Ledger");
        node.KeepAcrossScenes();
        ledger = node.Add<Ledger>();
    }
    // Restarts the game. If not `cleanly`, it is killed: from some moment on nothing reaches the disk or the server.
    void RestartGame(bool cleanly) {
        std::atomic<int> left = cleanly ? INT_MAX : RandomBelow(6);
        Files::SetWatcher([&](std::string_view, const std::string&) {
            if (left-- > 0) return 0;
            server.ClearFaults();
            server.Fail("", {.status = 503, .times = Fault::Always});
            return EROFS;
        });
        for (int tap = 0; !cleanly && tap < 40 && left >= 0; ++tap) TapSomething();
        std::deque<Ledger::Entry> known = ledger->entries;
        if (cleanly) known.erase(known.begin(), known.end() - 1);
        else left = 0;
        Clock::Instance().SetUtc(Clock::Instance().UtcNow() - std::exchange(clockError, 0));
        Restart(RandomBelow(2));
        Files::SetWatcher({});
        Connect();
        Compare(known);
        server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
        Start();
    }
    // The save may have been written in the middle of a frame, between two entries.
    static void Compare(const std::deque<Ledger::Entry>& known) {
        StorageManager::Instance().Init();
        uint64_t version = StorageManager::Instance().LocalVersion;
        EXPECT_GE(version, known.front().version) << "a written save is gone";
        auto after = std::ranges::find_if(known, [version](auto& entry) { return entry.version > version; });
        Goods now = Owned();
        Goods before = after == known.begin() ? now : std::prev(after)->goods;
        Goods next = after == known.end() ? before : after->goods;
        for (auto* goods : {&now, &before, &next})
            for (auto& [name, count] : *goods)
                if (now[name] != before[name] && now[name] != next[name]) ADD_FAILURE() << name << ": " << before[name] << ", then " << now[name];
    }
    // As if the player had played for weeks.
    void SkipToLevel(int level) {
        ClientMgr::Instance().DebugUnlockLevel(level);
        ClientMgr::Instance().SetLastFightLevelId(level);
        KeyModel::Instance().AddKey(keys = 10, {});
        wonBefore = WonLevels();
        CoinModel::Instance().SetCoin(30'000);
        DiamondModel::Instance().SetDiamondNumber(5'000);
        Pass(1);
        RestartGame(true);
    }

    // -- What the player owns while playing
    void Check() {
        EXPECT_EQ(CoinModel::Instance().CoinNumberByWorldId(1), ledger->coins);
        int won = keys;
        for (int id : WonLevels())                   // levels after the last designed one give no keys
            if (auto level = CommonUtils::GetLevelCfgByLevelId(id); level && !wonBefore.contains(id)) won += level->UnlockFragment;
        EXPECT_EQ(KeyModel::Instance().TotalKeyCount(), won);
    }

    std::minstd_rand random{static_cast<unsigned>(GetParam())};
    std::map<std::string, int> tapped;               // taps, by the button's path
    Ref<Ledger> ledger;
    std::set<int> wonBefore;                         // levels won without keys, by SkipToLevel
    int keys = 0;                                    // given instead
    float seconds = 0, serverBackAt = 0;             // game time; when the server is back
    int64_t clockError = 0;                          // error of the clock, in milliseconds
};

TEST_P(RoughPlayTest, TheGameAlwaysGoesOnAndNothingIsLost) {
    AllowLog(testing::HasSubstr("request failed"));  // when the connection is lost
    AllowLog(testing::HasSubstr("failed errno"));    // when the server refuses
    AllowLog(testing::HasSubstr("Upload image failed"));
    AllowLog(testing::HasSubstr("No ranking"));
    AllowLog(testing::HasSubstr("a file was not fetched"));
    AllowLog(testing::HasSubstr("cannot be read"));
    AllowLog(testing::HasSubstr("The profile was not created"));
    AllowLog(testing::HasSubstr("Read-only file system"));   // when the game is killed
    Start();
    GoOnUntil([] { return Level(); });
    static constexpr int come[] = {0, 1012, 2003, 1007, 3002};
    if (int level = come[GetParam() % std::size(come)]) SkipToLevel(level);
    size_t won = WonLevels().size();
    for (float next = 60; seconds < 1800 && !HasFailure(); next += 60) {
        server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow() - clockError));
        while (seconds < next) DoSomething();
        if (EnergyModel::Instance().EnergyNumber() < 2) EnergyModel::Instance().SetEnergy(5);   // as after a pause
        ReachLevel();
        Check();
        if (static_cast<int>(next) % 300 == 0) CookUndisturbed();
        if (static_cast<int>(next) % 600 == 120) Cook(false);   // loses the level
    }
    EXPECT_GT(WonLevels().size(), won);
    serverBackAt = 0;
    RestartGame(true);                               // the server now tells again which seasons run
    GoOnUntil([] { return Level(); });
    StorageManager::Instance().SyncForceRemote = true;   // the shop forgets an order once the server has the goods
    GoOnUntil([] { return Purchases::Instance().Orders().empty(); });
    EXPECT_THAT(Purchases::Instance().Orders(), testing::IsEmpty()) << "paid orders that were not delivered";
}

// ROUGH=100 ./check '*RoughPlay*' runs it with 100 players
INSTANTIATE_TEST_SUITE_P(Seeds, RoughPlayTest, testing::Range(1, 1 + std::stoi(Setting("ROUGH", "10"))));

}  // namespace
