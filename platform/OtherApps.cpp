#include "platform/OtherApps.h"

#include "engine/core/Device.h"

namespace {

struct DesktopApps : OtherApps {
    bool IsInstalled(const std::string&) override { return false; }
    bool IsFacebookInstalled() override { return false; }
    void OpenFacebookPage(const std::string& url, const std::string&) override { Device::Instance().OpenPage(url); }
    void OpenTwitterPage(const std::string& name, const std::string&) override {
        Device::Instance().OpenPage("https://twitter.com/" + name);
    }
    void OpenInstagramPage(const std::string& name, const std::string&) override {
        Device::Instance().OpenPage("https://www.instagram.com/" + name);
    }
    bool ShareByMessenger(const MessengerCard&) override { return false; }
};

}  // namespace

std::unique_ptr<OtherApps> OtherApps::Desktop() { return std::make_unique<DesktopApps>(); }
