#include "engine/ui/Template.h"

#include "tests/Fixture.h"

#include "engine/ui/Image.h"

namespace {

struct TemplateTest : Fixture {};

TEST_F(TemplateTest, FaultsAreNamedAndTheRestIsMade) {
    ExpectLog("Template test: A/B: \"green\" cannot be at");
    ExpectLog("Template test: A/B: \"1\" cannot be sparkle");
    ExpectLog("Template test: A/C: there is no kind of node \"picture\"");
    ExpectLog("Template test: A/node: there is no component Nothing");
    ExpectLog("test: A/B: \"color\" is no colour");
    Node& node = FromXml(R"(<node name="A">
        <image name="B" at="green" sparkle="1" color="blue" turn="90"/>
        <picture name="C" turn="45"/>
        <node name=""><Nothing/></node>
    </node>)");
    EXPECT_EQ(node.Find("B")->Rotation(), 90);
    EXPECT_EQ(node.Find("C")->Rotation(), 45);

    ExpectLog(testing::StartsWith("Template bad, line 2: "));
    ExpectLog("There is no template \"bad\"");
    Templates::Instance().Add("bad", "<node>\n<image></node>");
    EXPECT_EQ(Templates::Instance().Make("bad"), nullptr);
}

TEST_F(TemplateTest, PlacesComeFromAnchorsAndInsets) {
    FromXml(R"(<node name="A" size="200 100">
        <node name="Corner" anchor="top right" at="-10 -20" size="20 10"/>
        <node name="Filled" anchor="fill" inset="1 2 3 4"/>
        <node name="Bar" anchor="wide bottom" size="-20 30" pivot="bottom"/>
    </node>)");
    EXPECT_EQ(At("A/Corner").Local(), (Vec2{90, 30}));
    EXPECT_EQ(At("A/Filled").Size(), (Vec2{196, 94}));
    EXPECT_EQ(At("A/Filled").Local(), (Vec2{-1, -1}));
    EXPECT_EQ(At("A/Bar").Size(), (Vec2{180, 30}));
    EXPECT_EQ(At("A/Bar").Local(), (Vec2{0, -50}));
}

}  // namespace
