/*
 * Builds small trees from XML, lets the layout run and compares where the children ended up.
 * Places turns their positions into text, so that one string covers a whole group. Layout::Now
 * does the work at once, Frames as part of running the engine.
 */
#include "engine/core/LayoutGroup.h"

#include "engine/ui/Label.h"
#include "tests/Fixture.h"

namespace {

struct LayoutTest : Fixture {
    // Left, top, width and height of the children, seen from their parent's upper left corner.
    std::string Places(const std::string& path) {
        std::string all;
        for (Node* child : At(path).Children()) {
            Rect box = child->Rect();
            // The y axis points up, so the upper edge is high.y; the sign is turned below to count
            // downwards.
            Vec2 corner = child->Map({box.low.x, box.high.y}, At(path)) - Vec2{At(path).Rect().low.x, At(path).Rect().high.y};
            // Adding 0.0f turns -0 into 0, which would otherwise be printed as "-0".
            if (child->Active()) all += fmt::format("{:g},{:g} {:g}x{:g}; ", corner.x + 0.0f, -corner.y + 0.0f, box.Size().x, box.Size().y);
        }
        return all;
    }
};

TEST_F(LayoutTest, GroupsPlaceTheirChildren) {
    struct Case {
        const char *group, *places;
    };
    // Three of the five take part: the inactive node and the one with IgnoredByLayout must not
    // even leave a gap. The second has a pivot, an anchor and a place of its own, which the group
    // has to override. The text ends in "</", which the kind completes below.
    std::string children = R"(<node size="20 10"/><node size="30 30" pivot="left" anchor="top right" at="7 7"/><node size="9 9" active="0"/>
                              <node size="9 9" at="50 50"><IgnoredByLayout/></node><node size="10 20"/></)";
    for (const Case& each : {
             // The padding counts as left, bottom, right, top. With 4 above and 2 below, 44 of the
             // 50 remain and their middle is at 4 + 22 = 26, so the child of height 10 starts at
             // 21.
             Case{R"(row size="100 50" spacing="5" padding="1 2 3 4")", "1,21 20x10; 26,11 30x30; 61,16 10x20; "},
             {R"(row size="100 50" spacing="5" align="right" valign="top")", "30,0 20x10; 55,0 30x30; 90,0 10x20; "},
             {R"(row size="100 50" spacing="5" stretch="both")", "0,0 30x50; 35,0 30x50; 70,0 30x50; "},
             {R"(column size="100 100" padding="10")", "40,10 20x10; 35,20 30x30; 45,50 10x20; "},
             {R"(column size="100 100" fit="both" align="left" spacing="1")", "0,0 20x10; 0,11 30x30; 0,42 10x20; "},
             {R"(grid size="100 100" cell="40 30" spacing="5" valign="bottom")", "0,35 40x30; 45,35 40x30; 0,70 40x30; "},
             {R"(grid size="500 100" cell="40 30" align="center")", "190,0 40x30; 230,0 40x30; 270,0 40x30; "},
             {R"(grid size="500 100" cell="40 30" columns="1")", "0,0 40x30; 0,30 40x30; 0,60 40x30; "},
         }) {
        std::string kind(each.group, std::string_view(each.group).find(' '));
        Node& root = FromXml(fmt::format(R"(<node name="Root"><{} name="Group">{}{}></node>)", each.group, children, kind));
        Node* ignored = root.Find("Group")->Child(3);
        ignored->SetActive(false);   // so that Places passes it over
        Layout::Now();
        EXPECT_EQ(Places("Root/Group"), each.places) << each.group;
        root.Destroy();
    }
}

TEST_F(LayoutTest, WrappedTextsSetHeightsInTheSameFrame) {
    FromXml(R"(<column name="List" size="200 0" fit="height" stretch="width" spacing="10" pivot="top">
        <row name="Row" fit="height" padding="10" valign="top">
            <image size="40 40"/><label name="Text" size="120 0" fit="height" wrap="1" fontsize="20"/>
        </row>
        <node size="10 30"/>
    </column>)");
    Label& text = *At("List/Row/Text").Get<Label>();
    text.SetText("Short");
    Layout::Now();
    // The image's 40 and twice the padding of 10 make 60; the spacing of 10 puts the next node at
    // 70.
    EXPECT_EQ(Places("List"), "0,0 200x60; 0,70 200x30; ");
    text.SetText("This text is much longer than one line");
    Layout::Now();
    float height = At("List/Row/Text").Size().y;
    EXPECT_FLOAT_EQ(height, text.PreferredHeight(120));
    EXPECT_GE(height, 75);
    EXPECT_FLOAT_EQ(At("List/Row").Size().y, height + 20);
    EXPECT_FLOAT_EQ(At("List").Size().y, height + 60);
    At("List/Row").SetActive(false);
    Frames();
    // The inactive row takes its spacing along, so only the node's 30 remain.
    EXPECT_FLOAT_EQ(At("List").Size().y, 30);
}

TEST_F(LayoutTest, ADisabledGroupMovesNothing) {
    FromXml(R"(<row name="Row" size="100 20" fit="width"><node name="A" size="20 20"/><node name="B" size="20 20"/></row>)");
    Layout::Now();
    std::string before = Places("Row");
    At("Row").Get<LayoutGroup>()->SetEnabled(false);
    At("Row/A").SetActive(false);
    At("Row").SetSize({300, 20});
    Frames();
    // Places passes over inactive children, so A must be back before the comparison.
    At("Row/A").SetActive(true);
    EXPECT_EQ(Places("Row"), before);
    At("Row/A").SetWidth(30);
    // Enabling catches up on what changed meanwhile: A is 30 wide, B starts at 30, and the fit
    // shrinks the row from 300 to 50.
    At("Row").Get<LayoutGroup>()->SetEnabled(true);
    Frames();
    EXPECT_EQ(Places("Row"), "0,0 30x20; 30,0 20x20; ");
    EXPECT_EQ(At("Row").Size().x, 50);
}

}  // namespace
