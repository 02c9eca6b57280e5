/*
 * Stands in for phone apps on a desktop: questions about apps are answered with no, a Facebook
 * page opens by its web address, and sharing becomes a sheet that offers to copy the link.
 */
#include "platform/OtherApps.h"

#include "engine/core/Device.h"
#include "platform/Away.h"

namespace {

struct DesktopApps : OtherApps {
    bool IsInstalled(const std::string&) override { return false; }
    bool IsFacebookInstalled() override { return false; }
    void OpenFacebookPage(const std::string& url, const std::string&) override { Device::Instance().OpenPage(url); }
    void OpenTwitterPage(const std::string&, const std::string&) override {}   // these name a page in an app, and the desktop has none
    void OpenInstagramPage(const std::string&, const std::string&) override {}
    bool ShareByMessenger(const MessengerCard&) override { return false; }
    void Share(const std::string& title, const std::string& text, const std::string& link, const std::string& picture) override {
        AwaySheet sheet{.Title = title, .Choices = {"UI_Away_CopyLink"}, .Done = "UI_Away_Copied", .Text = text, .Picture = picture};
        // Only the link reaches the clipboard, not the text or the picture, and only with the
        // first choice; any other result does nothing. The link is captured by value, so the
        // callback doesn't depend on Share's arguments.
        Away::Instance().Leave(std::move(sheet), [link](const AwayResult& result) {
            if (result.choice == 0) Device::Instance().SetClipboard(link);
        });
    }
};

}  // namespace

std::unique_ptr<OtherApps> OtherApps::Desktop() { return std::make_unique<DesktopApps>(); }
