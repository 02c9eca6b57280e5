/*
 * Checks that the notifications for an absent player are scheduled with the seconds from their
 * table and are all cancelled later, using a platform object that only keeps a map.
 */
#include "game/services/NotificationManager.h"

#include "game/config/GameConfigManager.h"
#include "platform/LocalNotifications.h"
#include "tests/Fixture.h"

namespace {

struct NotificationManagerTest : Fixture {
    struct Notifications : LocalNotifications {
        // The map belongs to the test, because the object itself is handed over to
        // LocalNotifications.
        explicit Notifications(std::map<int, int>& waiting) : waiting(waiting) {}
        bool Enabled() override { return true; }
        // The same id again replaces its entry, so the size of the map counts different
        // notifications.
        void Schedule(const LocalNotification& each) override { waiting[each.id] = each.seconds; }
        void Cancel(int id) override { waiting.erase(id); }
        std::map<int, int>& waiting;
    };
    std::map<int, int> waiting;
};

TEST_F(NotificationManagerTest, TheyWaitWhileThePlayerIsAway) {
    LocalNotifications::Use(std::make_unique<Notifications>(waiting));
    GameConfigManager::InitConfigs();
    NotificationManager::PushLocalNotifications();
    const NotificationConfig* second = GameConfigManager::Instance().NotificationConfigs.Find(2);
    ASSERT_TRUE(second);
    EXPECT_EQ(waiting[2], second->TimeInSecond);
    // Asked with contains, since [5] would insert an entry and spoil the count below.
    EXPECT_FALSE(waiting.contains(5)) << "the energy is full already";
    EXPECT_EQ(waiting.size(), 5u);
    NotificationManager::ClearNotifications();
    EXPECT_TRUE(waiting.empty());
}

}  // namespace
