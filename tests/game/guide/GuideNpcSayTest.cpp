/*
 * Gives one GuideNpcSay a row of steps that build on each other and checks, right after each call,
 * whether the figure grows in anew or simply stays.
 */
#include "game/guide/tutorial/GuideNpcSay.h"

#include "game/ui/windows/UIRoot.h"
#include "tests/game/ui/WindowFixture.h"

using GuideNpcSayTest = WindowFixture;

TEST_F(GuideNpcSayTest, StaysOnlyIfTheNextStepRepeatsHerWords) {
    GuideNpcSay& pip = *GuideNpcSay::Create(UIRoot::Instance().mGuideRoot());
    constexpr int left = 1, right = 2;
    struct {
        const char* words;
        int side;
        float pause;                                 // seconds since she left
        bool comesIn;
    } steps[] = {{"a", left, 0, true}, {"a", left, 0, false}, {"b", right, 0, true}, {"a", left, 0, true}, {"a", left, 1, true}};
    for (auto& each : steps) {
        SCOPED_TRACE(&each - steps);
        pip.Hide();
        Play(each.pause);
        pip.Hide();                                  // as each step of a lesson begins
        pip.NpcSay({.key = each.words, .type = each.side});
        // A scale below 1 means the entrance has just begun. The Play(1) below lets it end before
        // the next row.
        EXPECT_EQ(pip.Owner().Find(each.side == left ? "Left" : "Right")->Scale().x < 1, each.comesIn);
        Play(1);
    }
}
