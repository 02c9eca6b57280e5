// The facts of the device that analytics, the server and the save ask for.
#pragma once

#include <cstdint>
#include <string>

class DeviceHelper {
public:
    enum class NetworkStatus { Unknown, NoNetwork, Cellular, Wifi };

    static std::string GetDeviceId();        // what the save holds stays the player's, also on another device
    static NetworkStatus GetNetworkStatus();
    static int GetPlatform() { return 3; }   // as the server counts platforms; the one whose name follows
    static std::string GetPlatformString() { return "Google"; }
    static std::string GetAppVersion();
    static std::string GetUserAgent();       // "Orlenta/Google/1.0.0"
    static uint64_t CurrentTimeMillis();     // UTC

    static int64_t GetTotalMemory();         // megabytes
    static std::string GetDeviceModel();
    static std::string GetDeviceType();
    static std::string GetOSName();
    static std::string GetOSVersion() { return GetOSName(); }
    static int s_mainOSVersion();            // 6 of "Linux 6.1.0", 29 of "Android OS 10 / API-29"; 0 when it is not told
    static int s_secondaryOSVersion();       // 1 and 0
    static std::string GetCPU();
    static std::string GetResolution();      // "1334 x 750"
    static std::string GetLanguage();
    static std::string GetRegion() { return GetLanguage(); }
    static std::string GetCountry() { return GetLanguage(); }
    static std::string GetTimezone();        // "CET"; "UNKNOWN" when it is not told
    static std::string GetLocalIp() { return "0.0.0.0"; }   // nobody needs to know
    static std::string GetSchemeParams() { return {}; }

    static float GetScreenWHRate();          // width by height
    static bool IsWideScreenDevice() { return GetScreenWHRate() <= 1.5f; }
    static bool IsFullScreenIOS() { return false; }
    static bool IsNative() { return true; }
    static bool IsIOSOrAndroid() { return true; }   // the game behaves as on a phone everywhere

    // Calls the player back after so many seconds, also when the game is closed by then; where the phone can do that.
    static void ScheduleLocalNotification(int id, const std::string& title, const std::string& message, int seconds, bool sound);
    static void CancelNotification(int id);
};

namespace CommonUtils {

bool IsEmulator();   // one that plays no films

}  // namespace CommonUtils
