// Signing in with the phone's own account.
#pragma once

#include "engine/core/Manager.h"

class AppleLoginManager : public Manager<AppleLoginManager> {
public:
    bool CanShowAppleLogin() const;
};
