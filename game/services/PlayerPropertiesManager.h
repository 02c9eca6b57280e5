// What the server knows of the player: above all how he is likely to buy.
#pragma once

#include "engine/core/Manager.h"

enum class PlayerPurchaseType { UNKNOWN, PAID, HIGH_POSSIBILITY_TO_PAY, LOW_POSSIBILITY_TO_PAY, NO_POSSIBILITY_TO_PAY };

class PlayerPropertiesManager : public Manager<PlayerPropertiesManager> {
public:
    void Init();                     // takes the ones last known, and asks for new ones

    PlayerPurchaseType m_PlayerType{};
};
