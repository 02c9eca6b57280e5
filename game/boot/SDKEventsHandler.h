// What the game does when the services below it report something: tells the player, leads him back to the title, counts it.
#pragma once

#include "engine/core/Component.h"

#include <set>

struct CheckUpdateEvent;
struct DownloadFileEvent;
struct ProfileConflictEvent;
struct ProfileReplacedEvent;

class SDKEventsHandler : public Component {
private:
    // What the player must read, and what then happens.
    struct Locked {
        const char* key;
        std::function<void()> done;
    };

    void Created() override;
    void Step() override;
    void OnPause(bool paused) override;

    void Notice(const std::string& text);
    void TellFullDisk();
    void LockedNotice(Locked notice);
    void ShowLocked();

    void OnProfileConflict(const ProfileConflictEvent& event);
    void OnProfileReplaced(const ProfileReplacedEvent& event);
    static void OnCheckUpdate(const CheckUpdateEvent& event);
    void OnDownloadFile(const DownloadFileEvent& event);

    std::vector<Locked> locked;               // not answered yet; all of them lead to the title, so one answer is enough
    std::set<std::string> shown;              // notices that are open
    bool wasFull = false;                     // no room for the save
};
