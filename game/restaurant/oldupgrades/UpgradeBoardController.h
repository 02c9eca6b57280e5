// The board of a restaurant on a map whose kitchens have the older upgrade shop: the keys that still lock it, or how far its kitchen is.
#pragma once

#include "views/UpgradeBoardView.h"

enum class RestaurantState;

class UpgradeBoardController : public Component {
public:
    static UpgradeBoardController* Make(Node& parent, int mapId, RestaurantState state, int needKey, int hasKey);
    void Refresh(RestaurantState state);

private:
    UpgradeBoardView view;
    int MapId = 0;
};
