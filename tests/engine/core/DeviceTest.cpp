#include "engine/core/Device.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"

#include <sys/stat.h>

namespace {

using DeviceTest = Fixture;

TEST_F(DeviceTest, TheIdIsPermanentAndPrivate) {
    std::string id = Device::Instance().Id();
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{32}"));
    struct stat file;
    ASSERT_EQ(stat((folder + "/device").c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u);
    Restart();
    EXPECT_EQ(Device::Instance().Id(), id);
    Restart(folder + "/other");
    EXPECT_NE(Device::Instance().Id(), id);
    Files::Replace(folder + "/device", std::string(32, '\0'));   // after a loss of power
    Restart();
    EXPECT_THAT(Device::Instance().Id(), testing::MatchesRegex("[0-9a-f]{32}"));
}

TEST_F(DeviceTest, OpensOnlyWebPages) {
    std::vector<std::string> opened;
    Device::Instance().SetBrowser([&](const std::string& url) {
        opened.push_back(url);
        return true;
    });
    EXPECT_TRUE(Device::Instance().OpenPage("https://example.com/a?b=c"));
    for (const char* url : {"file:///etc/passwd", "mailto:a@example.com", "--help", ""}) {
        ExpectLog(testing::HasSubstr("not opened"));
        EXPECT_FALSE(Device::Instance().OpenPage(url));
    }
    EXPECT_THAT(opened, testing::ElementsAre("https://example.com/a?b=c"));
}

}  // namespace
