/*
 * Checks what an image shows, mostly by painting it and looking at single pixels with some room
 * for rounding. An image shows its override if it has one, else its sprite, and a copy shows the
 * same. An image that names an unknown atlas waits for it, unless it gets another sprite
 * meanwhile.
 */
#include "engine/draw/Image.h"

#include "engine/draw/Screen.h"
#include "tests/Fixture.h"

namespace {

class ImageTest : public Fixture {};

TEST_F(ImageTest, ShadowsLieOutsideTheRectangle) {
    Pixels red(40, 40);
    for (size_t i = 0; i < red.rgba.size(); ++i) red.rgba[i] = i % 4 == 0 || i % 4 == 3 ? 255 : 0;
    // Reach is half the size plus the margin. The sprite is 20 wide with a margin of 10: a plain
    // image of 40 doubles both, so 20 + 20 = 40; a sliced one of 100 keeps the margin, so 50 + 10
    // = 60. At size 8 two edges of 8 don't fit.
    for (auto [edge, size, reach] : std::vector<std::tuple<float, float, float>>{
             {0, 20, 20}, {0, 40, 40},                  // the margin of a plain picture grows with it
             {8, 20, 20}, {8, 100, 60}, {8, 8, 8}}) {   // a sliced one keeps its margin, until its edges have to shrink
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
        EXPECT_TRUE(redAt(reach - 2)) << edge << " " << size;
        EXPECT_FALSE(redAt(reach + 2)) << edge << " " << size;
        canvas.Destroy();
    }
}

TEST_F(ImageTest, CopiesShowWhatTheImageShows) {
    auto ours = Sprite::Of(Pixels(30, 20)), over = Sprite::Of(Pixels(8, 8));
    Node& node = FromXml("<image sprite='UICommon:icon_coin' size='9 9'/>");
    auto& image = *node.Get<Image>();
    SpriteRef coin = image.Sprite();
    auto copied = [&] { return node.Copy().Get<Image>(); };
    ASSERT_TRUE(coin);
    EXPECT_EQ(copied()->Sprite(), coin);
    image.SetSprite(ours);
    EXPECT_EQ(copied()->Sprite(), ours);
    image.SetOverride(over);
    EXPECT_EQ(copied()->Sprite(), over);
    image.SetOverride(nullptr);
    // Showing nothing is copied too, instead of falling back to the sprite named in the XML.
    image.SetSprite(SpriteRef());
    EXPECT_EQ(copied()->Sprite(), nullptr);

    auto& texture = node.Add<Texture>();
    texture.SetPage(ours->page);
    EXPECT_EQ(node.Copy().Get<Texture>()->ShownPage(), ours->page);
}

TEST_F(ImageTest, AFileCanBeShownPixelByPixel) {
    Pixels two(2, 1);   // black, white
    two.rgba = {0, 0, 0, 255, 255, 255, 255, 255};
    auto& image = *FromXml("<image size='100 50'/>").Get<Image>();
    for (bool smooth : {true, false}) {
        image.SetSprite(Sprite::Of(Pixels::Decode(two.Png()).value(), smooth));
        // Column 45 lies left of the border at 50. Unsmoothed it is black; smoothed it lies
        // between the pixel centres at 25 and 75, about 40 % of the way to white.
        int beside = Screen::Instance().Picture(image.Owner(), 100, 50).At(45, 25)[0];
        EXPECT_EQ(beside > 50, smooth) << beside;
    }
}

TEST_F(ImageTest, ImagesWaitForALateAtlas) {
    ExpectLog(testing::HasSubstr("There is no atlas \"Late\""));
    Node& native = FromXml("<image sprite='Late:one' size='9 9'/>");
    Node& replaced = FromXml("<image sprite='Late:one' size='9 9'/>");
    native.Get<Image>()->UseNativeSize();
    // Copied while still waiting, so the copy must carry the wish for the native size along.
    Node& copy = native.Copy();
    auto ours = Sprite::Of(Pixels(4, 4));
    // This image no longer waits: the late atlas must not replace its sprite.
    replaced.Get<Image>()->SetSprite(ours);
    Atlases::Instance().Add("Late", Atlas::Read(R"({"sprites":{"one":[0,0,0,30,20]}})", {std::make_shared<Page>(Pixels(30, 20))}));
    EXPECT_EQ(native.Size(), (Vec2{30, 20}));
    EXPECT_EQ(copy.Size(), (Vec2{30, 20}));
    EXPECT_EQ(replaced.Get<Image>()->Sprite(), ours);
}

TEST_F(ImageTest, MissingPicturesAreLoggedOnce) {
    ExpectLog("There is no atlas \"UICommn\" for Bar/Coin");
    ExpectLog("There is no picture \"UICommon:con\" for Bar/Gem");
    ExpectLog("\"icon_coin\" is not a sprite: write atlas:sprite");
    // Built twice to show that the same mistake gives one line.
    for (int i = 0; i < 2; ++i) FromXml("<node name='Bar'><image name='Coin' sprite='UICommn:icon_coin'/><image name='Gem' sprite='UICommon:con'/></node>");
    FromXml("<image sprite='icon_coin'/>");
}

}  // namespace
