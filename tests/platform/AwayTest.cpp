#include "platform/Away.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "tests/Fixture.h"

using testing::ElementsAre;

namespace {

struct Witness : Component {
    void Step() override { ++steps; }
    void OnPause(bool paused) override { notices.push_back(paused ? "paused" : "goes on"); }
    int steps = 0;
    std::vector<std::string> notices;
};

class AwayTest : public Fixture {
protected:
    // Notes the result of each visit: the choice, and how long it took in seconds.
    void Leave(AwaySheet sheet) {
        Away::Instance().Leave(std::move(sheet), [this](const AwayResult& result) {
            results.push_back(fmt::format("{} {:.0f}", result.choice, result.seconds));
        });
    }
    std::vector<std::string> results;
    Witness& witness = Scene::Instance().Make("Witness").Add<Witness>();
};

TEST_F(AwayTest, TheGameIsPausedWhileASheetIsOpen) {
    Frames();
    auto backs = Input::Instance().Back.Add([] { ADD_FAILURE() << "the game got the back key"; });
    Leave({.Title = "Sign in as", .Choices = {"Anna", "Ben"}, .Countdown = 5});
    Leave({.Title = "A second one"});
    double time = Clock::Instance().RealTime();
    witness.steps = 0;
    Play(3);
    Picture("away.png");
    Tap("AwaySheet/Panel/List/Content/Choice2");
    EXPECT_EQ(witness.steps, 0);
    EXPECT_EQ(Clock::Instance().RealTime(), time);
    EXPECT_THAT(witness.notices, ElementsAre("paused", "goes on"));
    EXPECT_TRUE(results.empty());
    Frames();
    EXPECT_THAT(results, ElementsAre("1 3"));

    Engine::Current().Pause(true);   // the window is minimised and restored
    Engine::Current().Pause(false);
    EXPECT_TRUE(Engine::Current().Paused());
    Push(Key::Escape);
    Frames(2);
    EXPECT_THAT(results, ElementsAre("1 3", "-1 0"));
    EXPECT_FALSE(Engine::Current().Paused());
    EXPECT_GT(witness.steps, 0);
}

// The second half was meant for the button that has opened the sheet.
TEST_F(AwayTest, HalfADoubleClickChoosesNothing) {
    FromXml(R"(<canvas name="Root"><button name="Buy" size="1000 700"/></canvas>)");
    auto ask = [this] { Leave({.Title = "Pay?", .Choices = {"Yes"}}); };
    At("Root/Buy").Get<Button>()->OnClick(ask);
    ask();
    Frames();
    const std::string yes = "AwaySheet/Panel/List/Content/Choice1";
    const Vec2 finger = Screen::Instance().FromNode(At(yes), {});
    Tap(yes);
    Play(1);
    for (int half = 0; half < 2; ++half) TapAt(finger);
    Play(1);
    EXPECT_THAT(results, ElementsAre("0 0"));
    TapAt(finger);
    Frames();
    EXPECT_THAT(results, ElementsAre("0 0", "0 1"));
}

TEST_F(AwayTest, TheTitleChangesWhenTheCountdownEnds) {
    Leave({.Title = "Stay", .EndTitle = "Done", .Countdown = 2});
    auto title = [this] { return At("AwaySheet/Panel").FindBelow("Title")->Get<Label>()->Text(); };
    Play(1);
    EXPECT_EQ(title(), "Stay");
    Play(1.5f);
    EXPECT_EQ(title(), "Done");
    Picture("away-over.png");
}

}  // namespace
