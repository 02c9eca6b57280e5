// A season's main window: its photos hang on a line, below them is what they bring.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/CollectionMainUIView.h"

class TipRewardController;

class CollectionMainUIController : public CollectionWindow<CollectionMainUIView> {
public:
    // `source`: from where, for analytics. Returns null if the season is over.
    static CollectionMainUIController* Open(CollectionEvent& event, const std::string& source);
    // Closes all windows of the season. From the lobby it also leads to the next level.
    static void Play(CollectionEvent& event, const std::string& source);
    static const char* PlayLabel(const CollectionEvent& event);   // text key of the button that does so
    void OnReloadWindow() override;                  // also called when a window in front of it has closed
    void OpenHelp();
    std::vector<const ActivityCardConfig*> SortedPhotos() const;   // the season's photos; those that can still be had come first

private:
    void PrivateAwake() override;
    void Created() override;
    bool StaysOpen() const override { return event->IsShown() || event->HasGifts(); }
    Node* BackKeyButton() const override;
    bool SellsPhotos() const;                        // false: what the season sells is shown by its ShowExtras
    bool InFront() const;
    void OnCloseWindow(bool destroy) override;
    void Show();
    void Refresh();
    void FillCard(CollectionCardView& cell, const ActivityCardConfig& card);
    void FillGifts();
    const ActivityStage* StageAt(size_t place);      // whose gift is at this place; null if there is none
    void ShowGift(size_t place);                     // what it holds; a second tap hides it
    Routine CheckGifts(bool opens = false);
    Routine Guide();

    bool animatesProgress = false;                   // false until the first refresh: later ones let the progress bar slide
    Ref<Task> checkingGifts;                         // the running CheckGifts
    Ref<TipRewardController> tip;                    // shown at the gift with the index tipPlace
    size_t tipPlace = 0;
    bool closesTip = false;                          // the current tap has hidden the tip
};
