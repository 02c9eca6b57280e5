// Notifies the player while they are away: after some days, and when their energy is full.
#pragma once

namespace NotificationManager {

void PushLocalNotifications();   // when the player leaves
void ClearNotifications();       // when the player returns

}  // namespace NotificationManager
