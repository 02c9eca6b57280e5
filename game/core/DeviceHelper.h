// What analytics, the server and the save are told of the device, where that is not the plain fact: those are in engine/core/Device.h.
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
    static std::string GetUserAgent();       // "Orlenta/Google/1.0.0"
    static uint64_t CurrentTimeMillis();     // UTC

    static std::string GetResolution();      // "1334 x 750"
    static std::string GetTimezone();        // "CET"; "UNKNOWN" when it is not told
    static std::string GetLocalIp() { return "0.0.0.0"; }   // nobody needs to know

    static float GetScreenWHRate();          // width by height
    static bool IsWideScreenDevice() { return GetScreenWHRate() <= 1.5f; }
};

namespace CommonUtils {

bool IsEmulator();   // one that plays no films

}  // namespace CommonUtils
