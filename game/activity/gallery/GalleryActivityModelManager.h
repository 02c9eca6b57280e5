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
    void Preview() const;                                    // what friends will see: from there he shares it
    void Share(int cardId = 0) const;                        // with friends, as a picture of what he has, or of one photo

    const GalleryActivityConfig* Config;                     // its row
    std::vector<const GalleryActivityCardConfig*> Cards;     // those of its kind of season and puzzle, in the table's order
};

class GalleryActivityModelManager : public Manager<GalleryActivityModelManager> {
public:
    void Init();                                             // the tables have been read

    // Windows may keep one for the whole run, also when the tables are read again.
    const std::vector<const GalleryActivityModel*>& Models() const { return models; }
    const GalleryActivityModel* FindAlbum(int cardId) const;   // that this card belongs to; null when there is none

    void SaveCard(int cardId);                               // it is the player's; nothing happens when it was already
    bool IsMyCard(int cardId) const;
    int MyCardsCount(const GalleryActivityModel* album) const;   // 0 without one

    // -- New: not yet seen in its album
    bool IsNewCard(int cardId) const;
    void SaveHasShownNewFlag(int cardId);
    bool HasAnyNewCard() const;
    int NewCardsCount(const GalleryActivityModel* album) const;

private:
    std::vector<const GalleryActivityModel*> models;
    std::vector<std::unique_ptr<GalleryActivityModel>> made;
};

// ---- What is told of them

struct GalleryGetNewCardEvent {                              // a card is the player's now
    int CardId = 0;
};
