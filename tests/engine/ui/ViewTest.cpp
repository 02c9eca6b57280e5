#include "tests/Fixture.h"

#include "engine/ui/Template.h"
#include "views/PillView.h"

namespace {

struct ViewTest : Fixture {};

TEST_F(ViewTest, OfATreeThatLacksSomethingNothingIsLeft) {
    PillView pill;
    ASSERT_TRUE(pill.Make());
    EXPECT_EQ(pill.transform->Name(), "Pill");
    pill.transform->Destroy();

    Templates::Instance().Add(PillView::AssetPath4Template, "<node name='Old'/>");
    ExpectLog("Old lacks its Image");
    EXPECT_FALSE(pill.Make());
    EXPECT_EQ(Scene::Instance().Find("Old"), nullptr);
}

}  // namespace
