#include "game/core/QualityManager.h"

#include "engine/core/Device.h"
#include "engine/draw/Screen.h"
#include "tests/Fixture.h"

struct QualityManagerTest : Fixture {};

TEST_F(QualityManagerTest, SparesWeakPhones) {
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
    struct { int width, height; Vec2 drawn; } cases[] = {{2340, 1080, {1165, 538}}, {1024, 768, {956, 717}}, {800, 480, {800, 480}}};
    for (auto& each : cases) {
        Screen& screen = Screen::Instance();
        screen.SetDetail(1);
        screen.SetSize(each.width, each.height);
        Scene::Instance().Make("First").Add<QualityManager>();
        EXPECT_EQ(screen.Size(), each.drawn);
        EXPECT_EQ(screen.FromWindow({1, 1}), each.drawn) << "taps still land where they are seen";
    }
}
