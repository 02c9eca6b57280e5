// Whatever happens to the content, the disk, the server or the account, there is a way into the kitchen.
#include "engine/data/Bundle.h"
#include "engine/data/Digests.h"
#include "engine/data/Preferences.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/VersionManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/ProfileSync.h"
#include "game/save/StorageManager.h"
#include "game/shop/store/Orders.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/world/MapDownloadMgr.h"
#include "platform/Purchases.h"
#include "server/Player.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/boot/PlayerFixture.h"

// Each test works on its own copy of the server's content, in `served`, because Publish renames
// folders and rewrites files there. The helpers fall into two groups: some break or change things
// on the disk or the server, the others play the part of a player who taps through whatever
// appears until the kitchen is reached.
class WayInTest : public PlayerFixture {
protected:
    WayInTest() {
        AllowLog(testing::_);   // for what a test breaks
        // The path must be free before the copy. remove deletes a link itself, not what it points
        // to, and it throws on a folder that has content. The recursive copy then creates a
        // separate folder.
        std::filesystem::remove(folder + "/served");
        std::filesystem::copy(Files::ContentFolder() + "/server", folder + "/served", std::filesystem::copy_options::recursive);
    }

    static SceneType CurrentScene() { return SceneFsm::Instance().GetCurrSceneType(); }
    static bool InKitchen() { return CurrentScene() == SceneType::Game; }

    // A player who has won a few levels looks at each screen for 12 seconds, and goes on without what can't be loaded.
    void StartAndEnterKitchen() {
        Preferences::Instance().SetInt("GDPR", 1);
        // A CreatedTime other than 0 stands for a character that has been made, so this start
        // skips its creation. AnAccountWithoutASaveStartsANewGame waits for the same field to
        // change.
        Save().RoleData.CreatedTime = 1;
        // This only ever raises the level. A save at 1010 keeps its 1010, one at 0 starts with
        // 1003.
        Save().MaxLevel = std::max<int>(Save().MaxLevel, 1003);
        GameMain::Start();
        EnterKitchen();
    }
    // Takes at most 15 steps: wait for a notice or a settled scene, look at it, then do the one
    // thing that leads on from there. When the steps are used up it returns without failing, so
    // callers check InKitchen themselves.
    void EnterKitchen() {
        for (int step = 0; step < 15; ++step) {
            Until([this] {
                return CanTap("Notice/__Panel/OkButton") || (CurrentScene() != SceneType::Loading && CurrentScene() != SceneType::None);
            });
            Look();
            // A notice is looked for before the scene, so one that lies over the kitchen is still
            // answered and counted. If it offers both buttons it is declined, otherwise confirmed.
            if (CanTap("Notice/__Panel/OkButton")) {
                questions.push_back(At("Notice/__Panel/Text").Get<Label>()->Text());
                std::string button = CanTap("Notice/__Panel/CancelButton") ? "Notice/__Panel/CancelButton" : "Notice/__Panel/OkButton";
                EXPECT_THAT(At(button).GetBelow<Label>()->Text(), testing::Not(testing::HasSubstr("UI_")));   // texts may not be loaded yet
                Tap(button);
            } else if (InKitchen()) {
                return;
            } else if (CanTap("Login/PlayButton")) {
                Tap("Login/PlayButton");
            } else if (CurrentScene() == SceneType::World) {
                ClientMgr::Instance().EnterCurGameScene();
            }
            Play(0.5f);
        }
    }
    // For 12 seconds. A notice can open while something is still being loaded.
    void Look() {
        if (silent) return Play(12);
        // The end is measured in real time while the frames run on, so answers from the server can
        // arrive before EnterKitchen decides what to tap. A silent server has nothing to send,
        // hence the plain Play(12) above.
        for (double end = Clock::Instance().RealTime() + 12; Clock::Instance().RealTime() < end;) FastFrame();
    }
    void GoToTheMapAndBack() {
        ClientMgr::Instance().BeforeEnterWorld({});
        // A notice ends the wait too, since it may hold up the way to the map. EnterKitchen
        // answers it then, and it adds to the questions already counted on the way in.
        Until([this] { return CurrentScene() == SceneType::World || CanTap("Notice/__Panel/OkButton"); });
        EnterKitchen();
    }
    // Waits for the server in real time; if it is silent, the game runs fast.
    void Until(const std::function<bool()>& reached) {
        if (!silent) return Await(reached);
        // Gives up quietly after 3600 rounds. The condition is checked before each one, so a wait
        // for something already true costs no frame.
        for (int frame = 0; frame < 60 * 60 && !reached(); ++frame) Frames();
    }

    // Changes one byte in the middle and keeps the file's size, so only a look at the content can
    // tell. The bundle must already be on the disk, as value() throws otherwise. A second call on
    // the same untouched file would restore it, because the same bits are flipped back.
    static void Damage(const std::string& bundle) {
        std::string file = FilePathTools::GetBundleLoadPath(bundle), bytes = Files::Read(file).value();
        bytes[bytes.size() / 2] ^= 0x15;
        Files::Replace(file, bytes);
    }
    // Reads the list anew on each call, so after Publish it gives the new version.
    VersionInfo Served() const { return VersionInfo::Read(Files::Read(folder + "/served/android/Version.1.txt").value()).value(); }
    // Publishes new content in which `change` has edited this bundle's texts. The server no longer has the old one.
    void Publish(const std::string& group, const std::string& name, const std::function<void(std::string&)>& change) {
        std::string served = folder + "/served/android/";
        VersionInfo version = Served();
        // `before` gets the old name while version.Version already carries the new one: "1"
        // becomes "1x", and a second call makes it "1xx". `file` is built after that, in the same
        // declaration, and so points into the new folder, which exists only once the next line has
        // renamed it.
        std::string before = std::exchange(version.Version, version.Version + "x"), file = served + version.Version + "/" + name;
        Files::Rename(served + before, served + version.Version);
        std::vector<AssetRef> assets;
        for (const AssetRef& asset : Bundle::Open(file)->All()) {
            auto copy = std::make_shared<Asset>(*asset);
            // `change` runs on each part of each asset in the bundle, so it has to cope with texts
            // that it isn't meant for. That is why SetNumber returns when the key is missing.
            for (auto& [extension, content] : copy->parts) change(content);
            assets.push_back(copy);
        }
        std::string bytes = Bundle::Pack("newer", assets);
        // The entry is looked up by group and name, so `group` must be the one under which the
        // list keeps this bundle. Both fields take the digest of the new bytes, so that list and
        // file agree.
        AssetBundleInfo& info = version.ResGroups[group].AssetBundles[name];
        info.Md5 = info.HashString = Md5Of(bytes);
        Files::Replace(file, bytes);
        // The list follows the bundle, so that whoever reads the new list finds the file it
        // describes.
        Files::Replace(served + "Version.1.txt", version.Write());
    }
    // Replaces the first run of digits after the first occurrence of the key: with "maxLevel" and
    // 1007, `"maxLevel":1003,` becomes `"maxLevel":1007,`. The search starts at the key's opening
    // quote, so the key itself must not contain digits. A sign or a fraction would stay as it is.
    static void SetNumber(std::string& text, const std::string& key, const std::string& value) {
        size_t at = text.find('"' + key + '"');
        if (at == text.npos) return;
        at = text.find_first_of("0123456789", at);
        text.replace(at, text.find_first_not_of("0123456789", at) - at, value);
    }

    std::vector<std::string> questions;   // dialogs that were answered
    bool silent = false;                  // the server never answers
};

TEST_F(WayInTest, ThePlayerGetsInWhateverIsBroken) {
    StartAndEnterKitchen();
    struct Case {
        const char* broken;
        std::function<void()> breaks;
        size_t questions;                 // dialogs to answer, at most
    };
    // The cases run one after another on the same disk and the same served content. Only what is
    // reset at the end of the loop is undone; a published version stays for the cases after it.
    // The number covers the whole round, both the way in and the trip to the map and back.
    for (const Case& each : std::vector<Case>{
             {"nothing", [] {}, 0},
             {"a byte of the tables", [] { Damage("configs/commonconfig.ab"); }, 0},
             {"a byte of the guests", [] { Damage("configs/npcconfig.ab"); }, 0},
             {"a byte of the panels", [] { Damage("spriteatlas/uicommon.ab"); }, 0},
             {"the list of what is here", [] { Files::Replace(FilePathTools::GetBundleLoadPath("Version.txt"), "{"); }, 0},
             {"the server", [this] { server.Fail("", {.lost = true, .times = Fault::Always}); }, 1},
             {"a server that says nothing", [this] { server.Fail("", {.held = silent = true, .times = Fault::Always}); }, 1},
             {"the disk",
              [] { Files::SetWatcher([](std::string_view change, const std::string&) { return change == "write" ? ENOSPC : 0; }); }, 1},
             {"a file that the server lacks",
              [this] {
                  Publish("ConfigRes", "configs/commonconfig.ab", [](std::string& text) { text += "\n"; });
                  // This has to come after Publish: Served() then names the new version's folder,
                  // which is where the game will ask for the bundle. Taken before, the path would
                  // be one that nobody requests any more.
                  server.Fail(fmt::format("HEAD /android/{}/configs/commonconfig.ab", Served().Version), {.status = 404, .times = Fault::Always});
              },
              1},
             {"the session, which another device has",
              [this] {
                  server.SetOneSession(true);
                  // Plays the login of another device: the player's count moves past the one that
                  // belongs to this game's session.
                  server.Change([](Stores& stores) { ++stores.Of<Player>().Find(1)->logins; });
              },
              1},
         }) {
        SCOPED_TRACE(each.broken);
        // The game is restarted before anything is broken, so that the damage is met by a fresh
        // start and isn't caused under a running game. The questions of the previous case are
        // dropped at the same point.
        Restart();
        questions.clear();
        each.breaks();
        StartAndEnterKitchen();
        EXPECT_TRUE(InKitchen()) << "open windows:" << VisibleCanvases();
        GoToTheMapAndBack();
        EXPECT_TRUE(InKitchen()) << "open windows:" << VisibleCanvases();
        EXPECT_LE(questions.size(), each.questions) << testing::PrintToString(questions);
        server.ClearFaults();
        // Must go back together with the fault. Otherwise Look and Until would go on running fast
        // and leave a server that answers again no real time to do so.
        silent = false;
        server.SetOneSession(false);
        Files::SetWatcher({});
    }
}

// Otherwise they would log each other out for ever.
TEST_F(WayInTest, ConfirmingALoginElsewhereDoesNotEndIt) {
    StartAndEnterKitchen();
    Await([this] {
        FastFrame();                                 // on a busy machine the first login times out, and comes again after a while
        return APIManager::Instance().HasLogin();
    });
    server.SetOneSession(true);
    uint64_t other = 0, newest = 0;
    // `other` is the count after the other device's login. If it is 4, a further login by this
    // game would make it 5, and the comparison at the end would show it.
    server.Change([&](Stores& stores) { other = ++stores.Of<Player>().Find(1)->logins; });
    // Asks the server at once, so that the game learns of the lost session without waiting for its
    // next regular request.
    APIManager::Instance().HeartBeat();
    Await([this] { return CanTap("Notice/__Panel/OkButton"); });
    Play(1);
    Tap("Notice/__Panel/OkButton");
    Await([this] { return CanTap("Login/PlayButton"); });
    // Nobody taps PlayButton during this minute. A game that logged in again by itself would raise
    // the count here.
    Play(60);
    server.Change([&](Stores& stores) { newest = stores.Of<Player>().Find(1)->logins; });
    EXPECT_EQ(newest, other);
}

TEST_F(WayInTest, ADamagedRestaurantIsDownloadedAgainSilently) {
    StartAndEnterKitchen();
    std::optional<bool> here;
    MapDownloadMgr::Bundles second = MapDownloadMgr::MapBundles(2);
    MapDownloadMgr::Instance().Download("2", second, {}, [&](bool success) { here = success; });
    Await([&] { return here.has_value(); });
    // Makes sure that both bundles are on the disk, because Damage needs a file to change and the
    // test is about repair, not a first download.
    ASSERT_TRUE(MapDownloadMgr::AreDownloaded(second));
    Damage("ui/map2.ab");
    Damage("spriteatlas/map2atlas.ab");
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 2001});
    // A notice ends the wait as well, so a game that asks fails at the next line instead of
    // running into the time limit.
    Await([this] { return CurrentScene() == SceneType::Game || CanTap("Notice/__Panel/OkButton"); });
    EXPECT_EQ(CurrentScene(), SceneType::Game);
}

TEST_F(WayInTest, NewContentAndRemoteValuesAreAdoptedDuringPlay) {
    // No remote values at first, so that the 9 below can only come from the published bundle.
    Files::Replace(folder + "/remote.json", "{}");
    StartAndEnterKitchen();
    auto energy = [] { return GameConfigManager::Instance().GlobalConfig.MaxUserEnergy; };
    // The address of the rows, not their content. It tells a table that was left alone from one
    // that was read again with equal values.
    auto rows = [] { return GameConfigManager::Instance().ShopConfigs.data(); };
    auto before = rows();
    GoToTheMapAndBack();
    EXPECT_EQ(rows(), before) << "read again without a change";

    std::string tables;
    Publish("ConfigRes", "configs/commonconfig.ab", [&](std::string& text) {
        SetNumber(text, "MaxUserEnergy", "9");
        // Of all the parts that pass through here, only the text with the global values is kept,
        // already edited to 9. It is used again below as the remote file.
        if (text.find("\"MaxUserEnergy\"") != text.npos) tables = text;
    });
    Publish("ConfigRes", "configs/localeconfig.ab", [](std::string& text) {
        // The 9 covers the seven letters and both quotes, so only the whole text "Account" is
        // replaced and not a longer one that contains it.
        if (size_t at = text.find("\"Account\""); at != text.npos) text.replace(at, 9, "\"Accounts\"");
    });
    VersionManager::Instance().EndProtect();                 // every download of a restaurant calls this
    GoToTheMapAndBack();
    EXPECT_EQ(energy(), 9);
    EXPECT_EQ(LocalizationManager::Instance().GetLocalizedString("UI_setting_account"), "Accounts");

    // A third value, different from the published 9, shows that remote values take precedence over
    // the bundle.
    SetNumber(tables, "MaxUserEnergy", "7");
    // Written before remote.json names it, so that a game which reads the one also finds the
    // other.
    Files::Replace(folder + "/game.json", tables);
    Files::Replace(folder + "/remote.json", R"({"game":{"file":"game.json"}})");
    GoToTheMapAndBack();                                     // the new values arrive in the background
    GoToTheMapAndBack();
    EXPECT_EQ(energy(), 7);
    EXPECT_THAT(questions, testing::IsEmpty());
}

// The game's old list names files that the server no longer has.
TEST_F(WayInTest, AfterNewContentIsPublishedTheSecondDownloadSucceeds) {
    StartAndEnterKitchen();
    std::optional<bool> answer;
    VersionManager::Instance().EndProtect();
    // The game takes the list now, just before Publish renames the folder. The first download
    // below therefore asks for paths that are gone and fails; after that failure the game must
    // have got the new list, or the second would fail too.
    VersionManager::Instance().LoadVersionFile([&](bool reached) { answer = reached; });
    Await([&] { return answer.has_value(); });
    Publish("MapRes", "ui/map2.ab", [](std::string& text) { text += "\n"; });
    std::vector<bool> answers;
    for (int attempt = 0; attempt < 2; ++attempt) {
        // Without this the second wait would end at once with the first attempt's answer.
        answer.reset();
        MapDownloadMgr::Instance().Download("2", MapDownloadMgr::MapBundles(2), {}, [&](bool here) { answer = here; });
        Await([&] { return answer.has_value(); });
        answers.push_back(*answer);
    }
    EXPECT_THAT(answers, testing::ElementsAre(false, true));
}

// Puts `number` in place of each number outside quotes: with "0", `{"a1":-12.5,"b":3}` becomes
// `{"a1":0,"b":0}`. The 1 in "a1" stays, because `text` is true between quotes.
static std::string WithNumbers(const std::string& save, const char* number) {
    std::string changed;
    bool text = false;
    for (size_t i = 0; i < save.size(); ++i) {
        if (save[i] == '"') text = !text;
        if (text || (save[i] != '-' && !std::isdigit(static_cast<unsigned char>(save[i])))) {
            changed += save[i];
            continue;
        }
        changed += number;
        // Jumps to the last character of the number, and the loop's ++i moves on to what follows.
        // If the save ended with a number, the search would give npos; min turns that into the
        // size, and the loop ends.
        i = std::min(save.find_first_not_of("-0123456789.e+", i), save.size()) - 1;
    }
    return changed;
}

// With impossible numbers the player may lose goods, but the game must run.
TEST_F(WayInTest, ASaveFullOfNonsenseIsPlayable) {
    StartAndEnterKitchen();
    ClientMgr::Instance().DebugFinishLevel(1014);
    const std::string save = StorageManager::Instance().ToJson();
    const size_t progress = save.find("\"StorageCook\"");  // before that comes the player's identity
    // 2147483647 is the largest 32-bit int, so adding 1 to it overflows; 2147483646 leaves room
    // for a single addition. 0 reaches divisions and empty counts.
    for (const char* nonsense : {"2147483647", "2147483646", "0"}) {
        SCOPED_TRACE(nonsense);
        // Each round starts from the original save, so the nonsense doesn't pile up. If the key
        // were not found, substr(progress) would throw rather than test an unchanged save.
        ASSERT_TRUE(StorageManager::Instance().Replace(save.substr(0, progress) + WithNumbers(save.substr(progress), nonsense), 1));
        Restart();
        StartAndEnterKitchen();
        AnswerLobby([this] { GoOn(); });
        // The stored energy was overwritten like the rest, so it gets a known amount before a
        // level has to start.
        EnergyModel::Instance().SetEnergy(5);
        GoOnUntil([] { return Level(); });
        WinAtOnce();
        GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
        EXPECT_TRUE(InKitchen()) << "open windows:" << VisibleCanvases();
    }
}

// The session is still valid. Without progress here since, the other device's save is taken without asking.
TEST_F(WayInTest, ThePlayerChoosesASaveOnlyIfProgressWouldBeLost) {
    const std::string keep = "ChooseProgress/__Panel/Saves/Server/KeepButton";
    StartAndEnterKitchen();
    ASSERT_TRUE(LogIn());                            // on a busy machine the first login may have timed out
    // In {1, 2, true} both sides won levels since the common save, so either choice loses
    // something. In {0, -1, true} the server's save is a level behind. In the last case it is
    // ahead in levels but older by version. The server's save wins each time and the next case
    // builds on it: from 1003 the levels go to 1005, 1007, 1006 and 1008.
    struct {
        int here, there;                             // levels ahead of the save that both had
        bool asked;
        int versions = 900;                          // by which the other save is ahead; less than 0: an old copy was put back
    } cases[] = {{0, 2, false}, {1, 2, true}, {0, -1, true}, {0, 2, true, -1}};
    for (auto& now : cases) {
        auto& save = StorageManager::Instance();
        int level = Save().MaxLevel;
        // The level is changed just long enough to write the other device's save, then put back.
        Save().MaxLevel = level + now.there;
        StoredProfile other{.version = save.LocalVersion + now.versions, .json = save.ToJson()};
        Save().MaxLevel = level;
        // The server must have confirmed this save before the level changes below. Only then does
        // `here` count as progress made since, which is what decides between asking and adopting.
        Await([&save] {
            save.SyncForceRemote = true;
            return ProfileSync::Instance().RemoteVersionACK() == save.LocalVersion;
        });
        Save().MaxLevel = level + now.here;
        server.SetProfile(save.GetStorage<StorageCommon>().PlayerId, other);
        Restart();
        GameMain::Start();
        Await([&] { return CanTap(keep) || (CanTap("Login/PlayButton") && !ProfileSync::Instance().Busy()); });
        if (!CanTap(keep)) Tap("Login/PlayButton");      // the question may come before anybody can tap
        Await([&] { return CanTap(keep) || !ProfileSync::Instance().InConflict(); });
        EXPECT_EQ(CanTap(keep), now.asked) << now.here << " " << now.there;
        Play(1);
        if (now.asked) {
            Frames(250, 0.3f);                       // the player thinks for more than a minute
            Tap(keep);
            Play(0.5f);
            // Only the case {0, -1} gets here: keeping a save with fewer levels has to be
            // confirmed. It is tapped here because EnterKitchen would choose Cancel if the dialog
            // offers it.
            if (now.there < now.here) Tap("Notice/__Panel/OkButton");
        }
        EnterKitchen();
        EXPECT_TRUE(InKitchen()) << "open windows:" << VisibleCanvases();
        EXPECT_EQ(Save().MaxLevel, level + now.there);
    }
}

// Energy that came back here since is no reason to ask which save to keep.
TEST_F(WayInTest, ProgressFromAnotherDeviceIsAdoptedAfterAPause) {
    QuietLobby();
    WorldGuideManager::Instance().StopAllGuide();
    StartAndEnterKitchen();
    ASSERT_TRUE(LogIn());
    GoToLobby();
    EnergyModel::Instance().SetEnergy(2);
    auto& save = StorageManager::Instance();
    // The low energy has to reach the server first, so that nothing but the energy gained during
    // the pause differs here afterwards.
    Await([&save] {
        save.SyncForceRemote = true;
        return !ProfileSync::Instance().HasUnsentProgress();
    });
    // The other save and the clock, an hour later, are both put in place while the game is paused,
    // so it meets them together when it returns.
    Engine::Current().Pause(true);
    std::string other = save.ToJson();
    SetNumber(other, "maxLevel", "1007");
    server.SetProfile(CurrentPlayerId(), {.version = save.LocalVersion + 50, .json = other});
    SetClocks(Clock::Instance().UtcNow() + day / 24);
    Engine::Current().Pause(false);
    Await([&] { return save.LastPlayedBeforeReturn == 0 && !ProfileSync::Instance().Busy(); });
    EXPECT_EQ(Save().MaxLevel, 1007) << "open windows:" << VisibleCanvases();
}

// The player links an account that already has another save.
struct LinkTest : WayInTest {
    // A second server besides the fixture's own; a test must call UseServer before the game starts
    // to reach it. The base class is constructed first, so `served` is there by now, and the
    // lambda writes the list of accounts before it hands over its path.
    GameServer network{{.secret = "test", .content = folder + "/served", .accounts = [this] {
        Files::Replace(folder + "/social.json", R"([{"id":"1001","name":"Anna","token":"dev-1001"}])");
        return folder + "/social.json";
    }()}};
};

TEST_F(LinkTest, LinkingAnAccountWithASaveAsksWhichOneToKeep) {
    ConfigurationController::Instance().UseServer(network.Address(), "test");
    QuietLobby();                                    // the day's present would open first
    StartAndEnterKitchen();
    ASSERT_TRUE(LogIn());
    Save().PlotData.Id.AddRange({1, 2});             // without the story
    UIManager::Instance().CloseWindow("Common/PlotDialogue");
    Save().MaxLevel = 1010;
    std::string other = StorageManager::Instance().ToJson();
    Save().MaxLevel = 1003;
    network.Change([&](Stores& stores) {
        Player& anna = stores.Of<Player>().Add();
        // The same id as in social.json, which is how the account chosen on the sheet leads to
        // this player.
        anna.facebookId = "1001";
        anna.profile = StoredProfile{.version = 900, .json = other};
    });
    Orders::Instance().Buy({.ShopItemId = 4});       // gems, which follow her into that save
    Frames(2);
    Tap("AwaySheet/Panel/List/Content/Choice1");
    // The link restarts the game with another save, so the purchase must be finished before that.
    Await([] { return Purchases::Instance().Orders().empty(); });
    Play(1);
    UIManager::Instance().CloseWindow("Common/shopPurchase");
    UIManager::Instance().OpenWindow("Common/Set", UIWindowType::PopupTip);
    ConnectUIController::Open();
    Play(1);
    Pictures("connect");
    EXPECT_FALSE(At("ConnectUI/__Panel/Ways/IphoneButton").Active()) << "not available here";
    Tap("ConnectUI/__Panel/Ways/FBButton");
    Frames(2);
    Tap("AwaySheet/Panel/List/Content/Choice1");
    const std::string keep = "ChooseProgress/__Panel/Saves/Server/KeepButton";
    Await([&] { return CanTap(keep); });
    Play(1);
    Picture("connect-choose.png");
    Tap(keep);
    Play(1);
    Tap("Notice/__Panel/OkButton");                  // the game starts again
    Await([this] { return CanTap("Login/PlayButton"); });
    Play(3);
    Picture("connect-gems.png");
    Tap("shopPurchase/Button");
    Play(3);
    EnterKitchen();
    EXPECT_TRUE(InKitchen()) << "open windows:" << VisibleCanvases();
    EXPECT_EQ(Save().MaxLevel, 1010);
}

// On a new device, before making a character or seeing the story.
TEST_F(LinkTest, SigningInRestoresTheSaveOnANewDevice) {
    ConfigurationController::Instance().UseServer(network.Address(), "test");
    Save().MaxLevel = 1010;
    Save().RoleData.CreatedTime = 1;
    std::string other = StorageManager::Instance().ToJson();
    // Back to the state of a new device. With a CreatedTime the game would not offer to create a
    // character, and StartAndEnterKitchen isn't used here for the same reason.
    Save().MaxLevel = 0;
    Save().RoleData.CreatedTime = 0;
    network.Change([&](Stores& stores) {
        Player& anna = stores.Of<Player>().Add();
        anna.facebookId = "1001";
        anna.profile = StoredProfile{.version = 900, .json = other};
    });
    Preferences::Instance().SetInt("GDPR", 1);
    GameMain::Start();
    const std::string way = "CreateRoleUI/Root/__SelectSex/SignInButton";
    Await([&] { return CanTap(way); });
    Play(1);
    Pictures("create");
    Tap(way);
    Frames(2);
    // The first attempt is called off. After the notice the same button must work again.
    Tap("AwaySheet/Panel/CloseButton");
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");                  // the account couldn't be linked
    Play(0.5f);
    Tap(way);
    Frames(2);
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Await([] { return InKitchen(); });
    EXPECT_EQ(Save().MaxLevel, 1010);
}

TEST_F(LinkTest, AnAccountWithoutASaveStartsANewGame) {
    ConfigurationController::Instance().UseServer(network.Address(), "test");
    Preferences::Instance().SetInt("GDPR", 1);
    GameMain::Start();
    const std::string page = "CreateRoleUI/Root/__SelectSex/";
    Await([&] { return CanTap(page + "SignInButton"); });
    Play(1);
    Tap(page + "SignInButton");
    Frames(2);
    Tap("AwaySheet/Panel/List/Content/Choice1");
    // The page stays, as this account has no save to restore: the way to sign in disappears and
    // the player goes on to create a character.
    Await([&] { return !At(page + "SignInButton").Active() && CanTap(page + "NextButton"); });
    Play(0.5f);
    Picture("create-signed-in.png");
    Tap(page + "NextButton");
    Await([] { return Save().RoleData.CreatedTime != 0u; });
}
