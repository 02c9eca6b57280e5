/*
 * Checks how the running game answers when the account is used elsewhere, the disk is full or
 * another save turns up. The tests bring the game to the title, then raise an event themselves or
 * change the save and the disk beneath it, and look at the windows, scenes and models that follow.
 * A ProfileConflictEvent also carries its answer back, in Handled. Taps on a window wait half a
 * second, since earlier ones don't count.
 */
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Worker.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/config/LocalizationManager.h"
#include "game/core/EventManager.h"
#include "game/downloads/VersionManager.h"
#include "game/economy/Arriving.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/ChooseProgressController.h"
#include "game/world/ClientMgr.h"
#include "tests/game/boot/BootFixture.h"

struct SDKEventsHandlerTest : BootFixture {
    // Takes the event by reference, so that what a handler writes into it, such as Handled, can be
    // read from the test's own object afterwards.
    template <class Event>
    static void Raise(const Event& event) {
        EventManager::Instance().Raise(event);
    }
    static bool IsNoticeOpen() { return UIManager::Instance().GetUIWindow("Common/Notice"); }
};

TEST_F(SDKEventsHandlerTest, ALoginElsewhereLeadsBackToTheTitle) {
    StartToTitle();
    StorageManager::Instance().LastPlayedBeforeReturn = 5;
    // Going aside and coming back must leave the 5 alone at the title, and so must the way through
    // Loading below.
    for (bool aside : {true, false}) Engine::Current().Pause(aside);
    Raise(AccountLoginOtherDeviceEvent{});
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    // The scene is Login already, so waiting for Login alone would end at once. Loading has to be
    // seen first.
    Await(SceneType::Loading);
    Await(SceneType::Login);
    EXPECT_EQ(StorageManager::Instance().LastPlayedBeforeReturn, 5u) << "the title isn't playing";
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Raise(AccountLoginOtherDeviceEvent{});         // while the scene is changing
    Await(SceneType::Game);
    Raise(ConfirmWindowEvent{"Something else"});   // must not replace the first notice
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Play(0.5f);
    // The second request has waited behind the first, so each needs its own tap. Had it replaced
    // the first, no notice would be left for this one.
    Tap("Notice/__Panel/OkButton");
    Await(SceneType::Login);
}

TEST_F(SDKEventsHandlerTest, AFullDiskIsReportedOnceForManyFiles) {
    StartToTitle();
    // In each round three events about two different files give a single notice: one tap closes it
    // and none follows. The second round shows that closing it makes room for the next report.
    for (int time = 0; time < 2; ++time) {
        for (const char* file : {"ui/map2.ab", "ui/map2.ab", "configs/map2config.ab"}) Raise(DownloadFileEvent{file, "DiskFullException"});
        Play(0.5f);
        Tap("Notice/__Panel/OkButton");
        Play(0.5f);
        EXPECT_FALSE(IsNoticeOpen());
    }
}

// Otherwise a whole evening would be lost without a warning.
TEST_F(SDKEventsHandlerTest, ASaveThatDoesNotFitIsReportedOnceEachTime) {
    AllowLog(testing::HasSubstr("No space left"));
    StartToTitle();
    for (int times = 0; times < 2; ++times) {
        VersionManager::Instance().ToldOfFullDisk = true;  // reported earlier, by a download
        // A result other than 0 is the errno with which the change fails. Only "write" fails here,
        // so other file operations go on working.
        Files::SetWatcher([](std::string_view change, const std::string&) { return change == "write" ? ENOSPC : 0; });
        ++Save().FragmentCount;
        // Finish lets the worker complete its writes first; otherwise DiskFull could be read while
        // the save is still on its way.
        auto written = [](bool full) {
            Worker::Instance().Finish();
            return Preferences::Instance().DiskFull() == full;
        };
        Until([&] { return written(true) && IsNoticeOpen(); });
        Play(0.5f);
        Tap("Notice/__Panel/OkButton");
        // The disk stays full during these three seconds, so further failures must not open the
        // notice again.
        Play(3);
        EXPECT_FALSE(IsNoticeOpen());
        Files::SetWatcher({});                       // the player has made room
        // Waits for a write that succeeds, so that the next round is a new failure and not the
        // rest of this one.
        Until([&] { return written(false); });
    }
}

// If both saves have been played on, the player is asked until they have chosen one.
TEST_F(SDKEventsHandlerTest, ThePlayerChoosesBetweenTwoSaves) {
    for (const char* choice : {"Local", "Server"}) {
        StartToTitle();
        // The copy is taken at 1002 and the local save then goes on to 1009. The server's save is
        // therefore the poorer one, and the last check can tell which was kept.
        Save().MaxLevel = 1002;
        CoinModel::Instance().SetCoinByWorldId(1, 1'250);
        Profile other{.Json = StorageManager::Instance().ToJson(), .Version = 7};
        Save().MaxLevel = 1009;
        // Opens the choice for the given save and returns once its buttons accept taps. It
        // overwrites other.Json, so the good save has to be put aside before the first call.
        auto conflict = [&](const std::string& json) {
            other.Json = json;
            ProfileConflictEvent event{other};
            Raise(event);
            EXPECT_TRUE(event.Handled);
            Frames(2);
            Tap("ChooseProgress/__Panel/Saves/Local/KeepButton");
            EXPECT_TRUE(ChooseProgressController::IsOpenWindow()) << "tapped too early to count";
            Play(0.5f);
        };
        std::string good = other.Json;
        conflict("{\"StorageCook\":");               // cut off on its way
        // A save that can't be read may be shown, but tapping it must not close the window.
        Tap("ChooseProgress/__Panel/Saves/Server/KeepButton");
        EXPECT_TRUE(ChooseProgressController::IsOpenWindow());
        UIManager::Instance().ClearAllWindows();     // as a change of scene does
        conflict(R"({"StorageCommon":{},"StorageCook":{"maxLevel":0}})");   // just started over there
        EXPECT_EQ(At("ChooseProgress/__Panel/Saves/Server/Place").Get<Label>()->Text(), "");
        UIManager::Instance().ClearAllWindows();
        conflict(good);
        Pictures("choose");
        Tap(fmt::format("ChooseProgress/__Panel/Saves/{}/KeepButton", choice));
        if (choice == std::string("Server")) {       // the one with less in it
            Play(0.5f);
            Pictures("choose-sure");
            // The first tap has only led to a question. Until OK is tapped, the local save with
            // 1009 stays in use.
            EXPECT_EQ(Save().MaxLevel, 1009);
            Tap("Notice/__Panel/OkButton");
        }
        EXPECT_FALSE(ChooseProgressController::IsOpenWindow());
        EXPECT_EQ(Save().MaxLevel, choice == std::string("Local") ? 1009 : 1002);
        // The first choice has changed the save, so the game starts over with another folder
        // before the second one.
        Restart(folder + "/next");
    }
}

// Over windows that lead to a sign-in, but not in the middle of something else.
TEST_F(SDKEventsHandlerTest, TheChoiceOpensOverSignInWindows) {
    StartToTitle();
    Save().MaxLevel = 1009;
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await(SceneType::Game);
    // Opens the given windows in order and the waiting window as well, then returns whether the
    // conflict was taken up. The waiting window is there in each case, so it must not prevent the
    // choice.
    auto asked = [](const std::vector<const char*>& windows) {
        UIManager::Instance().CloseAllWindows();
        for (const char* window : windows) UIManager::Instance().OpenWindow(window, UIWindowType::PopupTip);
        WaitingManager::Instance().OpenWindow();
        ProfileConflictEvent event{{.Json = StorageManager::Instance().ToJson(), .Version = 7}};
        Raise(event);
        return event.Handled;
    };
    EXPECT_TRUE(asked({"Common/Set", "Common/ConnectUI"}));
    EXPECT_TRUE(asked({"Common/InviteBackground", "Common/FBLoginFirst"}));
    // InviteBackground alone is not enough: in the case above it was the window opened after it
    // that allowed the choice.
    EXPECT_FALSE(asked({"Common/InviteBackground"}));
    // This stays set, so cases outside a level have to come before it.
    ClientMgr::Instance().SetInGame(true);           // a lost level, without energy for another try
    EXPECT_TRUE(asked({"Common/BuyEnergy", "Common/FBLoginFirst"}));
}

TEST_F(SDKEventsHandlerTest, AnAdoptedSaveIsReadFromTheBeginning) {
    StartToTitle();
    // Both are changed in the save alone, without telling Sound or LocalizationManager. They can
    // agree with it later only if the save is read again.
    Save().MusicClose = true;
    StorageManager::Instance().GetStorage<StorageCommon>().Locale = "de";
    Raise(ProfileReplacedEvent{});
    EXPECT_FALSE(IsNoticeOpen()) << "the title needs no notice";
    // While this is false, entering the level has to set the client up again, now from the adopted
    // save.
    EXPECT_FALSE(SceneFsm::Instance().ClientInited);
    ProfileConflictEvent next{{.Json = StorageManager::Instance().ToJson(), .Version = 7}};
    Raise(next);
    EXPECT_TRUE(next.Handled) << "the player would have to wait for a minute";
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await(SceneType::Game);
    EXPECT_TRUE(SceneFsm::Instance().ClientInited);
    EXPECT_FALSE(Sound::Instance().MusicOn());
    EXPECT_EQ(LocalizationManager::Instance().GetCurrentLocale(), "de");

    // A function rather than a reference, so that the model is looked up anew after the save has
    // been replaced.
    auto ramen = []() -> NewUpgradeShopModel& { return NewUpgradeManager::Instance().GetModel(2); };
    ramen().AddNeedUpAni(*ramen().ShopItemList.front());   // to be shown at the next visit there
    UpdateCheckManager::Instance().Add(UpdateCheckType::deliver, [] {});
    // Lives until the end of the test, so it is the event, and not its destructor, that must bring
    // the shown balance back to the real one.
    const Arriving present(DiamondReward, 5);
    Raise(ProfileReplacedEvent{});
    EXPECT_EQ(ShownBalance(DiamondReward), DiamondModel::Instance().DiamondNumber()) << "this present belongs to the old save";
    EXPECT_FALSE(UpdateCheckManager::Instance().IsQueued(UpdateCheckType::deliver)) << "this delivery belongs to the old save";
    EXPECT_TRUE(ramen().Arrived().empty());
    Raise(AccountLoginOtherDeviceEvent{});           // from the device that sent the save
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    EXPECT_FALSE(SceneFsm::Instance().ClientInited);
    Await(SceneType::Login);
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await(SceneType::Game);
    // With clear set, the way back to the title needs no tap on a notice.
    Raise(ProfileReplacedEvent{.clear = true});
    Await(SceneType::Login);
}

TEST_F(SDKEventsHandlerTest, AnEmptySaveAdoptedAtTheTitleHasItsStartingGoods) {
    StartToTitle();
    // "{}" names no energy, so an amount above 0 has to come from the starting goods. ASSERT stops
    // here if the save is refused, as the energy would then say nothing about it.
    ASSERT_TRUE(ProfileSync::Instance().ResolveProfileConflict({.Json = "{}", .Version = 7, .Force = true}, true));
    EXPECT_GT(EnergyModel::Instance().EnergyNumber(), 0) << "without energy the first level can't be played";
}

TEST_F(SDKEventsHandlerTest, OutsideServicesLearnWhoPlays) {
    // Both files must be there before the start. The token ends with a line break that must not
    // get into the save.
    Files::Replace(Files::DataFolder() + "/messaging.token", "abc123\n");
    Files::Replace(Files::DataFolder() + "/analytics.log", "");
    StartToTitle();
    StorageCommon& common = StorageManager::Instance().GetStorage<StorageCommon>();
    EXPECT_EQ(common.FirebaseInstanceId, "abc123");
    // The player is known only after the start, so the log has to follow a later change. It holds
    // the number 77 as a string.
    common.PlayerId = 77;
    Frames(2);
    EXPECT_THAT(Files::Read(Files::DataFolder() + "/analytics.log").value_or(""), testing::HasSubstr(R"({"user":"77"})"));
}
