// Whether the player agrees to the privacy policy.
#pragma once

#include "engine/core/Manager.h"

class PrivacyModel : public Manager<PrivacyModel> {
public:
    bool ShouldShowPrivacy() const;
    void TryToShowPrivacy();                                // asks him, when he was not asked yet
    void SetPrivacyAgreed(bool agreed);
};

struct PrivacyAcceptedEvent {};
struct PrivacyRefusedEvent {};
