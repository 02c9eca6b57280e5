// The player's character, the stories seen and the card albums.
#pragma once

#include "game/save/Saved.h"

struct StorageDollPart : StorageBase {
    Saved<int> PartType;
    SavedList<int> Parts;                            // ids
    ColumnList Columns() const override;
};

struct StorageRole : StorageBase {
    Saved<std::string, Save::Upload> PlayerId;
    Saved<int, Save::Upload> Gender;                 // 1 male, 2 female, 0 before there is a character
    Saved<std::string> Skin, DefaultSuit;
    SavedMap<int, int> Parts;                        // by part type: the part worn
    SavedMap<int, int> Colors;                       // by type of colour: 1 skin, 2 hair
    SavedMap<int, StorageDollPart, Save::Upload> OwnedParts;   // by part type
    SavedList<int, Save::Upload> OwnedSuit;          // ids
    Saved<int> UseShopSuit;                          // the shop's suit being worn
    Saved<int64_t, Save::Upload> CreatedTime;        // milliseconds
    Saved<std::string, Save::Upload> RoleName;
    ColumnList Columns() const override;
};

struct StoragePlot : StorageBase {
    SavedList<int> Id;                               // of the stories that were finished
    ColumnList Columns() const override;
};

struct StorageGalleryCard : StorageBase {
    Saved<int, Save::Now> CardId;
    Saved<bool> HasShownNewFlag;
    ColumnList Columns() const override;
};

struct StorageGalleryReward : StorageBase {   // not used
    Saved<int, Save::Now> RewardId, Target;
    ColumnList Columns() const override;
};

struct StorageGallery : StorageBase {
    SavedMap<int, StorageGalleryCard, Save::Now> ActivityCardsDict;   // the cards of the albums, by id

    // Not used.
    SavedMap<int, StorageGalleryCard, Save::Now> CardsDict;
    Saved<int, Save::Now> LotteryCount;
    SavedMap<int, StorageGalleryReward, Save::Now> RewardsDict;
    SavedList<int, Save::Now> CardBagNewPlayer;
    SavedList<int> PuzzleCompletedAnimations;
    ColumnList Columns() const override;
};
