#include "game/spare/FurnitureClip.h"

#include "engine/draw/Screen.h"
#include "tests/Fixture.h"

struct FurnitureClipTest : Fixture {
    // The strong colours of a pixel, out of "rgb"; empty if it is transparent.
    static std::string At(const Pixels& picture, int x, int y) {
        const uint8_t* pixel = picture.At(x, y);
        std::string colours;
        for (int i = 0; i < 3; ++i)
            if (pixel[3] > 128 && pixel[i] > 128) colours += "rgb"[i];
        return colours;
    }
};

// A round green clip with a red box in its left half; over that lies a smaller, invisible clip with a blue strip in it.
TEST_F(FurnitureClipTest, NodesBelowAreSeenOnlyWhereTheImageIsOpaque) {
    Node& clip = *FromXml(R"(<canvas name='Screen'><image name='Clip' size='200 200' round='100' color='#00ff00'><FurnitureClip/>
        <image at='-50 0' size='100 200' color='#ff0000'/>
        <image at='-20 0' size='20 20' color='#ffffff'><FurnitureClip showGraphic='0'/><image at='5 0' size='10 400' color='#0000ff'/></image>
        </image></canvas>)").Child(0);
    Frames(2);
    Pixels seen = Screen::Instance().Picture(clip, 200, 200);
    EXPECT_EQ(At(seen, 150, 100), "g");
    EXPECT_EQ(At(seen, 50, 100), "r");
    EXPECT_EQ(At(seen, 3, 3), "") << "the red box must be cut off outside the circle";
    EXPECT_EQ(At(seen, 85, 100), "b");
    EXPECT_EQ(At(seen, 75, 100), "r") << "the inner clip itself must be invisible";
    EXPECT_EQ(At(seen, 85, 60), "r") << "the inner clip must cut off the blue strip";
}
