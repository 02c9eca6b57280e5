// Changes its node's picture to the coin of the world where the player is: <image sprite="UICommon:icon_coin"><WorldsCoin/></image>
#pragma once

#include "engine/core/Component.h"

class WorldsCoin : public Component {
protected:
    void OnEnabled() override;
};
