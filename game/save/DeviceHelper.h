// The device as analytics, the server and the save describe it. Plain facts about it are in engine/core/Device.h.
#pragma once

#include <cstdint>
#include <string>

class DeviceHelper {
public:
    enum class NetworkStatus { Unknown, NoNetwork, Cellular, Wifi };

    // 128 random bits that identify this installation. Players without an account sign in with them, so they are never logged.
    static const std::string& GetInstallationId();
    static std::string GetDeviceId();        // kept in the save, so it stays the same on the player's next device
    static NetworkStatus GetNetworkStatus();
    static int GetPlatform() { return 3; }   // the server's number for the platform named below
    static std::string GetPlatformString() { return "Google"; }
    static std::string GetUserAgent();       // "Orlenta/Google/1.0.0"
    static uint64_t CurrentTimeMillis();     // UTC

    static std::string GetResolution();      // "1334 x 750"
    static std::string GetLanguage();        // "English"; the code, such as "eo", for a rare one
    static std::string GetTimezone();        // "CET"; "UNKNOWN" if the device doesn't say
    static std::string GetLocalIp() { return "0.0.0.0"; }   // the real address is never reported
};

namespace CommonUtils {

bool IsEmulator();   // a phone emulator that can't play films

}  // namespace CommonUtils
