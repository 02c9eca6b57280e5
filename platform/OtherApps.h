#pragma once

#include "platform/PlatformService.h"

#include <string>

struct MessengerCard {
    std::string linkUrl, imageUrl, pageId, title, subtitle, buttonText;
};

// Other apps on the player's phone. The desktop has none of them, and opens web addresses in the browser.
class OtherApps : public PlatformService<OtherApps> {
public:
    virtual bool IsInstalled(const std::string& package) = 0;
    virtual bool IsFacebookInstalled() = 0;
    virtual void OpenFacebookPage(const std::string& url, const std::string& pageId) = 0;
    virtual void OpenTwitterPage(const std::string& name, const std::string& pageId) = 0;
    virtual void OpenInstagramPage(const std::string& name, const std::string& pageId) = 0;
    virtual bool ShareByMessenger(const MessengerCard& card) = 0;   // returns whether the messenger accepted it
    // Lets the player share a text, a link and a picture (path of a file, or empty). There is no result.
    virtual void Share(const std::string& title, const std::string& text, const std::string& link, const std::string& picture) = 0;

    static std::unique_ptr<OtherApps> Desktop();
};
