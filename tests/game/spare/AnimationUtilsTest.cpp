#include "game/spare/AnimationUtils.h"

#include "tests/Fixture.h"

struct AnimationUtilsTest : Fixture {
    std::string heard;
};

TEST_F(AnimationUtilsTest, TheEndOfAStateIsReportedUnlessItWasReplaced) {
    Node& node = FromXml(R"(<animator active="0" states='{"in":{"x":[0,0,0.5,10]},"out":{"x":[0,0,0.5,10]}}'/>)");
    Animator* animator = node.Get<Animator>();
    auto end = [this](Animator& ended) { heard += ended.State() + " "; };
    EXPECT_FALSE(ExtendMethods::Play(animator, "unknown", 0, end));
    EXPECT_FALSE(node.Active());
    EXPECT_TRUE(ExtendMethods::Play(animator, "in", 0, end));
    Play(0.45f);
    EXPECT_EQ(heard, "");
    Play(0.1f);
    EXPECT_EQ(heard, "in ");

    ExtendMethods::Play(animator, "in", 0, end);
    ExtendMethods::Play(animator, "out", 0.5f, end);
    Play(1);
    EXPECT_EQ(heard, "in out ");
    ExtendMethods::Play(animator, "in", 1, end);
    EXPECT_EQ(heard, "in out in ");

    Node& hidden = Scene::Instance().Make("hidden");
    hidden.SetActive(false);
    node.SetParent(&hidden);
    EXPECT_FALSE(ExtendMethods::Play(animator, "in", 0, end));
}

TEST_F(AnimationUtilsTest, AClipIsSwitchedOffAtItsEnd) {
    Node& node = FromXml(R"(<clip active="0" keys='{"x":[0,0,0.5,10]}'/>)");
    Ref<Clip> clip = node.Get<Clip>();
    auto end = [this] { heard += "end"; };
    ExtendMethods::Play(clip, end);
    Play(0.4f);
    EXPECT_EQ(heard, "");
    Play(0.2f);
    EXPECT_EQ(heard, "end");
    EXPECT_FALSE(clip->Enabled());

    ExtendMethods::Play(clip, end);
    node.SetActive(false);   // hidden before its end, so `end` isn't called
    Play(1);
    EXPECT_EQ(heard, "end");
    node.Destroy();
    EXPECT_FALSE(ExtendMethods::Play(clip, end));
}
