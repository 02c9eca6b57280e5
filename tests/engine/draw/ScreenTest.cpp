/*
 * Paints small scenes and looks at single pixels, to check drawing order, masks, groups, taps,
 * sizes and coordinates. Other tests compare the batches of quads that a frame is built from,
 * because painting is skipped when neither quads nor pages have changed, and what stands still is
 * kept. Pages can be finished by the worker at a later moment, so a test that compares frames has
 * to let it finish first.
 */
#include "engine/draw/Screen.h"

#include "engine/data/Assets.h"
#include "engine/data/Worker.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Spotlight.h"
#include "tests/Fixture.h"

namespace {

struct ScreenTest : Fixture {
    // The colour at a canvas point of the screen, as "#rgb": roughly, since drivers round as they like.
    std::string Seen(Vec2 at) {
        Pixels picture = Screen::Instance().Picture();
        // Canvas points start in the middle with y upwards, picture rows go down from the top: on
        // 600 rows y 40 is row 260.
        const uint8_t* p = picture.At(static_cast<int>(picture.width / 2 + at.x), static_cast<int>(picture.height / 2 - at.y));
        return fmt::format("#{:x}{:x}{:x}", p[0] / 16, p[1] / 16, p[2] / 16);
    }
};

TEST_F(ScreenTest, LayerThenOrderThenTreeDecideWhatIsInFront) {
    FromXml(R"(<canvas name="Root"><image name="Red" size="100 100" color="#ff0000"/><image name="Green" size="100 100" color="#00ff00"/>
                 <canvas name="Inner" order="-5"><image name="Blue" size="100 100" color="#0000ff"/></canvas></canvas>)");
    // Without override the order -5 is ignored and the inner canvas comes last in the tree, so
    // blue is in front.
    EXPECT_EQ(Seen({}), "#00f");
    auto& inner = *At("Root/Inner").Get<Canvas>();
    inner.SetOverride(true);
    EXPECT_EQ(Seen({}), "#0f0");
    // A layer counts more than an order: blue returns to the front although its order is still -5.
    inner.SetLayer("Windows");
    EXPECT_EQ(Seen({}), "#00f");
    At("Root/Inner").SetActive(false);
    At("Root/Green").SetIndex(0);
    EXPECT_EQ(Seen({}), "#f00");
    At("Root").SetShown(false);
    EXPECT_EQ(Seen({}), "#ffe");
}

TEST_F(ScreenTest, CanvasAndGroupAlsoAffectTheirOwnNode) {
    FromXml(R"(<canvas name="Root"><image name="Low" size="100 100" color="#ff0000" taps="1"/><image name="High" size="100 100" color="#00ff00"/></canvas>)");
    Node& low = At("Root/Low");
    // Added to the image's own node, the canvas lifts that image above its later sibling.
    auto& own = low.Add<Canvas>();
    own.SetOrder(1);
    own.SetOverride(true);
    EXPECT_EQ(Seen({}), "#f00");
    EXPECT_EQ(Screen::Instance().HitsAt(Screen::Instance().Size() * 0.5f).size(), 1u);
    auto& group = low.Add<CanvasGroup>();
    group.Alpha = 0;
    group.BlocksTaps = false;
    EXPECT_EQ(Seen({}), "#0f0");
    EXPECT_TRUE(Screen::Instance().HitsAt(Screen::Instance().Size() * 0.5f).empty());
}

TEST_F(ScreenTest, AGraphicCanBeDrawnBehindAnother) {
    FromXml(R"(<canvas name="Root"><image name="Wall" size="100 100" color="#0000ff"/><node name="Furniture"><image name="Table" size="100 40" color="#00ff00"/></node>
                 <image name="Guest" size="50 100" color="#ff0000"/></canvas>)");
    auto& guest = *At("Root/Guest").Get<Graphic>();
    // The table covers the middle in either case. It is 40 high and ends at y 20, so at y 40 the
    // guest shows when it is behind the table, and the wall when it is behind the wall.
    for (Node* cover : {&At("Root/Furniture/Table"), &At("Root/Wall")}) {
        guest.SetBehind(cover->Get<Graphic>());
        EXPECT_EQ(Seen({}), "#0f0");
        EXPECT_EQ(Seen({0, 40}), cover->Name() == "Table" ? "#f00" : "#00f");
    }
    At("Root/Wall").SetActive(false);   // an inactive cover has no effect
    EXPECT_EQ(Seen({}), "#f00");
}

// SDL's own renderer, used on machines without OpenGL, can't paint a large turned picture in one piece.
TEST_F(ScreenTest, ALargeTurnedPictureIsWholeWithoutOpenGL) {
    engine.reset();
    engine = std::make_unique<Engine>(EngineOptions{.window = false, .smooth = false, .sound = false, .data = folder});
    Pixels page(2048, 2048);
    // Blue but for a red corner from 1500 on. The sprite starts at 1520, so blue in the picture
    // would mean that a piece was taken from the wrong place.
    for (int y = 0; y < page.height; ++y)
        for (int x = 0; x < page.width; ++x) page.At(x, y)[x < 1500 || y < 1500 ? 2 : 0] = page.At(x, y)[3] = 255;
    Atlases::Instance().Add("Big", Atlas::Read(R"({"sprites":{"red":[0,1520,1520,500,500]}})", {std::make_shared<Page>(page)}));
    FromXml(R"(<canvas name="Root"><image name="Sun" sprite="Big:red" size="700 700" turn="10"/></canvas>)");
    for (float x : {-250.0f, 0.0f, 250.0f})
        for (float y : {-250.0f, 0.0f, 250.0f}) EXPECT_EQ(Seen({x, y}), "#f00") << x << " " << y;
}

TEST_F(ScreenTest, APictureIsTurnedByQuartersWithoutOpenGL) {
    engine.reset();
    engine = std::make_unique<Engine>(EngineOptions{.window = false, .smooth = false, .sound = false, .data = folder});
    Pixels page(20, 20);
    for (int y = 0; y < page.height; ++y)
        for (int x = 0; x < page.width; ++x) page.At(x, y)[x < 10 ? 0 : 2] = page.At(x, y)[3] = 255;
    Atlases::Instance().Add("Two", Atlas::Read(R"({"sprites":{"halves":[0,0,0,20,20]}})", {std::make_shared<Page>(page)}));
    FromXml(R"(<canvas name="Root"><image name="Card" sprite="Two:halves" size="100 100"/></canvas>)");
    Vec2 red{-25, 0};
    for (float turn : {0.0f, 90.0f, 180.0f, 270.0f}) {
        At("Root/Card").SetRotation(turn);
        EXPECT_EQ(Seen(red), "#f00") << turn;
        EXPECT_EQ(Seen({-red.x, -red.y}), "#00f") << turn;
        // A quarter turn against the clock: the red side goes from (-25, 0) to (0, -25), (25, 0)
        // and (0, 25).
        red = {-red.y, red.x};
    }
}

// The window is drawn again only if the quads or pages have changed.
TEST_F(ScreenTest, AnUnchangedScreenGivesTheSameQuads) {
    FromXml(R"(<canvas name="Root"><image name="Coin" sprite="UICommon:icon_coin" size="50 50"/><label name="Text" text="Pause" outline="2" shadow="2"/></canvas>)");
    Frames();
    Batches before, now;
    // Compares the quads and the page counter around a change. Writing pixels into a page leaves
    // the quads alone, so that case needs the counter.
    auto changed = [&](const std::function<void()>& change) {
        Screen::Instance().Build(before);
        uint32_t pages = Page::Changes();
        change();
        Frames();
        Screen::Instance().Build(now);
        return !(before == now) || pages != Page::Changes();
    };
    Screen::Instance().Picture();   // makes the letters and reads the atlas
    Worker::Instance().Finish();
    Frames(3);
    EXPECT_FALSE(changed([] {}));
    EXPECT_TRUE(changed([&] { At("Root/Coin").SetAnchored({1, 0}); }));
    EXPECT_TRUE(changed([&] { At("Root/Coin").Get<Graphic>()->SetAlpha(0.5f); }));
    EXPECT_TRUE(changed([&] { At("Root/Coin").Get<Image>()->Sprite()->page->Write(0, 0, Pixels(1, 1)); }));
    EXPECT_TRUE(changed([&] { At("Root/Text").SetShown(false); }));
}

// Only what has changed is painted again, on a copy of what stands still behind it; that must look the same.
TEST_F(ScreenTest, WhatIsKeptLooksTheSame) {
    FromXml(R"(<canvas name="Root"><texture name="Wall" anchor="fill"/><image name="Veil" anchor="fill" color="#0000ff55"/>
                 <image name="Ball" size="100 100" color="#ff000080"/><image name="Sill" at="0 -40" size="900 20" color="#ffffff80"/>
                 <image name="Lid" at="60 0" size="120 400" color="#ffffff" active="0"/>
                 <image name="Shadow" anchor="bottom" size="20 60"/></canvas>)");
    Pixels green(1, 1), black(1, 1);
    for (Pixels* each : {&green, &black}) each->rgba = {0, static_cast<uint8_t>(each == &green ? 255 : 0), 0, 255};
    Texture& wall = *At("Root/Wall").Get<Texture>();
    wall.SetPixels(green);
    // Moves ball and shadow between two places, so even rounds have to give one picture and odd
    // rounds the other.
    auto thrown = [&](int round) {
        for (const char* each : {"Root/Ball", "Root/Shadow"}) At(each).SetAnchored({round % 2 ? 60.0f : 0.0f, 0});
        return Screen::Instance().Picture().rgba;
    };
    std::vector<uint8_t> second;
    for (int height : {600, 750}) {
        Screen::Instance().SetSize(1334, height);
        auto first = thrown(0);
        second = thrown(1);
        // Compared byte by byte over 28 rounds: a translucent image painted twice on the same spot
        // would grow denser and show here.
        for (int round = 2; round < 30; ++round) EXPECT_TRUE(thrown(round) == (round % 2 ? second : first)) << height << " " << round;
    }
    At("Root/Lid").SetActive(true);   // nothing behind it is painted, until it opens
    thrown(0);
    EXPECT_EQ(Seen({60, 20}), "#fff");
    thrown(1);
    At("Root/Lid").SetActive(false);
    EXPECT_TRUE(thrown(1) == second);
    // No quad changes, but the kept background does. The veil's blue with alpha 0x55 over black
    // gives 85, hence the 5.
    wall.ShownPage()->Write(0, 0, black);
    EXPECT_EQ(Seen({300, 0}), "#005");
    // This picture has the size of the screen but shows a single node; it must not be taken for
    // the kept one.
    Screen::Instance().Picture(At("Root/Ball"), 1334, 750);
    EXPECT_EQ(Seen({300, 0}), "#005");
    At("Root/Veil").SetActive(false);
    EXPECT_EQ(Seen({300, 0}), "#000");
    Screen::Instance().SetSize(800, 600);
    EXPECT_EQ(Seen({300, 0}), "#000");
}

// The worker can finish a page at any moment, here between two runs that show it. What isn't seen yet must be painted later.
TEST_F(ScreenTest, APageThatComesWhileAPictureIsPaintedIsSeenWhole) {
    auto file = std::make_shared<Asset>(Asset{"late", AssetKind::Image, {{"png", Pixels(8, 8).Png()}}});
    Page late(file, file->First()), damaged(file, "no picture");
    damaged.Wait();
    ExpectLog(testing::HasSubstr("cannot be read"));
    Log::Listener before = Log::SetListener({});
    Log::SetListener([&](LogLevel level, std::string_view line) {
        // Finishes the late page just when the damaged one is reported, which is between the two
        // runs of the late one.
        late.Wait();
        before(level, line);
    });
    auto changes = [&](Batches& now, const Batches& last) {
        now.Begin(100, 100);
        for (Page* page : {&late, &damaged, &late}) now.Upright(page, now.Whole(), {{0, 0}, {1, 1}}, {});
        now.TakeTextures();
        return now.ChangesSince(last);
    };
    Batches none, first, next;
    changes(first, none);
    // The first painting met the page unfinished in its first run, so the next must count as
    // changed although it asks for the same quads.
    EXPECT_FALSE(changes(next, first).empty());
    // Must happen while late still exists, since the listener refers to it.
    Log::SetListener(before);
}

// Even if it is a single pixel wide.
TEST_F(ScreenTest, AHalvedPageLooksTheSame) {
    Pixels strip(1, 8);
    for (int y = 0; y < 8; ++y) strip.At(0, y)[y < 4 ? 0 : 1] = strip.At(0, y)[3] = 255;   // red above green
    auto file = std::make_shared<Asset>(Asset{"strip", AssetKind::Image, {{"png", strip.Png()}}});
    FromXml(R"(<canvas name="Root"><image name="Strip" size="100 160"/></canvas>)");
    for (bool halved : {false, true}) {
        // Set before this round's page is created. Half of a width of 1 must not become 0, and the
        // sprite keeps its size of 1 by 8 either way.
        HalvePages(halved);
        auto sprite = std::make_shared<Sprite>();
        sprite->page = std::make_shared<Page>(file, file->First());
        sprite->area = {{0, 0}, {1, 1}};
        sprite->size = {1, 8};
        At("Root/Strip").Get<Image>()->SetSprite(sprite);
        EXPECT_EQ(Seen({0, 30}) + Seen({0, -30}), "#f00#0f0") << halved;
    }
}

TEST_F(ScreenTest, AWindowThatIsTooHighGetsBars) {
    Screen& screen = Screen::Instance();
    // A picture 600 high leaves 400 rows for bars, 200 at each end. The window's middle, row 500,
    // becomes 300, and row 200 becomes 0.
    screen.SetSize(800, 1000);
    EXPECT_EQ(screen.Size(), (Vec2{800, 600}));
    EXPECT_EQ(screen.FromWindow({0.5f, 0.5f}), (Vec2{400, 300}));
    EXPECT_EQ(screen.FromWindow({0, 0.2f}), (Vec2{0, 0}));
}

// Cells of lists are made, copied and kept outside any canvas.
TEST_F(ScreenTest, AnInnerCanvasIsSeenOnlyInsideAnother) {
    FromXml(R"(<canvas name="Window" layer="Windows"/>)");
    FromXml(R"(<canvas name="Scene"><image anchor="fill" color="#00ff00"/></canvas>)");
    Node& cell = FromXml(R"(<node name="Cell"><canvas name="Inner" override="1" size="60 30"><image anchor="fill" color="#ff0000" taps="1"/></canvas></node>)");
    Vec2 middle = Screen::Instance().Size() * 0.5f;
    for (Node* each : {&cell, &cell.Copy()}) {
        Node& inner = *each->Find("Inner");
        // Outside a canvas the inner one keeps the size it was given instead of being fitted to
        // the screen.
        EXPECT_EQ(inner.Size(), (Vec2{60, 30}));
        EXPECT_EQ(Seen({}), "#0f0");
        EXPECT_TRUE(Screen::Instance().HitsAt(middle).empty());
        // A picture of the inner canvas alone shows it in its own size.
        EXPECT_EQ(Screen::Instance().Picture(inner, 60, 30).At(0, 0)[0], 255);

        each->SetParent(&At("Window"));
        EXPECT_EQ(inner.Size(), (Vec2{60, 30}));
        EXPECT_EQ(Seen({}), "#f00");
        EXPECT_EQ(Screen::Instance().HitsAt(middle).size(), 1u);
        each->SetParent(nullptr);
    }
}

TEST_F(ScreenTest, MasksCutAndGroupsFade) {
    FromXml(R"(<canvas name="Root"><mask name="Outer" size="100 100"><mask name="Inner" at="50 0" size="100 100">
                 <group name="Group" alpha="0.4"><image name="Sheet" size="900 900" color="#000000"/></group></mask></mask></canvas>)");
    // The masks overlap from x 0 to 50. There black at 0.4 leaves six tenths of the background:
    // 255 becomes 153, shown as 9.
    EXPECT_EQ(Seen({25, 0}), "#998");
    EXPECT_EQ(Seen({-25, 0}), "#ffe");
    EXPECT_EQ(Seen({75, 0}), "#ffe");
}

TEST_F(ScreenTest, APictureOfANodeIsTransparentAround) {
    Node& node = FromXml(R"(<node name="Alone" size="100 50"><image name="A" size="20 20" color="#ff000080"/></node>)");
    Pixels picture = Screen::Instance().Picture(node, 200, 200);
    const uint8_t* middle = picture.At(100, 100);
    EXPECT_EQ((std::vector<int>{middle[0], middle[1], middle[2], middle[3]}), (std::vector<int>{255, 0, 0, 128}));
    // Twenty doubled is 40, so the image covers rows 80 to 120: row 70 is outside, 85 inside.
    EXPECT_EQ(picture.At(100, 70)[3], 0);      // drawn at twice its size, which fills the width
    EXPECT_EQ(picture.At(100, 85)[3], 128);
    EXPECT_EQ(Pixels::Decode(picture.Png())->rgba, picture.rgba);
}

TEST_F(ScreenTest, PointsMapToTheScreenAndBack) {
    FromXml(R"(<canvas name="Root"><node name="A" at="100 50" size="10 10" turn="90" scale="2"/></canvas>)");
    Screen& screen = Screen::Instance();
    screen.SetSize(2000, 1500);
    EXPECT_EQ(At("Root").Size(), (Vec2{1000, 750}));
    // Also fits a canvas on a plain node, and one that was inactive when the size changed.
    Node& hidden = FromXml(R"(<node name="Holder"><canvas name="Hidden"/></node>)");
    hidden.SetActive(false);
    screen.SetSize(1500, 750);
    hidden.SetActive(true);
    EXPECT_EQ(At("Holder/Hidden").Size(), (Vec2{1500, 750}));
    screen.SetSize(2000, 1500);
    EXPECT_EQ(At("Holder/Hidden").Size(), (Vec2{1000, 750}));
    // Scaled by 2 and turned, (5, 0) is (0, 10), which added to (100, 50) gives (100, 60). With
    // two pixels to a unit that is 1000 + 200 across and 750 - 120 down.
    Vec2 pixel = screen.FromNode(At("Root/A"), {5, 0}), back;
    EXPECT_NEAR(pixel.x, 1200, 0.01f);
    EXPECT_NEAR(pixel.y, 630, 0.01f);
    ASSERT_TRUE(screen.ToNode(At("Root/A"), pixel, back));
    EXPECT_NEAR(back.x, 5, 0.01f);
    // With scale 0 all points of the node fall on one pixel, so there is no way back, yet its
    // place is still on the screen.
    At("Root/A").SetScale(0);
    EXPECT_FALSE(screen.ToNode(At("Root/A"), pixel, back));
    EXPECT_TRUE(screen.IsOnScreen(At("Root/A")));
    At("Root/A").SetAnchored({600, 0});
    EXPECT_FALSE(screen.IsOnScreen(At("Root/A")));
}

TEST_F(ScreenTest, ASpotlightLeavesItsHoleBright) {
    auto& light = FromXml(R"(<canvas name="Root"><node name="Sheet" anchor="fill"><Spotlight color="#000000" center="100 0" half="50 30"/></node></canvas>)")
                      .Find("Sheet")->GetOrAdd<Spotlight>();
    EXPECT_EQ(Seen({100, 0}), "#ffe");
    EXPECT_EQ(Seen({100, 50}), "#000");
    EXPECT_EQ(Seen({-600, 300}), "#000");
    EXPECT_TRUE(light.InHole({149, 0}));
    // The hole has no square corners: this point is inside the box of half 50 by 30, but outside
    // the hole.
    EXPECT_FALSE(light.InHole({149, 29}));
}

}  // namespace
