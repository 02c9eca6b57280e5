/*
 * Checks how views bind to the nodes of a template: what happens if a part is missing, if a node
 * is destroyed while its own handler runs, and if a name has changed since.
 */
#include "tests/Fixture.h"

#include "engine/ui/Template.h"
#include "views/PauseView.h"
#include "views/PillView.h"

namespace {

struct ViewTest : Fixture {};

TEST_F(ViewTest, AnIncompleteTreeIsRemoved) {
    PillView pill;
    ASSERT_TRUE(pill.Make());
    EXPECT_EQ(pill.transform->Name(), "Pill");
    pill.transform->Destroy();

    // The same path now leads to a tree without the Image that the view needs. Make has built the
    // node before it notices, so it must also remove it.
    Templates::Instance().Add(PillView::AssetPath4Template, "<node name='Old'/>");
    ExpectLog("Old: component Image is missing");
    EXPECT_FALSE(pill.Make());
    EXPECT_EQ(Scene::Instance().Find("Old"), nullptr);
}

TEST_F(ViewTest, AHandlerMayCloseItsWindowAndGoOn) {
    Node& screen = FromXml("<canvas name='Screen'/>");
    PauseView dialog;
    ASSERT_TRUE(dialog.Make(&screen));
    // Both views share one root node, so destroying it through this one also ends the dialog's.
    WindowView window;   // the view of the template that the dialog builds on
    ASSERT_TRUE(window.FindChildren(*dialog.transform));
    std::string read;
    window.CloseButtonButton->OnClick([&] {
        window.transform->Destroy();
        // The reference already counts as empty, yet the object must stay usable until the handler
        // has returned.
        EXPECT_FALSE(window.TitleTextText);
        window.TitleTextText->SetText("closed");
        read = window.TitleTextText->Text();
    });
    Tap(*window.CloseButtonTransform);
    EXPECT_EQ(read, "closed");
    // New nodes may take over the freed places; the old references must then throw Gone and not
    // reach a stranger.
    for (int i = 0; i < 200; ++i) screen.Make("takes the place of what has gone");
    EXPECT_THROW(window.TitleTextText->SetText("late"), Gone);
    EXPECT_THROW(static_cast<void>(PillView().Make(dialog.transform)), Gone);
}

TEST_F(ViewTest, NodesAreAlsoFoundByTheirOldNames) {
    Node& root = FromXml(R"(<node name="A"><node name="__Plain"/><node name="Card1"><FormerName name="**Egg1"/><node name="**In"/></node><node name="Plain"/></node>)");
    // The path uses a former name and leaves out the marks before "In"; both must still lead to
    // the node.
    EXPECT_EQ(View::NodeAt(root, "**Egg1/In"), root.Find("Card1/**In"));
    // An exact name wins over one that differs in its leading marks, though that one comes first.
    EXPECT_EQ(View::NodeAt(root, "Plain"), root.Child(2));
    EXPECT_EQ(View::NodeAt(root, "**Plain"), root.Child(0));
    EXPECT_EQ(View::NodeAt(root, "Egg2/In"), nullptr);
}

}  // namespace
