// Whether the player agrees to the privacy policy. The first loading of the game waits for it.
#pragma once

#include "engine/core/Manager.h"

class PrivacyModel : public Manager<PrivacyModel> {
public:
    bool ShouldShowPrivacy() const;                         // neither this save nor this installation has the player's consent
    // Asks, when that is so; false when there is nothing to ask. PrivacyAcceptedEvent tells of the consent.
    bool TryToShowPrivacy();
    void SetPrivacyAgreed(bool agreed);
};

struct PrivacyAcceptedEvent {};
struct PrivacyRefusedEvent {};
