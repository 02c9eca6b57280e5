// A darkened album with one of its photos lifted out of it, to be bought.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/CollectionCardUIView.h"

class CollectionCardUIController : public CollectionWindow<CollectionCardUIView> {
public:
    // `develops`: the player has just got the photo and sees it get its colours.
    static CollectionCardUIController* Open(CollectionEvent& event, int cardId, bool develops = false);

private:
    void PrivateAwake() override;
    void Created() override;
    bool StaysOpen() const override;
    void Show(int cardId, bool develops);
    Vec2 FillAlbum(const GalleryActivityModel& album);   // returns the photo's place in it
    void ShowState(bool owned);
    void Buy();
    void Develop();
    Routine Explain();

    int card = 0;
    Vec2 place;                                      // of the photo in the album
};
