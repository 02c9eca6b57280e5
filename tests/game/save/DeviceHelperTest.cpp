#include "game/save/DeviceHelper.h"

#include "engine/core/Device.h"
#include "engine/data/Files.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "tests/Fixture.h"

#include <sys/stat.h>

struct DeviceHelperTest : Fixture {};

TEST_F(DeviceHelperTest, AnInstallationsIdIsPermanentAndPrivate) {
    std::string id = DeviceHelper::GetInstallationId();
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{32}"));
    struct stat file;
    ASSERT_EQ(stat((folder + "/device").c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u);
    Restart();
    EXPECT_EQ(DeviceHelper::GetInstallationId(), id);
    Restart(folder + "/other");
    EXPECT_NE(DeviceHelper::GetInstallationId(), id);
    Files::Replace(folder + "/device", std::string(32, '\0'));   // after a loss of power
    Restart();
    EXPECT_THAT(DeviceHelper::GetInstallationId(), testing::MatchesRegex("[0-9a-f]{32}"));
}

TEST_F(DeviceHelperTest, TheSaveKeepsTheFirstDeviceId) {
    auto& save = StorageManager::Instance();
    std::string own = DeviceHelper::GetInstallationId();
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

TEST_F(DeviceHelperTest, ReportsNameTheLanguageInEnglish) {
    for (auto [code, name] : {std::pair("en", "English"), {"pt-BR", "Portuguese"}, {"eo", "eo"}}) {
        Device::Instance().language = code;
        EXPECT_EQ(DeviceHelper::GetLanguage(), name);
    }
}
