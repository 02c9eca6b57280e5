// A photo costs more tokens than the player has: gems for the rest, or more levels.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/CollectionLackView.h"

class CollectionLackController : public CollectionWindow<CollectionLackView> {
public:
    static void Open(CollectionEvent& event, int cardId);

private:
    void PrivateAwake() override;
    void Created() override;
    void Show(int cardId);
    void Buy();

    int card = 0;
};
