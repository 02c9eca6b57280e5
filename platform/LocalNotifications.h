#pragma once

#include "platform/PlatformService.h"

#include <string>

struct LocalNotification {
    int id = 0;                      // a later one with the same id takes its place
    std::string title, message;
    int seconds = 0;                 // from now
    bool sound = true;
};

// What calls the player back while the game is closed. A desktop keeps nothing for programs that do not run, so it shows none.
class LocalNotifications : public PlatformService<LocalNotifications> {
public:
    virtual bool Enabled() = 0;      // whether the player lets the game show any
    virtual void Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(int id) = 0;

    static std::unique_ptr<LocalNotifications> Desktop();
};
