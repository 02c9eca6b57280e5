// The albums of the seasons' photos, and which of them the player owns. They outlast the seasons: what was bought once stays, and
// travels with the save.
#pragma once

#include "engine/core/Manager.h"

#include <memory>
#include <vector>

struct GalleryActivityCardConfig;
struct GalleryActivityConfig;

// One album.
class GalleryActivityModel {
public:
    explicit GalleryActivityModel(const GalleryActivityConfig& config);
    void Preview() const;                                    // shows what friends will see, with a button to share it
    // With friends: a picture of all photos that the player has, or of one. `whereSold`: from the window that sells them.
    void Share(int cardId = 0, bool whereSold = false) const;

    const GalleryActivityConfig* Config;                     // its row
    std::vector<const GalleryActivityCardConfig*> Cards;     // its photos, in the table's order
};

class GalleryActivityModelManager : public Manager<GalleryActivityModelManager> {
public:
    void Init();                                             // call it when the tables have been read

    // Albums stay valid for the whole run, also when the tables are read again.
    const std::vector<const GalleryActivityModel*>& Models() const { return models; }
    const GalleryActivityModel* FindAlbum(int cardId) const;   // the one that this photo belongs to; null if there is none

    void SaveCard(int cardId);                               // gives it to the player; nothing happens if they have it
    bool IsMyCard(int cardId) const;
    int MyCardsCount(const GalleryActivityModel* album) const;   // 0 if `album` is null

    // -- New: not yet seen in its album
    bool IsNewCard(int cardId) const;
    void SaveHasShownNewFlag(int cardId);
    bool HasAnyNewCard() const;
    int NewCardsCount(const GalleryActivityModel* album) const;

private:
    std::vector<const GalleryActivityModel*> models;
    std::vector<std::unique_ptr<GalleryActivityModel>> made;
};

// ---- Events

struct GalleryGetNewCardEvent {                              // the player has got a photo
    int CardId = 0;
};
