/*
 * Puts a recorder in place of the platform's notifications and checks that they are scheduled when
 * the game is left, not when a sheet covers it, and are cancelled at the next start.
 */
#include "game/config/GameConfigManager.h"
#include "platform/LocalNotifications.h"
#include "tests/game/boot/BootFixture.h"

namespace {

struct NotificationManagerTest : BootFixture {
    struct Notifications : LocalNotifications {
        explicit Notifications(std::map<int, int>& waiting) : waiting(waiting) {}
        bool Enabled() override { return true; }
        void Schedule(const LocalNotification& each) override { waiting[each.id] = each.seconds; }
        void Cancel(const std::vector<int>& ids) override {
            for (int id : ids) waiting.erase(id);
        }
        // The map belongs to the fixture, so its entries outlive the recorder that wrote them.
        std::map<int, int>& waiting;
    };
    std::map<int, int> waiting;
};

TEST_F(NotificationManagerTest, NotificationsAreScheduledWhileThePlayerIsAway) {
    LocalNotifications::Use(std::make_unique<Notifications>(waiting));
    StartToTitle();
    Engine::Current().Cover([](float) {});
    EXPECT_TRUE(waiting.empty()) << "the player is still here, looking at a sheet in the game's window";
    Engine::Current().Cover({});
    const NotificationConfig* second = GameConfigManager::Instance().NotificationConfigs.Find(2);
    ASSERT_TRUE(second);
    // Copied before the restart, so that the comparison needs no table row from the game that has
    // ended.
    int seconds = second->TimeInSecond;
    Restart();
    EXPECT_EQ(waiting[2], seconds);
    EXPECT_FALSE(waiting.contains(5)) << "the energy is full already";
    EXPECT_EQ(waiting.size(), 5u);
    // The new recorder shares the map, so the start has the five old entries to cancel.
    LocalNotifications::Use(std::make_unique<Notifications>(waiting));
    StartToTitle();
    EXPECT_TRUE(waiting.empty());
}

}  // namespace
