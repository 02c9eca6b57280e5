#include "game/spare/OutsideResources.h"

#include "tests/Fixture.h"

using OutsideResourcesTest = Fixture;

TEST_F(OutsideResourcesTest, ABundleOfAnotherGameIsFoundByItsLocalPath) {
    AllowLog(testing::HasSubstr("is missing"));      // no content has their settings
    auto& rooms = BrindleConfigController::Instance();
    rooms.ResVersionCode = 7;
    rooms.FakeVersionInfos = {rooms.MakeInfo({.Path = "Hall"}, "Item"), rooms.MakeInfo({.Path = "Hall", .InInitialPacket = true}, "Room")};
    const BaseResFakeInfo* room = rooms.GetRoomResInfoByABPath("hall/room.ab");
    ASSERT_TRUE(room);
    EXPECT_TRUE(rooms.GetDownLoadUrl(*room).ends_with("/android/7/hall/room.ab"));
    EXPECT_THAT(room->DependenciesBundleNames, testing::ElementsAre("dummymaterial.ab", "hall/item.ab"));

    OrderedMap<std::string, BaseVersionFileItem> list;
    list["older"] = {.targetPath = "7/hall/room.ab", .md5 = "older", .versionCode = 6};
    list["now"] = {.targetPath = "7/hall/room.ab", .md5 = "now", .versionCode = 7};
    rooms.RefreshMd5(list, false);
    EXPECT_EQ(room->GetPlatformMd5(), "now");

    auto& maps = VavorevGameConfigController::Instance();
    maps.ResVersionCode = 3;
    EXPECT_EQ(maps.MakeInfo(true, "ui/map9", "UI/Map4").DownloadABPath, "3/UI/Map4.ab");
    EXPECT_FALSE(maps.GetRoomResInfoByABPath("ui/map9.ab"));
}
