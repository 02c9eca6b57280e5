// One photo with its story, to be bought or looked at.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/CollectionCardUIView.h"

class CollectionCardUIController : public CollectionWindow<CollectionCardUIView> {
public:
    // `develops`: the player has it since this moment, and sees it get its colours.
    static CollectionCardUIController* Open(CollectionEvent& event, int cardId, bool develops = false);

private:
    void PrivateAwake() override;
    void Created() override;
    bool Lasts() const override;
    void Show(int cardId, bool develops);
    void ShowState(bool owned);
    void Buy();
    void Develop();
    Routine Explain(WorldGuideData guide);

    int card = 0;
};
