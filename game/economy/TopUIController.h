// The currency bar.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

struct BIIAPExtra;

class TopUIController : public Component {
public:
    static TopUIController* InsUi();                        // the one into which rewards fly; null when there is none
    // Null when it cannot be made.
    static TopUIController* Create(Node& parent, const BIIAPExtra& extra, bool isFlyRoot = false);

    void SetEnergyUIActive(bool active);
    void SetCoinUIActive(bool active);
    void SetBanknoteUIActive(bool active);
    Vec2 CoinPosition() const;                              // in the world
};
