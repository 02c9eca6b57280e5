/*
 * Checks two ways of moving a scroll list to a cell: a timed glide to a registered cell, and
 * centring an item in the view. The fixture stacks 20 cells, each 50 high, in a view 300 high, so
 * cell n starts at 50 * n and the scroll range ends at 1000 - 300 = 700. Both tests read the
 * content's offset through Scrolled() and advance time themselves with Play().
 */
#include "engine/ui/ScrollView.h"
#include "game/spare/ScrollRectNavigation.h"
#include "game/spare/ScrollViewScrollToTarget.h"
#include "tests/Fixture.h"

namespace {

class ScrollHelpersTest : public Fixture {
protected:
    ScrollHelpersTest() {
        std::string cells;
        for (int i = 0; i < 20; ++i) cells += fmt::format("<node name='{}' size='200 50'/>", i);
        FromXml("<canvas name='Root'><scroll name='List' size='200 300'><column name='Content' anchor='wide top' pivot='top' fit='height'>" + cells +
                "</column></scroll></canvas>");
        Frames();
    }
    float Scrolled() { return At("Root/List/Content").Anchored().y; }
};

}  // namespace

TEST_F(ScrollHelpersTest, GlidesToACell) {
    auto& glide = At("Root/List").Add<ScrollViewScrollToTarget>();
    for (Node* cell : At("Root/List/Content").Children()) glide.AddCells(cell);
    glide.ScrollTo(25, 0.3f, 0);                              // there is no such cell
    glide.ScrollTo(At("Root/List/Content/6"), 0.3f, 0);
    Play(1);
    float rest = Scrolled();
    EXPECT_GT(rest, 200);
    Play(0.2f);
    EXPECT_EQ(Scrolled(), rest) << "the movement must end after its time, wherever it is by then";
    glide.FocusOn(6);
    // FocusOn jumps without playing any time: 6 * 50 = 300 puts cell 6 at the top.
    EXPECT_EQ(Scrolled(), 300);
    glide.ScrollTo(0, 0.5f, 0);
    glide.ClearCells();
    Drag(At("Root/List"), {0, 40});                           // a drag ends the movement
    Play(1);
    EXPECT_GT(Scrolled(), 290);
    ExpectLog("cell is null");
    glide.AddCells(nullptr);
}

TEST_F(ScrollHelpersTest, CentersAnItemAsFarAsTheEndsAllow) {
    auto& navigation = At("Root/List").Add<ScrollRectNavigation>();
    navigation.FocusOnItem(At("Root/List/Content/10"));
    // The middle of cell 10 is at 525, less half the view: 525 - 150 = 375.
    EXPECT_NEAR(Scrolled(), 375, 0.1f);
    navigation.ScrollToItem(At("Root/List/Content/0"), 0.5f);
    Play(0.1f);
    navigation.ScrollToItem(At("Root/List/Content/19"), 0.5f);   // replaces the first movement
    Play(0.6f);
    // Centring cell 19 would need 975 - 150 = 825, which is cut to the end at 700.
    EXPECT_NEAR(Scrolled(), 700, 0.1f);
}
