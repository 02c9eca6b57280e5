// What the game asks of the device that it runs on.
#pragma once

#include "engine/core/PerRun.h"

#include <functional>
#include <string>

enum class NetworkKind { None, Mobile, Local };
enum class Orientation { Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

class Device : public Service<Device> {
public:
    Device();

    // -- Facts, read once at the start. Tests may set them.
    std::string language;                       // "en", "pt-BR"
    std::string timeZone;                       // the name of the zone's standard time, "CET"
    std::string system, model;
    std::string version;                        // the game's
    int versionCode = 1;                        // the version as a number that rises with each release
    int memory = 0;                             // megabytes, only set by --weak and tests; 0 = unknown, which never counts as weak
    int frequency = 0;                          // megahertz; 0 = unknown
    bool IsWeak() const { return (frequency != 0 && frequency < 1250) || (memory != 0 && memory < 1200); }
    int totalMemory;                            // megabytes that the machine really has; only for reports
    Orientation orientation = Orientation::LandscapeLeft;
    // Not read from the system, which also counts a network without a server. Code that knows a server's address sets Local.
    NetworkKind network = NetworkKind::None;

    std::string Clipboard() const;
    void SetClipboard(const std::string& text);

    // Opens a page in the player's browser. Returns false if that fails, or if the address isn't http or https, contains a space or has
    // more than 2048 characters.
    bool OpenPage(const std::string& url);
    // Replaces the browser, for tests. Without a window, no page is opened until this is set.
    void SetBrowser(std::function<bool(const std::string& url)> value) { browser = std::move(value); }

    void KeepAwake(bool awake);

private:
    std::string clipboard;
    std::function<bool(const std::string&)> browser;
};
