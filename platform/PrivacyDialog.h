#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

struct PrivacyNotice {
    std::string title, message;
    std::string linkTitle, linkUrl;          // the page with all of it
    std::string agreeTitle, cancelTitle;
};

// Asks the player to agree to the privacy policy, in a dialog of the system. On the desktop it is a message box; without a
// window nobody can agree.
class PrivacyDialog : public PlatformService<PrivacyDialog> {
public:
    virtual void Show(const PrivacyNotice& notice, std::function<void(bool agreed)> answer) = 0;   // answered later

    static std::unique_ptr<PrivacyDialog> Desktop();
};
