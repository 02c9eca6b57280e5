#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>
#include <vector>

struct LocalNotification {
    int id = 0;                      // a later notification with the same id replaces this one
    std::string title, message;
    int seconds = 0;                 // from now
    bool sound = true;
};

// Notifications that call the player back while the game is closed. On the desktop, timers of the login session show them, if the player
// has agreed; the timers end with the session and leave nothing behind. Without such timers, or without a window, the player isn't asked.
class LocalNotifications : public PlatformService<LocalNotifications> {
public:
    virtual bool Enabled() = 0;      // whether the player allows notifications
    // Asks the player for permission, with this text, unless they have answered before. Call it when they would find one useful.
    virtual void Ask(const std::string&) {}
    virtual bool HasAnswered() { return false; }     // the player has been asked, and can change the answer in the settings
    virtual void SetEnabled(bool) {}
    virtual void Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(const std::vector<int>& ids) = 0;

    static std::unique_ptr<LocalNotifications> Desktop();

    // The same, but starts programs with `launch`; if that is empty, there are no notifications.
    using Launch = std::function<void(const std::vector<std::string>& command)>;
    static std::unique_ptr<LocalNotifications> WithTimers(Launch launch);
};
