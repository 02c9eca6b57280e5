/*
 * Turns small pieces of template text into nodes or into expanded text, and checks both the result
 * and the faults reported on the way. FromXml builds a tree at once, Templates keeps named
 * templates for later, and TemplateSource joins pieces from several files into one text. A fault
 * must cost no more than the attribute or component it concerns, except where the text itself
 * cannot be parsed or expanded.
 */
#include "engine/ui/Template.h"

#include "tests/Fixture.h"

#include "engine/draw/Image.h"
#include "engine/ui/TemplateSource.h"

namespace {

struct TemplateTest : Fixture {};

TEST_F(TemplateTest, FaultsAreLoggedAndTheRestIsMade) {
    // The log lines are announced before the tree that causes them is built. A node without a name
    // is reported by its tag, as in "A/node".
    for (const char* line : {
             R"(A/B: at="green" cannot be read)",
             R"(A/B: unknown attribute "sparkle": image has sprite color taps kind fill amount round keepAspect late)",
             R"(A/B: color="blue" is not a colour like #ff8800)",
             R"(A/C: unknown kind of node "picture")",
             R"(A/node: unknown component Nothing: no source file says COMPONENT(Nothing))",
             R"(A/Row: align="centre" is not one of: left center right)",
             R"(A/Row: padding="1 2 3 4 5" is not 1, 2 or 4 numbers)",
             R"(A/List: verticalBar="Row" names a node without the right component)",
             R"(A/List: viewport="Gone" is not a node of this template)",
         })
        ExpectLog(fmt::format("Template test: {}", line));
    // This message comes without the "Template test" prefix, so it stands outside the loop.
    ExpectLog("A/Window: layer=\"Window\" is not one of: Scene Windows Flying Guides Overlays Sheets");
    Node& node = FromXml(R"(<node name="A">
        <image name="B" at="green" sparkle="1" color="blue" turn="90"/>
        <picture name="C" turn="45" sprite="UICommon:coin"/>
        <node name=""><Nothing/></node>
        <row name="Row" align="centre" padding="1 2 3 4 5"/>
        <scroll name="List" verticalBar="Row" viewport="Gone"/>
        <canvas name="Window" layer="Window"/>
    </node>)");
    Frames();
    // The attributes after a faulty one still count, and even a node of unknown kind is made and
    // turned.
    EXPECT_EQ(node.Find("B")->Rotation(), 90);
    EXPECT_EQ(node.Find("C")->Rotation(), 45);

    // The tag opened on the second line is never closed. Add reports that and keeps nothing, so
    // Make then has its own complaint and gives null.
    ExpectLog(testing::StartsWith("Template bad, line 2: "));
    ExpectLog("There is no template \"bad\"");
    Templates::Instance().Add("bad", "<node>\n<image></node>");
    EXPECT_EQ(Templates::Instance().Make("bad"), nullptr);
}

TEST_F(TemplateTest, AttributesGoToTheLastComponentThatHasThem) {
    Node& node = FromXml(R"(<node name="A"><slider name="Volume" value="1" fill="Bar"><image name="Bar"/></slider>
                            <input name="Name" typed="Mia" color="#ff0000"/></node>)");
    // An input has an Image as well as its text. The colour must go to the text, so the Image
    // keeps its default tint.
    EXPECT_EQ(node.Find("Name")->Get<Image>()->Tint(), Color());
    // Both the slider and its Image know "fill". It must reach the slider, where it names a node,
    // so the Image stays filled to 1.
    EXPECT_EQ(node.Find("Volume")->Get<Image>()->Fill(), 1);
}

TEST_F(TemplateTest, PlacesComeFromAnchorsAndInsets) {
    FromXml(R"(<node name="A" size="200 100">
        <node name="Corner" anchor="top right" at="-10 -20" size="20 10"/>
        <node name="Filled" anchor="fill" inset="1 2 3 4"/>
        <node name="Bar" anchor="wide bottom" size="-20 30" pivot="bottom"/>
    </node>)");
    // Places are measured from the parent's centre: the upper right corner of 200 x 100 is at
    // (100, 50), and (-10, -20) from there is (90, 30).
    EXPECT_EQ(At("A/Corner").Local(), (Vec2{90, 30}));
    // The insets are left, bottom, right and top: 200 - 1 - 3 = 196 and 100 - 2 - 4 = 94. The
    // centre moves by half the differences, (1 - 3) / 2 and (2 - 4) / 2.
    EXPECT_EQ(At("A/Filled").Size(), (Vec2{196, 94}));
    EXPECT_EQ(At("A/Filled").Local(), (Vec2{-1, -1}));
    // Along a stretched side the size is added to the parent's, 200 - 20 = 180; across it, it is
    // the size itself.
    EXPECT_EQ(At("A/Bar").Size(), (Vec2{180, 30}));
    EXPECT_EQ(At("A/Bar").Local(), (Vec2{0, -50}));
}

TEST_F(TemplateTest, PiecesAreSetChangedAndRenamed) {
    std::map<std::string, std::string> files = {
        {"Cell", R"(<button name="Cell" size="10 10" sprite="Easter:cell"><image name="Egg1" sprite="Easter:egg"/><node name="Egg2"><node name="In"/></node><node name="Old"/></button>)"},
        {"Window", R"(<node name="Window"><use piece="Cell" name="A" at="5 5"><set node="Egg2/In" turn="9"><node name="New"/></set><remove node="Old"/></use></node>)"},
        {"Other", R"(<use piece="Window" name="Other"><rename node="Egg" to="Card"/><atlas from="Easter" to="Xmas"/></use>)"},
        {"Bad",
         "<node>\n<use piece='Cell'><set node='Gone'/></use><use piece='None'/><use piece='Cell'><atlas from='Easter' "
         "to='May'/><atlas from='Eastr' to='Xmas'/></use></node>"},
        {"Ring", "<use piece='Ring'/>"}};
    auto load = [&](const std::string& path) -> std::optional<TemplateSource::File> {
        if (!files.contains(path)) return {};
        return TemplateSource::File{path + ".xml", files[path]};
    };
    std::map<std::string, std::set<std::string>> pictures{{"Easter", {"cell", "egg"}}, {"Xmas", {"cell"}}};
    // The last function gives the names of an atlas's pictures, or null if there is no such atlas.
    // The pointers stay valid because a map does not move its entries.
    TemplateSource source(load, false, [&](const std::string& atlas) { return pictures.contains(atlas) ? &pictures[atlas] : nullptr; });
    // Xmas has a picture "cell" but no "egg", so one sprite changes its atlas and the other keeps
    // Easter. Renaming Egg to Card keeps the numbers, and each renamed node remembers its former
    // name.
    EXPECT_EQ(source.Expand("Other"),
              R"(<node name="Other" piece="Window"><button size="10 10" sprite="Xmas:cell" name="A" at="5 5" piece="Cell">)"
              R"(<image name="Card1" sprite="Easter:egg"><FormerName name="Egg1"/></image>)"
              R"(<node name="Card2"><node name="In" turn="9"><node name="New"/></node><FormerName name="Egg2"/></node></button></node>)");
    // All four faults of this file are collected in one go, and a piece that uses itself must end
    // in a fault instead of endless expansion.
    EXPECT_FALSE(source.Expand("Bad"));
    EXPECT_FALSE(source.Expand("Ring"));
    EXPECT_THAT(source.Problems(), testing::ElementsAre("Bad.xml:2: there is no node Gone", "Bad.xml:2: there is no template None",
                                                        "Bad.xml:2: there is no atlas May", "Bad.xml:2: there is no atlas Eastr",
                                                        "Ring.xml:1: Ring refers to itself"));
}

}  // namespace
