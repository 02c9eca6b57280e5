// What the game asks of the phone it runs on, as this machine answers it.
#pragma once

#include "engine/core/PerRun.h"

#include <functional>
#include <string>

enum class NetworkKind { None, Mobile, Local };
enum class Orientation { Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

class Device : public Service<Device> {
public:
    Device();

    // -- Facts, read once. Tests set them.
    std::string language;                       // "en", "pt-BR"
    std::string timeZone;                       // the name of its standard time, "CET"
    std::string system, model;
    std::string version;                        // of the game
    int versionCode = 1;                        // the same as a number that rises with each release
    int memory = 0;                             // megabytes; 0 = unknown, so nobody takes this for a weak phone
    int frequency = 0;                          // megahertz, the same
    bool IsWeak() const { return (frequency != 0 && frequency < 1250) || (memory != 0 && memory < 1200); }
    int totalMemory;                            // megabytes, as the machine has them: for reports alone
    Orientation orientation = Orientation::LandscapeLeft;
    // Never asked of the system, which counts a cable without a server behind it. Whoever knows a server's address sets Local.
    NetworkKind network = NetworkKind::None;

    // 128 random bits that belong to this installation. A guest signs in with them, so they are never logged.
    const std::string& Id();

    std::string Clipboard() const;
    void SetClipboard(const std::string& text);

    // In the player's browser; false for anything but http and https.
    bool OpenPage(const std::string& url);
    // Opens pages instead, for tests. Without a window nothing is opened until one is set.
    void SetBrowser(std::function<bool(const std::string& url)> value) { browser = std::move(value); }

    void KeepAwake(bool awake);

private:
    std::string id, clipboard;
    std::function<bool(const std::string&)> browser;
};
