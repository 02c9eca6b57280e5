// The player has too few tokens for a photo, and can pay the rest in gems or play for more.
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
