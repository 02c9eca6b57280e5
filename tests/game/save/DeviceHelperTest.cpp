#include "game/save/DeviceHelper.h"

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
        Device::Instance().totalMemory = memory;
        common.Refresh();
        EXPECT_EQ(common.DeviceMemory, stored);
    }
}
