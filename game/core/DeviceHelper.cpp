#include "game/core/DeviceHelper.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Engine.h"
#include "engine/draw/Screen.h"
#include "game/core/Format.h"
#include "game/core/Ratio.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

// The parts of the version that the system's description names; on Android that of its interface, not of what users buy.
static int SystemVersion(size_t part) {
    std::string_view text = Device::Instance().system;
    if (size_t level = text.find("API-"); level != text.npos) text.remove_prefix(level);
    text.remove_prefix(std::min(text.find_first_of("0123456789"), text.size()));
    text = text.substr(0, text.find_first_not_of("0123456789."));
    std::vector<std::string_view> parts = Split(text, '.');
    return part < parts.size() ? CommonUtils::StringToInt(parts[part]) : 0;
}

std::string DeviceHelper::GetDeviceId() {
    auto& save = StorageManager::Instance();
    if (!save.Inited()) return Device::Instance().Id();
    auto& known = save.GetStorage<StorageCommon>().DeviceId;
    if (known->empty()) known = Device::Instance().Id();
    return known;
}

DeviceHelper::NetworkStatus DeviceHelper::GetNetworkStatus() {
    switch (Device::Instance().network) {
    case NetworkKind::None: return NetworkStatus::NoNetwork;
    case NetworkKind::Mobile: return NetworkStatus::Cellular;
    case NetworkKind::Local: return NetworkStatus::Wifi;
    }
    return NetworkStatus::Unknown;
}

std::string DeviceHelper::GetUserAgent() {
    return Engine::Current().Options().title + "/" + GetPlatformString() + "/" + Device::Instance().version;
}

uint64_t DeviceHelper::CurrentTimeMillis() { return static_cast<uint64_t>(Clock::Instance().UtcNow()); }

int DeviceHelper::s_mainOSVersion() { return SystemVersion(0); }

int DeviceHelper::s_secondaryOSVersion() { return SystemVersion(1); }

std::string DeviceHelper::GetResolution() {
    Vec2 size = Screen::Instance().Size();
    return Format("{0} x {1}", size.x, size.y);
}

std::string DeviceHelper::GetTimezone() {
    const std::string& zone = Device::Instance().timeZone;
    return zone.empty() ? "UNKNOWN" : zone;
}

float DeviceHelper::GetScreenWHRate() {
    Vec2 size = Screen::Instance().Size();
    return Ratio(size.x, size.y);
}

bool CommonUtils::IsEmulator() { return Device::Instance().model.find("Netease") != std::string::npos; }
