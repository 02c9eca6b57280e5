// A season's street: its photos hang on a line, below them is what they bring.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/CollectionMainUIView.h"

class TipRewardController;

class CollectionMainUIController : public CollectionWindow<CollectionMainUIView> {
public:
    // `source`: from where, for analytics. Null when the season is over.
    static CollectionMainUIController* Open(CollectionEvent& event, const std::string& source);
    // The way to the next level, from any window of the season: all of them close.
    static void Play(CollectionEvent& event, const std::string& source);
    static const char* PlayWord(const CollectionEvent& event);   // on the button that does so
    void OnReloadWindow() override;                  // something has changed: also when a window over it has closed
    void OpenHelp();
    std::vector<const ActivityCardConfig*> Line() const;   // its photos: what can still be had comes first

private:
    void PrivateAwake() override;
    void Created() override;
    bool Lasts() const override { return event->IsShown() || event->HasGifts(); }
    Node* WayOut() const override;
    bool SellsPhotos() const;                        // else it shows by itself what there is
    bool InFront() const;
    void OnCloseWindow(bool destroy) override;
    void Show();
    void Refresh();
    void FillCard(CollectionCardView& cell, const ActivityCardConfig& card);
    void FillGifts();
    const ActivityStage* StageAt(size_t place);      // whose gift stands there; null when there is none
    void ShowGift(size_t place);                     // what it holds; a second tap hides it
    Routine CheckGifts(bool opens = false);
    Routine Guide();

    bool moves = false;                              // it has stood before: progress slides
    Ref<Task> looking;                               // for what the player has not seen yet
    Ref<TipRewardController> tip;                    // at the gift of this place
    size_t tipPlace = 0;
    bool closesTip = false;                          // the tap that is under way has hidden it
};
