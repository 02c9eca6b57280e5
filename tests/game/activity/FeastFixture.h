// The whole game, with a player who starts in the lobby and plays a feast with levels of its own.
#pragma once

#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/schedule/ActivityModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"
#include "tests/game/save/SaveChanges.h"

struct FeastFixture : PlayerFixture {
    explicit FeastFixture(EActivityType feast) : feast(feast) {}

    static constexpr const char *lobby = "MainUI/RightBottomUI/StartButton", *street = "CollectionMainUI/__Body/Foot/PlayButton",
                                *play = "FeastStartUI/__Panel/Body/PlayButton", *next = "FeastWonUI/__Panel/Ways/NextButton",
                                *home = "FeastWonUI/__Panel/Ways/HomeButton";

    void SetUp() override {
        SkipIntroduction();
        ClientMgr::Instance().DebugFinishLevel(1011);
        Start();
    }
    void Start() {
        WorldGuideManager::Instance().StopAllGuide();
        QuietLobby();
        GameMain::Start();
        GoOnUntil([this] { return CanTap(lobby); });
        Await([] { return ClientMgr::Instance().InitFromServer; });   // the lobby does not wait for the seasons
    }
    // Waits for the feast's files, and does what a scene does when they have come.
    void AwaitFiles(const std::function<bool()>& opened) {
        Frames(6);                                   // the player's clock may be some milliseconds behind the server's
        Await([&] {
            ActivityModel::Instance().CheckActivityResState();
            return opened();
        });
    }
    void Press(const std::string& button, const std::string& picture = {}) {
        Until([&] { return CanTap(button); });
        Play(1.1f);                                  // a window's buttons may ignore taps in its first second
        if (!picture.empty()) Pictures(picture);
        Tap(button);
    }
    // Starts the level from the window before it.
    void Begin(int level) {
        Press(play, fmt::format("feast-{}-start-{}", static_cast<int>(feast), level));
        GoOnUntil([] { return Level(); });
        ASSERT_TRUE(Level());
        EXPECT_EQ(Level()->ActivityLevelId, level);
    }
    void CollectTokens(int tokens) const { Level()->LevelResult->CurrentActivityCount[ToString(feast)] = tokens; }
    // Wins a level during which the time jumps to so many days after the season's start.
    void WinAfter(int days, int64_t start) {
        ASSERT_TRUE(ActivityUtils::PlayLevel(feast, 1));
        GoOnUntil([] { return Level(); });
        ASSERT_TRUE(Level());
        CollectTokens(5);
        SetTime(start + days * 24LL * 60 * 60 * 1000);
        Frames(3);
        WinAtOnce();
    }

    const EActivityType feast;
};
