#include "platform/OtherApps.h"

#include "engine/core/Device.h"

namespace {

struct DesktopApps : OtherApps {
    bool IsInstalled(const std::string&) override { return false; }
    bool IsFacebookInstalled() override { return false; }
    void OpenFacebookPage(const std::string& url, const std::string&) override { Device::Instance().OpenPage(url); }
    bool ShareByMessenger(const MessengerCard&) override { return false; }
};

}  // namespace

std::unique_ptr<OtherApps> OtherApps::Desktop() { return std::make_unique<DesktopApps>(); }
