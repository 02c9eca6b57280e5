#include "game/boot/NotificationManager.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/economy/EnergyModel.h"
#include "platform/LocalNotifications.h"

static constexpr int energyIsFull = 5, count = 6;

void NotificationManager::PushLocalNotifications() {
    const OrderedMap<int, NotificationConfig>& rows = GameConfigManager::Instance().NotificationConfigs;
    if (rows.Size() < count) return;
    ClearNotifications();
    Log::Info("Sending notifications");
    for (int id = 1; id <= count; ++id) {
        const NotificationConfig* row = rows.Find(id);
        if (!row) continue;
        int64_t milliseconds = id == energyIsFull ? EnergyModel::Instance().MillisecondsBeforeEnergyFull() : int64_t{row->TimeInSecond} * 1000;
        if (id == energyIsFull && milliseconds <= 0) continue;
        int seconds = static_cast<int>((milliseconds + 999) / 1000);
        LocalNotifications::Instance().Schedule({id, Text("&key.NAME"), Text(row->Text), seconds});
    }
}

void NotificationManager::ClearNotifications() {
    Log::Info("Clearing Local Notifications");
    std::vector<int> all;
    for (int id = 1; id <= count; ++id) all.push_back(id);
    LocalNotifications::Instance().Cancel(all);
}
