/*
 * Leads the game from its first frame through loading, title and film into a level or the world,
 * and checks what happens when a step is missing, fails or is interrupted. What the player already
 * has is written into preferences and save before the start; from there the tests tap as a player
 * would. Some of them replace one change of scene by another and then run on for a while, to catch
 * late effects of the abandoned one.
 */
#include "engine/data/Assets.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/downloads/VersionManager.h"
#include "game/economy/EffectManager.h"
#include "game/guide/video/CGVideoManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/lobby/CheckChain.h"
#include "game/net/PrivacyModel.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "tests/game/boot/BootFixture.h"

struct StartTest : BootFixture {
    // The player has a character but hasn't seen the film.
    void StartToFilm() {
        // Start(false) leaves consent and character to the test. With both set here, neither the
        // privacy window nor the choice of a character comes before the film.
        Preferences::Instance().SetInt("GDPR", 1);
        Save().RoleData.CreatedTime = 1;
        Start(false);
        Await(SceneType::Login);
        Frames(30);
        Tap("Login/PlayButton");
        WatchFilm();
    }
    // Until it can be skipped.
    void WatchFilm() {
        Await([] { return CGVideoManager::Instance().IsVideoPlaying(); });
        // The film is already playing before its button can be tapped, so the two are awaited in
        // turn.
        Until([this] { return CanTap("UICGVideo/SkipButton"); }, 20);
    }
};

TEST_F(StartTest, AReturningPlayerStartsAtTheTitleWithoutAServer) {
    Start();
    Frames(3);
    Picture("loading-first.png");
    Await(SceneType::Login);
    Frames(30);
    Pictures("title");
    EXPECT_EQ(Scene(), SceneType::Login);
    EffectManager::Instance().FlyDiamonds({}, {1, 1}, 9, 20);   // the player has just collected them
    Tap("Login/PlayButton");
    Await(SceneType::Loading);
    Frames(4);
    Picture("loading.png");
    // Nodes may remain under UIEffect, as long as none of them is active.
    EXPECT_TRUE(std::ranges::none_of(UIRoot::Instance().UIEffect().Children(), &Node::Active)) << "they fly over the loading screen";
    Await(SceneType::Game);
}

// A win is booked at once; the game may end while the result is shown.
TEST_F(StartTest, AWonLevelIsNotOfferedAgain) {
    Save().UpgradeData.MapUpgradeData.GetOrAdd("1").LevelResults.GetOrAdd("1004").Success = true;
    // 1004 is won but still the last level, as if the game had ended before moving on. Play must
    // therefore lead to 1005.
    Save().MaxLevel = Save().LastLevel = 1004;
    StartToTitle();
    Tap("Login/PlayButton");
    Await(SceneType::Game);
    EXPECT_EQ(Save().LastLevel, 1005);
}

TEST_F(StartTest, NothingIsLoadedWithoutConsent) {
    Start(false);
    Play(3);
    Tap("PrivacyPolicy/__Panel/BtnPrivacyPolicy");
    EXPECT_THAT(At("PrivacyPolicy/__Panel/Page").Get<Label>()->Text(), testing::HasSubstr("/privacy")) << "there may be no browser";
    Pictures("privacy");
    // Neither three seconds of waiting nor a look at the policy counts as consent. The title comes
    // only after AgreeButton.
    EXPECT_EQ(Scene(), SceneType::Loading);
    Tap("PrivacyPolicy/__Panel/AgreeButton");
    Await(SceneType::Login);
    EXPECT_FALSE(PrivacyModel::Instance().ShouldShowPrivacy());
    Await([this] { return CanTap("CreateRoleUI/Root/__SelectSex/NextButton"); });   // without a character the player needn't tap Play
    Tap("CreateRoleUI/Root/__SelectSex/NextButton");
    WatchFilm();
    Tap("UICGVideo/SkipButton");
    Await(SceneType::Game);
    EXPECT_TRUE(Save().PlayCG) << "the film would be shown again";
}

TEST_F(StartTest, ASaveFromBeforeCharactersKeepsItsProgress) {
    Preferences::Instance().SetInt("GDPR", 1);
    // There is progress but no CreatedTime, so Play first leads to the choice of a character. As
    // 1012 is won, the level after that must be 1013.
    Save().MaxLevel = Save().LastLevel = 1012;
    Save().UpgradeData.MapUpgradeData.GetOrAdd("1").LevelResults.GetOrAdd("1012").Success = true;
    Start(false);
    Await(SceneType::Login);
    Frames(30);
    Tap("Login/PlayButton");
    Await([this] { return CanTap("CreateRoleUI/Root/__SelectSex/NextButton"); });
    Tap("CreateRoleUI/Root/__SelectSex/NextButton");
    Await(SceneType::Game);
    Play(1);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/EnterGameUI")) << "treated as a newcomer";
    EXPECT_EQ(ClientMgr::Instance().LastFightLevelId(), 1013);
    Picture("first-lobby.png");
}

TEST_F(StartTest, LeavingDuringTheFilmStillLeadsToTheFirstLevel) {
    StartToFilm();
    Tap("UICGVideo/SkipButton");
    Await(SceneType::Game);
    EXPECT_TRUE(ClientMgr::Instance().FirstTimeIntoGame) << "letters would open before the first level";
    Await([this] { return CanTap("PlotDialogue/PlotDialogue/SkipButton"); });   // the story's first scene
    Play(1);
    Pictures("first-words");
    Tap("PlotDialogue/PlotDialogue/SkipButton");
    // Nothing else is tapped after the story is skipped: the first level has to begin by itself.
    Await([] { return ClientMgr::Instance().IsInGame(); });
}

TEST_F(StartTest, APlayerSentBackDuringTheFilmStaysAtTheTitle) {
    StartToFilm();
    SceneFsm::Instance().BackToLogin();              // for example by a login elsewhere
    Await(SceneType::Loading);
    Await(SceneType::Login);
    // Gives an abandoned film time to end late. It must neither change the scene nor be marked as
    // seen.
    Frames(60);
    EXPECT_EQ(Scene(), SceneType::Login);
    EXPECT_FALSE(Save().PlayCG) << "the film hasn't ended";
}

// A dialog offers another try, or what can be played without it.
TEST_F(StartTest, AFailedLoadingOffersAWayOn) {
    StartToTitle();
    auto asked = [] { return UIManager::Instance().GetUIWindow("Common/Notice"); };
    auto words = [this] { return At("Notice/__Panel/Text").Get<Label>()->Text(); };
    // The flag decides between the two texts. The test never resets it, so the other text after
    // the second try shows that trying again has cleared it.
    VersionManager::Instance().ToldOfFullDisk = true;                   // a file of it did not fit on the disk
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 7001});   // its restaurant was never downloaded
    Await(asked);
    EXPECT_EQ(words(), Text("UI_storagefull_notice_text"));
    Play(0.5f);
    Pictures("loading-failed");
    Tap("Notice/__Panel/OkButton");
    // The first notice must be gone, or the next Await would find it instead of the one from the
    // second try.
    EXPECT_FALSE(asked());
    Await(asked);
    EXPECT_EQ(words(), Text("UI_download_resources_error")) << "the player has made room";
    Play(0.5f);
    Tap("Notice/__Panel/CancelButton");
    Await(SceneType::World);
}

TEST_F(StartTest, ARestaurantThatLoadsAtTheSecondTryHasOneLobby) {
    StartToTitle();
    // Shared with the source, which holds its own copy of the pointer, so the flag stays valid for
    // as long as the source is kept.
    auto here = std::make_shared<bool>(false);
    // Returns an empty AssetRef for the lobby's path until the flag is set, which makes the first
    // try fail. Anything else is looked up among the built-in assets first, then among the
    // installed ones.
    Assets::Instance().SetSource([here](const std::string& path, AssetKind kind) {
        if (!*here && path == "UI/Map1/map1") return AssetRef();
        AssetRef builtIn = Assets::Instance().FindBuiltIn(path, kind);
        return builtIn ? builtIn : Assets::Instance().FindInstalled(path, kind);
    });
    ExpectLog(testing::HasSubstr("UI/Map1/map1"));
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await([this] { return CanTap("Notice/__Panel/OkButton"); });
    *here = true;
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Await(SceneType::Game);
    // A lobby left over from the failed try would bring a second CheckChain.
    EXPECT_EQ(UIRoot::Instance().mRoot().GetAllBelow<CheckChain>().size(), 1) << "the back key would ask as many questions";
}

// Such a save names worlds and restaurants that this version lacks.
TEST_F(StartTest, ASaveOfANewerGameCanBePlayed) {
    // Neither place can be entered here, so Play has to fall back to world 1 and still reach the
    // game.
    Save().LastWorldId = 9;
    Save().LastLevel = 6003;                         // only a building site in this version
    ExpectLog(testing::HasSubstr("There is no world 9"));
    StartToTitle();
    Tap("Login/PlayButton");
    Await(SceneType::Game);
    EXPECT_EQ(ClientMgr::Instance().CurrWorldId(), 1);
}

TEST_F(StartTest, TheLastRequestedSceneCounts) {
    StartToTitle();
    // No frame passes between the two requests, so the first must give way to the second: the game
    // ends up in the world and not in level 1001.
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    SceneFsm::Instance().ChangeScene(EnterWorldParm{.WorldId = 1});
    Await(SceneType::World);
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await(SceneType::Loading);
    // Lets the loading get under way, so that a running one is abandoned. If it finished later all
    // the same, the 60 frames at the end would show the player being pulled away from the title.
    Frames(5);
    SceneFsm::Instance().BackToLogin();   // for example by a login elsewhere
    Await(SceneType::Login);
    Frames(60);
    EXPECT_EQ(Scene(), SceneType::Login);
}

TEST_F(StartTest, TheWipeOpensWhateverHappens) {
    StartToTitle();
    // The wipe covers the screen while its node is active, so an inactive node means open.
    auto open = [] { return !UIRoot::Instance().Wipe()->Owner().Active(); };
    EXPECT_TRUE(open());
    SceneFsm::Instance().ChangeScene(EnterWorldParm{.WorldId = 1});
    Frames(10);
    EXPECT_FALSE(open());
    EXPECT_FALSE(CanTap("Login/PlayButton"));
    SceneFsm::Instance().BackToLogin();              // while the wipe closes
    // The scene may still be Login at this point, and waiting for that alone would end before
    // anything has happened.
    Await([] { return Scene() == SceneType::Loading; });
    Await([] { return Scene() == SceneType::Login; });
    Await(open);

    Tap("Login/PlayButton");
    // With a step of 0 no game time passes, so a wipe that relied on it alone would never finish
    // closing. The limit of 200 frames turns that into a failed check instead of an endless loop.
    for (int frame = 0; frame < 200 && Scene() != SceneType::Loading; ++frame) Frames(1, 0);   // a clock that stands still
    EXPECT_EQ(Scene(), SceneType::Loading);
    bool seen = false;
    // The wipe is open over the loading screen only for a time, so each look during the wait is
    // remembered. Looking once at the end would miss it.
    Await([&] {
        if (Scene() == SceneType::Loading && open()) seen = true;
        return Scene() == SceneType::Game;
    });
    EXPECT_TRUE(seen);
    Await(open);

    ExpectLog(testing::HasSubstr("entering a scene"));
    auto level = std::make_shared<LevelCollection>();
    level->PrepareInit(1001, 0, {}, {});
    // EnterTarget is called directly instead of ChangeScene, so it is the entering itself that
    // fails. The notice must still be within reach of a tap, and OK must lead to the title with
    // the wipe open.
    SceneFsm::Instance().EnterTarget(EnterGameParm{.LevelID = 1001, .LevelCollection = level});   // its restaurant is missing
    Await([this] { return CanTap("Notice/__Panel/OkButton"); });
    Play(1);
    Pictures("scene-failed");
    Tap("Notice/__Panel/OkButton");
    Await(SceneType::Login);
    Await(open);
}
