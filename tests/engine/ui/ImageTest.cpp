/*
 * Renders a red sprite with a margin of 10 at several sizes and probes pixels to the right of the
 * centre to see how far the picture reaches, then loads images with bad sprite names and compares
 * what is logged.
 */
#include "engine/ui/Image.h"

#include "engine/draw/Screen.h"
#include "tests/Fixture.h"

namespace {

class ImageTest : public Fixture {};

TEST_F(ImageTest, ShadowsLieOutsideTheRectangle) {
    Pixels red(40, 40);
    // Bytes 0 and 3 of a pixel become 255 and the others 0, which is opaque red.
    for (size_t i = 0; i < red.rgba.size(); ++i) red.rgba[i] = i % 4 == 0 || i % 4 == 3 ? 255 : 0;
    for (auto [edge, size, reach] : std::vector<std::tuple<float, float, float>>{
             {0, 20, 20}, {0, 40, 40},                  // a plain picture grows with its margin
             {8, 20, 20}, {8, 100, 60}, {8, 8, 8}}) {   // a stretched one keeps it, until its edges have to shrink
        auto sprite = std::make_shared<Sprite>();
        sprite->page = std::make_shared<Page>(red);
        sprite->area = {{0, 0}, {1, 1}};
        sprite->size = {20, 20};
        sprite->margin = 10;
        sprite->left = sprite->right = sprite->top = sprite->bottom = edge;
        Node& canvas = FromXml(fmt::format("<canvas name='C'><image name='I' size='{} {}'/></canvas>", size, size));
        At("C/I").Get<Image>()->SetSprite(sprite);
        Frames();
        Pixels picture = Screen::Instance().Picture();
        auto redAt = [&](float right) {
            const uint8_t* pixel = picture.At(picture.width / 2 + static_cast<int>(right), picture.height / 2);
            return pixel[0] > 200 && pixel[1] < 50;
        };
        // A plain picture of 40 is twice the sprite's 20, so its margin doubles: 40 / 2 + 10 * 2 =
        // 40. A stretched one of 100 keeps it: 100 / 2 + 10 = 60.
        EXPECT_TRUE(redAt(reach - 2)) << edge << " " << size;
        EXPECT_FALSE(redAt(reach + 2)) << edge << " " << size;
        canvas.Destroy();
    }
}

TEST_F(ImageTest, WhatIsMissingIsNamedOnce) {
    ExpectLog("There is no atlas \"UICommn\" for Bar/Coin");
    ExpectLog("There is no picture \"UICommon:con\" for Bar/Gem");
    ExpectLog("\"icon_coin\" names no sprite: write atlas:sprite");
    // The second round asks for the same missing names again, which must log nothing new.
    for (int i = 0; i < 2; ++i) FromXml("<node name='Bar'><image name='Coin' sprite='UICommn:icon_coin'/><image name='Gem' sprite='UICommon:con'/></node>");
    FromXml("<image sprite='icon_coin'/>");
}

}  // namespace
