// The facts of the device that analytics, the server and the save ask for.
#pragma once

#include <cstdint>
#include <string>

class DeviceHelper {
public:
    enum class NetworkStatus { Unknown, NoNetwork, Cellular, Wifi };

    static std::string GetDeviceId();        // stays the player's, once the save holds it
    static NetworkStatus GetNetworkStatus();
    static int GetPlatform() { return 3; }   // as the server counts platforms; the one whose name follows
    static std::string GetPlatformString() { return "Google"; }
    static std::string GetAppVersion();
    static std::string GetUserAgent();       // "Orlenta/Google/1.0.0"
    static uint64_t CurrentTimeMillis();     // UTC

    static int64_t GetTotalMemory();         // megabytes
    static std::string GetDeviceModel();
    static std::string GetDeviceType();
    static std::string GetOSVersion();
    static std::string GetCPU();
    static std::string GetResolution();      // "1334 x 750"
    static std::string GetLanguage();
    static std::string GetRegion() { return GetLanguage(); }
    static std::string GetTimezone();

    static float GetScreenWHRate();          // width by height
    static bool IsWideScreenDevice() { return GetScreenWHRate() <= 1.5f; }
    static bool IsFullScreenIOS() { return false; }
    static bool IsEmulator() { return false; }
};
