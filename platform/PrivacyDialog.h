#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

struct PrivacyNotice {
    std::string title, message;
    std::string linkTitle, linkUrl;          // page with the whole policy
    std::string agreeTitle, cancelTitle;
};

// Asks the player to agree to the privacy policy, in a system dialog. On the desktop it is a message box; if the game has no window, the
// answer is no.
class PrivacyDialog : public PlatformService<PrivacyDialog> {
public:
    virtual void Show(const PrivacyNotice& notice, std::function<void(bool agreed)> answer) = 0;   // `answer` is called later

    static std::unique_ptr<PrivacyDialog> Desktop();
};
