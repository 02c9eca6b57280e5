/*
 * Adds a QualityManager to a scene on pretended devices and looks at what it leaves in the shared
 * Clock and Screen and in the loaded pictures. Each test sets Device before it adds the component,
 * because the values in force at that moment decide. The three tests cover the frame rate, the
 * number of drawn pixels and the size of the textures. Device and Screen are shared, so a loop
 * sets again what the case before it may have changed.
 */
#include "game/core/QualityManager.h"

#include "engine/core/Device.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "tests/Fixture.h"

#include <SDL.h>

struct QualityManagerTest : Fixture {};

TEST_F(QualityManagerTest, WeakPhonesDrawFewerFrames) {
    // One low value is enough: 1100 is weak in spite of 3000 of memory, and 1199 is weak in spite
    // of 1300. The pair 1250 and 1200 just passes, and a device that reports 0 for both isn't
    // taken for a weak one.
    struct { int frequency, memory; bool weak; } cases[] = {
        {1100, 3000, true}, {1300, 1199, true}, {1250, 1200, false}, {0, 0, false}};
    for (auto& each : cases) {
        Device::Instance().frequency = each.frequency;
        Device::Instance().memory = each.memory;
        Scene::Instance().Make("First").Add<QualityManager>();
        EXPECT_EQ(QualityManager::IsLowPowerDevice(), each.weak) << each.frequency << " " << each.memory;
        EXPECT_EQ(Clock::Instance().TargetFrameRate(), each.weak ? 30 : 60);
    }
}

TEST_F(QualityManagerTest, WeakPhonesDrawFewerPixels) {
    Device::Instance().memory = 1000;
    // The shape of the screen is kept, as in 1024 x 768 to 956 x 717, both 4:3. A screen of 800 x
    // 480 is small enough already and stays as it is.
    struct { int width, height; Vec2 drawn; } cases[] = {{2340, 1080, {1165, 538}}, {1024, 768, {956, 717}}, {800, 480, {800, 480}}};
    for (auto& each : cases) {
        Screen& screen = Screen::Instance();
        // Begins each case at full detail, so the reduction for one screen can't add to that of
        // the next.
        screen.SetDetail(1);
        screen.SetSize(each.width, each.height);
        Scene::Instance().Make("First").Add<QualityManager>();
        EXPECT_EQ(screen.Size(), each.drawn);
        EXPECT_EQ(screen.FromWindow({1, 1}), each.drawn) << "taps still land where they are seen";
    }
}

// At half their size, without a visible difference.
TEST_F(QualityManagerTest, WeakPhonesKeepSmallerPictures) {
    Device::Instance().memory = 1000;
    Scene::Instance().Make("First").Add<QualityManager>();
    Image& coin = *FromXml("<canvas name='Screen'><image name='Coin' sprite='UICommon:icon_coin'/></canvas>").Child(0)->Get<Image>();
    Frames();
    Page& page = *coin.Sprite()->page;
    page.Wait();
    int width = 0;
    SDL_QueryTexture(page.Texture(), nullptr, nullptr, &width, nullptr);
    // Page still reports the full width while its texture has half of it, rounded up: a width of 5
    // would give 3.
    EXPECT_EQ(width, (page.Width() + 1) / 2);
    Frames();
    Pictures("weak");
    Pixels seen = Screen::Instance().Picture();
    const uint8_t* middle = seen.At(seen.width / 2, seen.height / 2);
    EXPECT_GT(middle[0], 150) << "not golden";
    EXPECT_GT(middle[1], middle[2]);
}
