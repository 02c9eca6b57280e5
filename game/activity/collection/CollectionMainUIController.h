// A season's main window: its photos hang on a line, below them is what they bring.
#pragma once

#include "game/activity/collection/CollectionWindow.h"
#include "views/CollectionMainUIView.h"

class RewardCellView;

// What a kind of season adds to the window: a component of it, made when the window opens for the first time.
class CollectionExtras : public Component {
public:
    virtual bool Bind() = 0;                         // called once; false if the window lacks its nodes
    virtual void Refresh() = 0;                      // the window shows tokens, photos and gifts anew
    virtual void ShowLesson() {}                     // explains what isn't a photo: at each visit, when no gift and no photo comes first
    virtual bool ShowPresentOf(const ActivityCardConfig& /*card*/, RewardCellView& /*cell*/) { return false; }   // beside a photo
    virtual bool Leave() { return false; }           // instead of closing the window; false if it has no way of its own
    virtual bool HasMore(const ActivityCardConfig& /*card*/) const { return false; }   // the player has it, but not all that it brings
};

class CollectionMainUIController : public CollectionWindow<CollectionMainUIView> {
public:
    // `source`: from where, for analytics. Returns null if the season is over.
    static CollectionMainUIController* Open(CollectionEvent& event, const std::string& source);
    // Closes all windows of the season. From the lobby it also leads to the next level.
    static void Play(CollectionEvent& event, const std::string& source);
    static const char* PlayLabel(const CollectionEvent& event);   // text key of the button that does so
    void Close() override;
    void OnReloadWindow() override;                  // also called when a window in front of it has closed
    void OpenHelp();
    std::vector<const ActivityCardConfig*> SortedPhotos() const;   // the season's photos; those that can still be had come first

private:
    void PrivateAwake() override;
    void Created() override;
    bool StaysOpen() const override { return event->IsShown() || event->HasGifts(); }
    Node* BackKeyButton() const override;
    bool SellsPhotos() const;                        // false: its CollectionExtras show what the season sells
    bool InFront() const;
    void OnCloseWindow(bool destroy) override;
    void Show();
    void AddExtras();
    void Refresh();
    void ShowPurchase();                             // the photo stays where it is until the next Refresh
    void FillCard(CollectionCardView& cell, const ActivityCardConfig& card);
    void FillGifts();
    const ActivityStage* StageAt(size_t place);      // whose gift is at this place; null if there is none
    void ShowGift(size_t place);                     // what it holds
    Routine CheckGifts(bool opens = false);
    Routine Guide();
    void GuideToPhoto();

    Ref<CollectionExtras> extras;                    // null if its season has none
    std::vector<int> line;                           // the photos as they hang
    bool animatesProgress = false;                   // false until the first refresh: later ones let the progress bar slide
    Ref<Task> checkingGifts;                         // the running CheckGifts
};
