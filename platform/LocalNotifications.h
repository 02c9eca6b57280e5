#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>
#include <vector>

struct LocalNotification {
    int id = 0;                      // a later one with the same id takes its place
    std::string title, message;
    int seconds = 0;                 // from now
    bool sound = true;
};

// What calls the player back while the game is closed. On a desktop the session's own timers do it, once he has said that they
// may: they end with the session, and leave no file and no program behind. Where there are none, he is not asked.
class LocalNotifications : public PlatformService<LocalNotifications> {
public:
    virtual bool Enabled() = 0;      // whether the player lets the game show any
    // Him, once, with these words: when he would be glad of one.
    virtual void Ask(const std::string&) {}
    virtual bool Answered() { return false; }        // he has been asked, and may think better of it
    virtual void SetEnabled(bool) {}
    virtual void Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(const std::vector<int>& ids) = 0;

    static std::unique_ptr<LocalNotifications> Desktop();

    // The same with a program of its own to start others with; none: this machine can't.
    using Launch = std::function<void(const std::vector<std::string>& command)>;
    static std::unique_ptr<LocalNotifications> WithTimers(Launch launch);
};
