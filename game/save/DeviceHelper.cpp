#include "game/save/DeviceHelper.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/EngineOptions.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/draw/Screen.h"
#include "game/core/Format.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

#include <sys/random.h>

const std::string& DeviceHelper::GetInstallationId() {
    static PerRun<std::string> kept;
    std::string& id = *kept;
    if (!id.empty()) return id;
    std::string path = Files::DataFolder() + "/device";
    id = Files::Read(path).value_or("");
    if (id.size() == 32 && id.find_first_not_of("0123456789abcdef") == id.npos) return id;
    if (Files::Exists(path)) Files::PutAside(path);
    char bits[16];
    if (getentropy(bits, sizeof bits) != 0) throw std::runtime_error("cannot get random bits from the system");
    id = ToHex({bits, sizeof bits});
    Files::Replace(path, id, {.secret = true, .sync = true});
    return id;
}

std::string DeviceHelper::GetDeviceId() {
    auto& save = StorageManager::Instance();
    if (!save.Inited()) return GetInstallationId();
    auto& known = save.GetStorage<StorageCommon>().DeviceId;
    if (known->empty()) known = GetInstallationId();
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
    return EngineOptions::Current().title + "/" + GetPlatformString() + "/" + Device::Instance().version;
}

uint64_t DeviceHelper::CurrentTimeMillis() { return static_cast<uint64_t>(Clock::Instance().UtcNow()); }

std::string DeviceHelper::GetResolution() {
    Vec2 size = Screen::Instance().Size();
    return Format("{0} x {1}", size.x, size.y);
}

std::string DeviceHelper::GetTimezone() {
    const std::string& zone = Device::Instance().timeZone;
    return zone.empty() ? "UNKNOWN" : zone;
}

bool CommonUtils::IsEmulator() { return Device::Instance().model.find("Netease") != std::string::npos; }
