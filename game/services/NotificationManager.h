// Calls the player back while he is away: after some days, and when his energy is full.
#pragma once

namespace NotificationManager {

void PushLocalNotifications();   // he leaves
void ClearNotifications();       // he is here

}  // namespace NotificationManager
