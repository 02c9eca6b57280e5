// Whether the player agrees to the privacy policy. The first loading of the game waits for it.
#pragma once

#include "engine/core/Manager.h"

class PrivacyModel : public Manager<PrivacyModel> {
public:
    bool ShouldShowPrivacy() const;                         // neither this save nor this installation has the player's consent
    void SetPrivacyAgreed(bool agreed);
};
