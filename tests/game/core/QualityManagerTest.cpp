#include "game/core/QualityManager.h"

#include "engine/core/Device.h"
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
