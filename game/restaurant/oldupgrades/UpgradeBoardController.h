// A restaurant's board on a world map with the older upgrade shops: the keys needed to unlock it, or the state of its upgrades.
#pragma once

#include "views/UpgradeBoardView.h"

enum class RestaurantState;

class UpgradeBoardController : public Component {
public:
    static UpgradeBoardController* Make(Node& parent, int mapId, RestaurantState state, int needKey, int hasKey);
    void Refresh(RestaurantState state);

private:
    UpgradeBoardView view;
    int mapId = 0;
};
