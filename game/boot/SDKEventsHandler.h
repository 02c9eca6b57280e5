// What the game does when the services below it report something: tells the player, leads him back to the title, counts it.
#pragma once

#include "engine/core/Component.h"

struct CheckUpdateEvent;
struct DownloadFileEvent;
struct ProfileConflictEvent;
struct ProfileReplacedEvent;

class SDKEventsHandler : public Component {
private:
    void Created() override;

    void Notice(const std::string& text);
    void LockedNotice(const char* key, std::function<void()> done);   // there is no way past it

    void OnProfileConflict(const ProfileConflictEvent& event);
    void OnProfileReplaced(const ProfileReplacedEvent& event);
    static void OnCheckUpdate(const CheckUpdateEvent& event);
    void OnDownloadFile(const DownloadFileEvent& event);
};
