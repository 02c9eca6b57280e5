/*
 * Checks the HUD of a running level: its goals and limits, its clock, the end of the level when
 * time or guests run out, and its layout on several screens. Begin from HudFixture opens the HUD,
 * and PlayUntil sets the elapsed time directly instead of waiting for it. The tests then read the
 * labels, fills and active flags of the HUD's nodes. A listener counts the end events in ends and
 * gives up the scene, while TriggeredEndType in the level's result tells why the level ended.
 */
#include "game/level/windows/GameUIController.h"

#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "game/config/LocaleConfigManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/level/windows/HudFixture.h"

namespace {

struct GameUIControllerTest : HudFixture {
    // Jumps to a moment, lets the HUD notice it in a Tick of zero length, and runs a frame in
    // which the end is reported. The end doesn't come within the Tick itself: the test with the
    // pause relies on that gap.
    void PlayUntil(float seconds) {
        scene.SceneTotalElapseTime = seconds;
        hud->Tick(0);
        Frames(1);
    }
    int ends = 0;
    Subscription ended = GameEventDispatcher::Listen<GameEndEvent>([this](const GameEndEvent&) {
        ++ends;
        scene.GiveUp();
    });
};

TEST_F(GameUIControllerTest, TheLevelEndsOnceWhenTimeOrGuestsHaveRunOut) {
    // A timeOut of 0 means no time limit, and with loop 1 having no guests left ends nothing. If
    // time and guests run out together, as after 60 s with 0 guests, the time is named as the
    // cause.
    struct {
        int timeOut, loop, guests;
        float elapsed;
        GlobalLimitType end;
    } cases[] = {
        {60, 0, 3, 59.9f, GlobalLimitType::None},  {60, 0, 3, 60, GlobalLimitType::TimeOut}, {60, 0, 0, 10, GlobalLimitType::PeopleNum},
        {60, 0, 0, 60, GlobalLimitType::TimeOut},  {0, 0, 3, 9999, GlobalLimitType::None},   {0, 0, 0, 5, GlobalLimitType::PeopleNum},
        {60, 1, 0, 59, GlobalLimitType::None},     {60, 1, 0, 61, GlobalLimitType::TimeOut}, {0, 1, 0, 9999, GlobalLimitType::None},
    };
    for (auto& each : cases) {
        ends = 0;
        level.LevelResult->TriggeredEndType = GlobalLimitType::None;
        Begin({.LevelPassValue = 100, .TimeOut = each.timeOut, .LoopFlag = each.loop}, each.guests);
        PlayUntil(each.elapsed);
        // The same moment a second time must not end the level again.
        PlayUntil(each.elapsed);
        std::string which = fmt::format("{} s, loop {}, {} guests, after {} s", each.timeOut, each.loop, each.guests, each.elapsed);
        EXPECT_EQ(ends, each.end != GlobalLimitType::None) << which;
        EXPECT_EQ(level.LevelResult->TriggeredEndType, each.end) << which;
    }
}

TEST_F(GameUIControllerTest, TheEndWaitsForAPauseAndRepeatsAfterMoreTime) {
    Begin({.TimeOut = 60});
    scene.SceneTotalElapseTime = 60;
    hud->Tick(0);
    scene.Pause();                                   // by a tap in the same frame
    Frames(1);
    EXPECT_EQ(ends, 0);
    scene.Resume();
    // The end that fell into the pause is still due and comes now, once.
    PlayUntil(60);
    EXPECT_EQ(ends, 1);
    // The limit moves from 60 to 90 s, so 61 s passes quietly and 90 s ends the level a second
    // time.
    scene.AdditionalTime = 30;
    scene.OnRevive();
    PlayUntil(61);
    EXPECT_EQ(ends, 1);
    PlayUntil(90);
    EXPECT_EQ(ends, 2);
}

TEST_F(GameUIControllerTest, TheClockWarnsInTheLastSeconds) {
    auto bar = [this] { return Part("TopGameUI/TopLeftGroup/TimerGroup/ProgressBar").Get<Image>()->Fill(); };
    auto ticks = [this] {                            // there is no other sound
        Frames(1);
        for (int id = 0; id < 20; ++id)
            if (Sound::Instance().Effect(id)) return true;
        return false;
    };
    Begin({.TimeOut = 100});
    EXPECT_EQ(Text("TopGameUI/TopLeftGroup/TimerGroup/TimeText"), "1:40");
    // The fill runs from 0.891 with all the time left down to 0.114 at the end, not from 1 to 0.
    EXPECT_FLOAT_EQ(bar(), 0.891f);
    PlayUntil(84.9f);
    EXPECT_FALSE(ticks());
    // With 100 s the warning covers the last 15: silent at 84.9 s, ticking at 85 s.
    PlayUntil(85);
    EXPECT_TRUE(ticks());
    hud->Pause();
    EXPECT_FALSE(ticks());
    hud->Resume();
    EXPECT_TRUE(ticks());
    PlayUntil(100);
    EXPECT_FALSE(ticks());
    EXPECT_FLOAT_EQ(bar(), 0.114f);
    // Goes back into the warning time, so that the next level begins while the clock ticks.
    PlayUntil(90);
    Begin({.TimeOut = 0, .LoopFlag = 1});
    EXPECT_FALSE(ticks()) << "the next level has no time limit";
    EXPECT_EQ(Text("TopGameUI/TopLeftGroup/TimerGroup/TimeText"), "∞");
    EXPECT_EQ(Text("TopGameUI/TopLeftGroup/GuestsGroup/NumberText"), "∞");
}

TEST_F(GameUIControllerTest, ShowsTheGoalAndTheLimit) {
    std::string middle = "TopGameUI/TopMiddleGroup/";
    // Limit 0 shows nothing beside the goal and limit 5 a counter with its own target; the others
    // tested, even 99, get a sign with an icon.
    struct {
        int limit;
        bool sign, icon, counter;
    } cases[] = {{0, false, false, false}, {1, true, true, false}, {4, true, true, false}, {5, false, false, true}, {99, true, true, false}};
    for (auto& each : cases) {
        Begin({.LevelPassValue = 20, .LevelFailType = each.limit, .FailValue = 2});
        EXPECT_EQ(Part(middle + "Limit").Active(), each.sign) << each.limit;
        EXPECT_EQ(Part(middle + "Limit/IconImage").Active(), each.icon) << each.limit;
        EXPECT_EQ(Part(middle + "LimitAchieve").Active(), each.counter) << each.limit;
    }
    Begin({.LevelPassType = 1, .LevelPassValue = 20, .LevelFailType = 5, .FailValue = 2});
    EXPECT_EQ(Text(middle + "LimitAchieve/CountText"), "0/2");
    level.CustomerMgr->SatisfiedSet = {1, 4, 7};
    // The second value comes before the first could be shown, and after 0.6 s the label must have
    // reached the later one.
    hud->SetProgressValue(5);
    hud->SetProgressValue(19);
    Play(0.6f);
    EXPECT_EQ(Text(middle + "MainTargetGroup/Progressbar/NumberText"), "19/20");
    // The count is the size of SatisfiedSet and isn't cut off at the 2 that are needed.
    EXPECT_EQ(Text(middle + "LimitAchieve/CountText"), "3/2");
    EXPECT_TRUE(Part(middle + "LimitAchieve/FinishMark").Active());
    EXPECT_FALSE(Part(middle + "MainTargetGroup/Progressbar/FinishMark").Active());
    hud->SetProgressValue(23);
    Play(0.6f);
    EXPECT_TRUE(Part(middle + "MainTargetGroup/Progressbar/FinishMark").Active());
    EXPECT_EQ(Text(middle + "MainTargetGroup/Progressbar/NumberText"), "23/20");
    // The text goes past the goal to 23/20, but the bar stops at full.
    EXPECT_EQ(Part(middle + "MainTargetGroup/Progressbar/Fill").Get<Image>()->Fill(), 1);
}

// With limit 2, burnt food can still lose the level; with limit 5, two more guests must be very satisfied.
TEST_F(GameUIControllerTest, AReachedGoalTellsWhetherALimitStillCounts) {
    std::pair<int, const char*> cases[] = {{0, "UI_goal_reached"}, {2, "UI_goal_reached_careful"}, {5, ""}};
    for (auto [limit, said] : cases) {
        // Removes what the case before has said, as the texts of all labels are joined below.
        UIManager::Instance().CloseAllWindows();
        Begin({.LevelPassType = 1, .LevelPassValue = 20, .LevelFailType = limit, .FailValue = 2});
        hud->SetProgressValue(20);
        Play(0.6f);
        std::string text;
        for (Label* label : CommonUtils::GetCommonTextWindow()->Owner().GetAllBelow<Label>(false)) text += label->Text();
        EXPECT_EQ(text, said);
        Play(3);
    }
}

TEST_F(GameUIControllerTest, FitsEveryScreen) {
    LocaleConfigManager::Instance().InitConfigs();
    FromXml("<canvas name='Room'><image name='Wall' anchor='fill' color='#9fd0c0'/></canvas>");
    for (auto [ending, width] : {std::pair{"", 1334}, {"-tablet", 1000}, {"-long", 1625}}) {
        Screen::Instance().SetSize(width, 750);
        for (int limit : {0, 3, 5, 99}) {
            Begin({.LevelPassValue = 1200, .LevelFailType = limit, .FailValue = 12, .TimeOut = 100}, 24);
            // Limit 3 is drawn in the warning time and with the goal of 1200 exceeded by 80, the
            // others early in the level and about half way to the goal.
            PlayUntil(limit == 3 ? 88 : 16);
            hud->SetProgressValue(limit == 3 ? 1280 : 640);
            hud->SetComboCount(3);
            hud->SetComboProgressValue(0.6f);
            Play(0.7f);
            Picture(fmt::format("hud{}{}.png", limit, ending));
            // Nothing in the upper row lies over its neighbour.
            std::vector<Rect> taken;
            Node& row = Part("TopGameUI");
            for (Node* group : row.Children()) {
                // Both corners are mapped into the space of the row, where the groups can be
                // compared with one another and with the row's edges.
                Vec2 low = group->Map(group->Rect().low, row), high = group->Map(group->Rect().high, row);
                for (const Rect& other : taken) EXPECT_FALSE(other.Overlaps({low, high})) << group->Name() << ending << limit;
                taken.push_back({low, high});
                EXPECT_GE(low.x, row.Rect().low.x);
                EXPECT_LE(high.x, row.Rect().high.x);
            }
        }
    }
}

}  // namespace
