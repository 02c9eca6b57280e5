#include "game/core/DeviceHelper.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Engine.h"
#include "engine/draw/Screen.h"
#include "game/core/Format.h"
#include "game/core/Ratio.h"
#include "game/core/VelkarNativeBridge.h"

std::string DeviceHelper::GetDeviceId() { return Device::Instance().Id(); }

DeviceHelper::NetworkStatus DeviceHelper::GetNetworkStatus() {
    switch (Device::Instance().network) {
    case NetworkKind::None: return NetworkStatus::NoNetwork;
    case NetworkKind::Mobile: return NetworkStatus::Cellular;
    case NetworkKind::Local: return NetworkStatus::Wifi;
    }
    return NetworkStatus::Unknown;
}

std::string DeviceHelper::GetAppVersion() { return Device::Instance().version; }

std::string DeviceHelper::GetUserAgent() {
    return Engine::Current().Options().title + "/" + GetPlatformString() + "/" + GetAppVersion();
}

uint64_t DeviceHelper::CurrentTimeMillis() { return static_cast<uint64_t>(Clock::Instance().UtcNow()); }

int64_t DeviceHelper::GetTotalMemory() { return Device::Instance().memory; }

std::string DeviceHelper::GetDeviceModel() { return Device::Instance().model; }

std::string DeviceHelper::GetDeviceType() { return VelkarNativeBridge::AndroidDeviceType(); }

std::string DeviceHelper::GetOSVersion() { return Device::Instance().system; }

std::string DeviceHelper::GetCPU() { return Device::Instance().processor; }

std::string DeviceHelper::GetResolution() {
    Vec2 size = Screen::Instance().Size();
    return Format("{0} x {1}", size.x, size.y);
}

std::string DeviceHelper::GetLanguage() { return Device::Instance().language; }

std::string DeviceHelper::GetTimezone() { return Device::Instance().timeZone; }

float DeviceHelper::GetScreenWHRate() {
    Vec2 size = Screen::Instance().Size();
    return Ratio(size.x, size.y);
}
