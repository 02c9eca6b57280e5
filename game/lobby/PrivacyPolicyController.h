// Asks for consent to the privacy policy.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/PrivacyPolicyView.h"

class PrivacyPolicyController : public WindowOf<PrivacyPolicyView> {
public:
    static bool TryToShowPrivacy();   // false if the window can't be shown

private:
    void PrivateAwake() override;
    void Started() override;
};
