// Handles the events of the services below the game: tells the player, goes back to the title, or reports them to analytics.
#pragma once

#include "engine/core/Component.h"

#include <set>

struct CheckUpdateEvent;
struct DownloadFileEvent;
struct ProfileConflictEvent;
struct ProfileReplacedEvent;

class SDKEventsHandler : public Component {
private:
    // A notice to confirm, and what happens then.
    struct Confirmation {
        const char* key;
        std::function<void()> done;
    };

    void Created() override;
    void Step() override;
    void OnPause(bool paused) override;

    void NotifyOnce(const std::string& text);
    void WarnOfFullDisk();
    void RequireConfirmation(Confirmation notice);
    void ShowConfirmation();

    void OnProfileConflict(const ProfileConflictEvent& event);
    void OnProfileReplaced(const ProfileReplacedEvent& event);
    static void OnCheckUpdate(const CheckUpdateEvent& event);
    void OnDownloadFile(const DownloadFileEvent& event);

    std::vector<Confirmation> unconfirmed;    // not confirmed yet; all of them lead to the title, so one confirmation is enough
    std::set<std::string> shown;              // notices that are open
    bool wasFull = false;                     // no room for the save, in the last frame
    bool toldOfSave = false;                  // the player knows that it isn't written
};
