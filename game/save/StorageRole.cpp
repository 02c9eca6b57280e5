#include "game/save/StorageRole.h"

COLUMNS(StorageDollPart, PartType, Parts)
COLUMNS(StorageRole, PlayerId, Gender, Skin, DefaultSuit, Parts, Colors, OwnedParts, OwnedSuit, UseShopSuit, CreatedTime,
        RoleName)
COLUMNS(StoragePlot, Id)
COLUMNS(StorageGalleryCard, CardId, HasShownNewFlag)
COLUMNS(StorageGalleryReward, RewardId, Target)
COLUMNS(StorageGallery, CardsDict, StoredAs(LotteryCount, "LottryCount"), RewardsDict, CardBagNewPlayer,
        PuzzleCompletedAnimations, ActivityCardsDict)
