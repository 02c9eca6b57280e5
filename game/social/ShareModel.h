// Shows others what the player has reached.
#pragma once

#include "engine/core/Manager.h"

class ShareModel : public Manager<ShareModel> {
public:
    void ShareRestaurant(int mapId);
    void MessagerInvite();                                   // a friend, by the phone's messenger
};
