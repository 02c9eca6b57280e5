#include "game/ui/widgets/FScrollPage.h"

#include "tests/Fixture.h"

struct FScrollPageTest : Fixture {};

TEST_F(FScrollPageTest, PagesFollowTheFingerAndSnap) {
    FromXml(R"(<canvas name="Pages"><image name="Area" size="800 400" taps="1"><node name="Content">
        <node name="0"/><node name="1"/><node name="2"/></node></image></canvas>)");
    Node& carousel = At("Pages/Area");
    auto& pages = carousel.Add<FScrollPage>();
    pages.Content = At("Pages/Area/Content");
    pages.ScrollSize = {200, 300};
    pages.Margin = {10, 0};
    std::vector<int> rests;
    pages.Init(1, pages.Content->Children(), [&](int page) { rests.push_back(page); });
    Play(0.3f);
    Node &first = *pages.Content->Child(0), &second = *pages.Content->Child(1);
    EXPECT_EQ(second.Anchored(), (Vec2{0, -40}));
    EXPECT_NEAR(first.Anchored().x, -210, 0.1f);
    EXPECT_GT(second.Scale().x, first.Scale().x);

    pages.MoveItem(2);                                        // beyond the last page: does nothing
    Drag(carousel, {-100, 0});
    Play(0.5f);
    Drag(carousel, {-300, 0});                                // stops at the last page
    Play(0.5f);
    EXPECT_NEAR(pages.Content->Child(2)->Anchored().x, 0, 0.1f);
    Tap(carousel);                                            // a finger stops the pages, and they must still come to rest
    Play(0.5f);
    EXPECT_THAT(rests, testing::ElementsAre(1, 2, 2, 2));

    auto touch = [](Input::Action action, int finger, Vec2 at) {
        Input::Instance().Add({action, finger, at, {}});
        Engine::Current().Frame(1 / 60.0f);
    };
    Vec2 middle = Screen::Instance().FromNode(carousel, {}), edge{2, 2};
    touch(Input::Action::Down, 1, middle);
    touch(Input::Action::Down, 2, edge);
    touch(Input::Action::Up, 2, edge);
    touch(Input::Action::Move, 1, middle + Vec2{50, 0});
    EXPECT_GT(pages.Content->Child(2)->Anchored().x, 40) << "another finger has let go, not the one that drags";
}
