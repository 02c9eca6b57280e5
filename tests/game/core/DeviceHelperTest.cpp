#include "game/core/DeviceHelper.h"

#include "engine/core/Device.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "tests/Fixture.h"

struct DeviceHelperTest : Fixture {};

TEST_F(DeviceHelperTest, TheSaveKeepsTheFirstDeviceId) {
    auto& save = StorageManager::Instance();
    std::string own = Device::Instance().Id();
    EXPECT_EQ(DeviceHelper::GetDeviceId(), own);
    EXPECT_FALSE(save.Inited()) << "asking for the id must not load the save";

    auto& common = save.GetStorage<StorageCommon>();
    EXPECT_EQ(common.DeviceId, "");
    EXPECT_EQ(DeviceHelper::GetDeviceId(), own);
    EXPECT_EQ(common.DeviceId, own);
    common.DeviceId = "an older phone";
    EXPECT_EQ(DeviceHelper::GetDeviceId(), "an older phone");
}

TEST_F(DeviceHelperTest, MemoryIsStoredOnceItIsKnown) {
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    for (auto [memory, stored] : {std::pair(0, ""), {4096, "4096"}, {8192, "4096"}}) {
        Device::Instance().memory = memory;
        common.Refresh();
        EXPECT_EQ(common.DeviceMemory, stored);
    }
}

TEST_F(DeviceHelperTest, FindsTheSystemsVersion) {
    struct { const char* system; int main, secondary; } cases[] = {
        {"Android OS 10 / API-29 (QKQ1.190910)", 29, 0}, {"Linux 6.12.5-amd64", 6, 12}, {"Linux", 0, 0}, {"", 0, 0}};
    for (auto& each : cases) {
        Device::Instance().system = each.system;
        EXPECT_EQ(DeviceHelper::s_mainOSVersion(), each.main) << each.system;
        EXPECT_EQ(DeviceHelper::s_secondaryOSVersion(), each.secondary) << each.system;
    }
}
