/*
 * Hands addresses to OpenPage while a handler in the browser's place notes what reaches it.
 */
#include "engine/core/Device.h"

#include "tests/Fixture.h"

namespace {

using DeviceTest = Fixture;

TEST_F(DeviceTest, OpensOnlyWebPages) {
    std::vector<std::string> opened;
    Device::Instance().SetBrowser([&](const std::string& url) {
        opened.push_back(url);
        return true;
    });
    EXPECT_TRUE(Device::Instance().OpenPage("https://example.com/a?b=c"));
    for (const char* url : {"file:///etc/passwd", "mailto:a@example.com", "--help", ""}) {
        // Each refusal must be logged and return false, and the handler's list must stay at its
        // one entry.
        ExpectLog(testing::HasSubstr("not opened"));
        EXPECT_FALSE(Device::Instance().OpenPage(url));
    }
    EXPECT_THAT(opened, testing::ElementsAre("https://example.com/a?b=c"));
}

}  // namespace
