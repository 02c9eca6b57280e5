// Whether the player agrees to the privacy policy. The first loading of the game waits for it.
#pragma once

#include "engine/core/Manager.h"

class PrivacyModel : public Manager<PrivacyModel> {
public:
    bool ShouldShowPrivacy() const;                         // neither this save nor this installation has his consent
    // Asks him, when that is so; false when he is not asked. PrivacyAcceptedEvent tells of his consent.
    bool TryToShowPrivacy();
    void SetPrivacyAgreed(bool agreed);
};

struct PrivacyAcceptedEvent {};
struct PrivacyRefusedEvent {};
