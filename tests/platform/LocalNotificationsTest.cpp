#include "platform/LocalNotifications.h"

#include "engine/data/Files.h"
#include "tests/game/ui/WindowFixture.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

struct LocalNotificationsTest : WindowFixture {
    std::vector<std::vector<std::string>> started;
    std::unique_ptr<LocalNotifications> desktop = LocalNotifications::WithTimers([this](auto& command) { started.push_back(command); });
};

TEST_F(LocalNotificationsTest, NothingIsScheduledWithoutPermission) {
    desktop->Schedule({.id = 5, .title = "Orlenta", .message = "Full", .seconds = 60});
    EXPECT_THAT(started, IsEmpty());
    desktop->Ask(LocalizationManager::Instance().GetLocalizedString("UI_Away_NotifyText"));
    Play(0.5f);
    Pictures("notify");
    Tap("AwaySheet/Panel/CloseButton");
    Frames(2);
    EXPECT_FALSE(desktop->Enabled());
    desktop->Ask("Are you sure?");
    Play(0.5f);
    EXPECT_FALSE(CanTap("AwaySheet/Panel/CloseButton")) << "the player has already answered";
}

TEST_F(LocalNotificationsTest, SessionTimersShowNotifications) {
    desktop->Ask("We tell you when your energy is full.");
    Play(0.5f);
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Frames(2);
    ASSERT_TRUE(desktop->Enabled());
    Clock::Instance().SetUtc(1'800'000'000'000);
    desktop->Schedule({.id = 5, .title = "Orlenta", .message = "$HOME <b>& more", .seconds = 60});
    ASSERT_EQ(started.size(), 1u);
    EXPECT_THAT(started[0], Contains("--on-calendar=2027-01-15 08:01:00 UTC"));
    EXPECT_THAT(started[0], Contains("$$HOME &lt;b>&amp; more"));
    EXPECT_THAT(started[0], Contains("--")) << "otherwise the -1 at the end would be taken for an option";
    for (const std::string& needed : {Files::ContentFolder(), Files::DataFolder()})
        EXPECT_THAT(started[0], Contains("--property=ConditionPathExists=" + needed)) << "a deleted game or player should be silent";
    desktop->Schedule({.id = 6, .title = "Orlenta", .message = "Come back", .seconds = 90});
    for (int times = 0; times < 2; ++times) desktop->Cancel({4, 5, 6});
    ASSERT_EQ(started.size(), 3u);
    EXPECT_THAT(started[2], ElementsAre("/usr/bin/systemctl", "--user", "--quiet", "stop", "orlenta-5-1800000000000-1.timer",
                                        "orlenta-6-1800000000000-2.timer"));
}

// The old timer is stopped a little later, and must not take the new one with it.
TEST_F(LocalNotificationsTest, ATimerForTheSameSecondReplacesTheOldOne) {
    desktop->SetEnabled(true);
    for (int times = 0; times < 2; ++times) desktop->Schedule({.id = 5, .title = "Orlenta", .message = "Full", .seconds = 60});
    ASSERT_EQ(started.size(), 3u);
    const std::string stopped = started[1].back();
    auto unit = [](const std::vector<std::string>& command) { return *std::ranges::find_if(command, [](auto& word) { return word.starts_with("--unit="); }); };
    EXPECT_EQ(unit(started[0]) + ".timer", "--unit=" + stopped);
    EXPECT_NE(unit(started[2]), unit(started[0]));
}
