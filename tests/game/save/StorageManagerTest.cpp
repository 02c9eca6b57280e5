#include "game/save/StorageManager.h"

#include "engine/data/Ciphers.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Worker.h"
#include "game/core/RijndaelManager.h"
#include "game/net/ProfileSync.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "tests/Fixture.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

namespace {

class StorageManagerTest : public Fixture {
protected:
    void Restart(const std::string& data = {}) {
        Fixture::Restart(data);
        Save().Init();
    }
    static StorageManager& Save() { return StorageManager::Instance(); }
    static StorageCook& Cook() { return Save().GetStorage<StorageCook>(); }
    static Preferences& Prefs() { return Preferences::Instance(); }
    static void Store(const std::string& key, std::string_view text) {
        Prefs().SetText(key, ToBase64(RijndaelManager::Instance().EncryptStringToBytes(text)));
    }
};

TEST_F(StorageManagerTest, WritesOncePerSecondOrAtOnceIfUrgent) {
    std::string last;
    auto written = [&] {
        std::string before = std::exchange(last, Prefs().GetText("StorageData"));
        return last != before;
    };
    Save().Init();
    Play(1.5f);
    EXPECT_TRUE(written()) << "the data about the device must be written";
    Play(1.4f);
    EXPECT_FALSE(written()) << "nothing has changed";
    Cook().LastLevel = 1001;
    Frames();
    EXPECT_TRUE(written()) << "the first change after a quiet second must be written at once";
    Cook().LastLevel = 1002;
    Play(0.9f);
    EXPECT_FALSE(written()) << "once a second is enough";
    Play(0.2f);
    EXPECT_TRUE(written());
    Cook().Energy = 3;
    Frames();
    EXPECT_TRUE(written()) << "energy must be written at once";
    uint64_t version = Save().LocalVersion;
    Play(3);
    EXPECT_FALSE(written());
    EXPECT_EQ(Save().LocalVersion, version) << "writing must not count as a change";
}

TEST_F(StorageManagerTest, NothingIsLostByPausingOrQuitting) {
    struct Ladder : Component {   // changes the save on pausing and quitting, as other components do
        void OnPause(bool) override { Cook().LastLevel += 1; }
        void OnQuit() override { Cook().LastLevel += 1; }
    };
    Save().Init();
    Scene::Instance().Make("ladder").Add<Ladder>();
    engine->Pause(true);
    std::string killed = folder + "-killed";
    std::filesystem::copy(folder, killed, std::filesystem::copy_options::recursive);
    Restart();
    EXPECT_EQ(Cook().LastLevel, 2);
    Restart(killed);
    EXPECT_EQ(Cook().LastLevel, 1);
    engine.reset();
    std::filesystem::remove_all(killed);
}

TEST_F(StorageManagerTest, LoadsWhatIsReadable) {
    struct Case {
        const char* what;
        std::function<void()> harm;
        std::string expected;   // level, version, what the server is known to have; whether new players' goods are due again
        const char* log;
    };
    for (auto& [what, harm, expected, log] : std::vector<Case>{
             {"untouched", [] {}, "level 1005 version 9 server 7", nullptr},
             {"an older form", [] { Store("StorageData", R"({"StorageCommon":{"old":1},"StorageCook":{"lastLevel":3}})"); },
              "level 3 version 9 server 7", nullptr},
             {"cut", [] { Prefs().SetText("StorageData", Prefs().GetText("StorageData").substr(0, 500)); },
              "level 0 version 0 server 0 goods", "The save is damaged: it is not a JSON object"},
             {"no JSON", [] { Store("StorageData", R"({"StorageCook":{"lastLevel":3)"); }, "level 0 version 0 server 0 goods",
              "The save is damaged: it is not a JSON object"},
             {"missing", [] { Prefs().Delete("StorageData"); }, "level 0 version 0 server 0 goods", nullptr},
             {"another key", [] { Files::Delete(Files::DataFolder() + "/key"); }, "level 0 version 0 server 0 goods",
              "The save is damaged: it is not a JSON object"},
             {"one member", [] { Store("StorageData", R"({"StorageCommon":{},"StorageCook":{"lastLevel":3,"coin":[]}})"); },
              "level 3 version 9 server 0", "damaged: StorageCook coin is not an object"},
             {"one member, and its version: the server's save may not replace it unasked", [] {
                  Store("StorageData", R"({"StorageCommon":{},"StorageCook":{"lastLevel":3,"coin":[]}})");
                  Prefs().SetText("StorageVersion", "?");
              }, "level 3 version 1 server 0", "damaged: StorageCook coin is not an object"},
             {"the mark of new players' goods", [] { Prefs().Delete("RunOnce"); }, "level 1005 version 9 server 7", nullptr},
             {"its version", [] { Prefs().SetText("StorageVersion", "?"); }, "level 1005 version 9 server 7", nullptr},
             {"its version, when nothing was sent since", [] {
                  Prefs().SetText("StorageVersion", "?");
                  Store("RemoteVersionLocal", "7");
              }, "level 1005 version 8 server 7", nullptr},
             {"the server's", [] { Prefs().SetText("RemoteStorageVersion", "?"); }, "level 1005 version 9 server 0", nullptr},
         }) {
        Prefs().DeleteAll();
        Restart();
        Save().RunOnce([] { Cook().LastLevel = 1005; });
        Save().SaveToLocal();
        Store("StorageVersion", "9");
        Store("RemoteStorageVersion", "7");
        Store("RemoteVersionLocal", "8");
        harm();
        std::string stored = Prefs().GetText("StorageData");
        if (log) ExpectLog(testing::HasSubstr(log));
        Restart();
        uint64_t server = ProfileSync::Instance().RemoteVersionACK();
        std::string found = fmt::format("level {} version {} server {}", Cook().LastLevel, Save().LocalVersion, server);
        if (Save().RunOnce([] {})) found += " goods";
        EXPECT_EQ(found, expected) << what;
        EXPECT_EQ(Prefs().GetText("StorageDataDamaged"), log ? stored : "") << what;
    }

    for (const char* damaged : {"one", "two", "two"}) {
        Prefs().SetText("StorageData", damaged);
        ExpectLog(testing::HasSubstr("The save is damaged"));
        Restart();
    }
    EXPECT_EQ(Prefs().GetText("StorageDataDamaged"), "one");
    EXPECT_EQ(Prefs().GetText("StorageDataDamaged2"), "two");
    EXPECT_FALSE(Prefs().Has("StorageDataDamaged3"));
}

// Plays a first session in a process that ends just before it would change the disk once too often. Its exit status is the level that
// the save must have reached by then, or 100 if the session was completed.
[[noreturn]] void PlayUntilKilled(const std::string& data, int changes) {
    int safe = 0;
    Files::SetWatcher([&](std::string_view, const std::string&) {
        if (changes-- == 0) _exit(safe);
        return 0;
    });
    auto engine = std::make_unique<Engine>(EngineOptions{.window = false, .smooth = false, .sound = false, .data = data});
    auto frames = [&](int count, bool othersWrite) {
        for (int frame = 0; frame < count; ++frame) {
            if (othersWrite) Preferences::Instance().SetInt("frame", frame);
            engine->Frame(1 / 60.0f);
            Worker::Instance().Finish();
        }
    };
    auto& save = StorageManager::Instance();
    auto& cook = save.GetStorage<StorageCook>();
    auto reach = [&](int level) {
        cook.LastLevel = level;
        for (int i = 0; i < 60; ++i) cook.UpgradeData.MapUpgradeData.GetOrAdd("1").LevelResults.GetOrAdd(std::to_string(1000 + i)).Time = level;
    };
    frames(100, false);
    save.RunOnce([&] { cook.FragmentCount = 3; });
    frames(20, true);
    reach(1);
    frames(65, true);   // a second and a little
    safe = 1;
    reach(2);
    engine.reset();
    _exit(100);
}

TEST_F(StorageManagerTest, EndingAtAnyMomentLosesASecondAtMost) {
    engine.reset();
    for (int changes = 0, status = 0; status != 100 && !HasFailure(); ++changes) {
        SCOPED_TRACE(fmt::format("after {} changes on the disk", changes));
        std::string data = fmt::format("{}/{}", folder, changes);
        pid_t child = fork();
        if (child == 0) PlayUntilKilled(data, changes);
        ASSERT_EQ(waitpid(child, &status, 0), child);
        ASSERT_TRUE(WIFEXITED(status));
        status = WEXITSTATUS(status);

        Restart(data);
        int level = Cook().LastLevel;
        auto* map = Cook().UpgradeData.MapUpgradeData.Find("1");
        EXPECT_GE(level, std::min(status, 2));
        EXPECT_EQ(map ? map->LevelResults.Find("1059")->Time.Get() : 0, level) << "the whole save must be from the same moment";
        EXPECT_EQ(Save().RunOnce([] {}), Cook().FragmentCount == 0) << "new players' goods must come exactly once";
        engine.reset();
    }
}

}  // namespace
