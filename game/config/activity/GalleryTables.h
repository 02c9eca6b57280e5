// The albums of events; and a gallery of cards from everywhere, which nothing opens yet. Pictures are for Image::SetSprite.
#pragma once

#include "engine/data/Columns.h"
#include "game/config/activity/GalleryMapping.h"

class TableReader;

enum class GalleryPuzzleType { Thanksgiving = 1024, XmasSnow, XmasBell };
enum class GalleryPackageType { None = -1, Normal = 1, Puzzle, Fixed, Guide };
enum class GalleryDebrisType { Blue = 1, Red, Yellow, Maple = 1024 };
enum class GalleryShopType { CardBag = 1, RotaryTable };
enum class GalleryRotaryTableType { Item = 1, CardBag };

// ---- The albums of events

struct GalleryActivityConfig {                       // an album
    std::string ActivityType;                        // "OPS_EVENT_TYPE_EASTER"
    std::string Title;                               // text key
    std::string Atlas;                               // of its cards
    std::vector<std::string> DownloadRes;            // bundles that it needs
    std::string CellImageName;                       // its picture in the list of albums
    std::string GalleryPrefab;                       // its window's path
    int PicType = 0, CardType = 0, CardChipType = 0; // a GalleryType, a GalleryCardType and a GalleryDebrisType
    int PicActType = 0;                              // what its cards have too
    int UnlockTimeSeconds = 0;                       // since 1970; from then on it is open without its event
    std::string Desc;                                // not used
    ColumnList Columns() const;

    int GalleryType() const { return PicType; }
    int GalleryCardType() const { return CardType; }
    int GalleryDebrisType() const { return CardChipType; }
    int GalleryPuzzleType() const { return PicActType; }
    std::string CellSprite() const;
    std::string CardSprite(const std::string& imageName) const;
    bool IsResDownloaded() const;
};

struct GalleryActivityCardConfig {
    int CardId = 0;
    std::string ActivityType;                        // of its album
    std::string ImageName;                           // in the album's atlas
    std::string CardName;                            // text key
    int PicActType = 0;
    ColumnList Columns() const;

    int GalleryPuzzleType() const { return PicActType; }
};

struct GalleryActivityTables {
    std::vector<GalleryActivityConfig> ActivityConfigs;
    std::vector<GalleryActivityCardConfig> ActivityCardConfigs;
    OrderedMap<int, const GalleryActivityCardConfig*> ActivityCardConfigsDict;   // by CardId; here and below the first row of a key counts
    void Read(TableReader& file);
};

// ---- The gallery

struct CardConfig {
    int CardId = 0;
    std::string CardName, CardDes;
    ::GalleryType PicType{};
    int PicActType = 0;                              // of a puzzle's card
    int MapRoom = 0;                                 // of a restaurant's or an achievement's; -1 = none
    ::GalleryCardType CardType{};
    int CardStar = 0, Probability = 0;
    std::string CardPicture, CardPictureShadow;
    ::GalleryDebrisType CardChipType{};
    int CardChip = 0, CardChipReward = 0;
    int CardOrder = 0;
    int AchievementId = 0;                           // the achievement that brings it
    ColumnList Columns() const;

    int ID() const { return CardId; }
    ::GalleryType GalleryType() const { return PicType; }
    int GalleryPuzzleType() const { return PicActType; }
    int GalleryMapRoom() const { return MapRoom; }
    ::GalleryCardType GalleryCardType() const { return CardType; }
    ::GalleryDebrisType GalleryDebrisType() const { return CardChipType; }
    std::string GetNormalSprite() const;
    std::string GetShadowSprite() const;             // while the player does not have it
};

struct RewardConfig {                                // for all cards of a page
    int RewardId = 0;
    ::GalleryType PicType{};
    std::string VavorevPlace;                        // the room, as text
    int PicActType = 0;
    ::GalleryCardType CardType{};
    int Target1 = 0;
    std::vector<int> Reward1, Reward1num;
    std::string MapName, MapPic, CompletedPic;
    ColumnList Columns() const;

    int ID() const { return RewardId; }
    ::GalleryType GalleryType() const { return PicType; }
    int GalleryPuzzleType() const { return PicActType; }
    int GalleryMapRoom() const;
    ::GalleryCardType GalleryCardType() const { return CardType; }
    const std::string& RestaurantName() const { return MapName; }
    const std::string& RestaurantImage() const { return MapPic; }
    std::string GetPuzzleCompletedSprite() const;    // empty when it is for no puzzle
};

struct CardBagConfig {                               // cards to buy
    int CardBagId = 0;
    GalleryPackageType BagType{};
    std::vector<int> PicType, PicProbability, PicActType, PicActProbability;   // what may be in it, each with its weight
    std::vector<int> CardId;                         // and what surely is
    std::string BagPrice, BagDes, PictureRes, ButtonKey;
    int CardMake = 0, LevelMake = 0, GetCardNum = 0;
    ColumnList Columns() const;

    GalleryPackageType PackageType() const { return BagType; }
    int ItemPrice() const;
    const std::string& DesString() const { return BagDes; }
    const std::string& PictureName() const { return PictureRes; }
};

struct RotaryTableConfig {                           // a wheel of prizes
    int RotaryTableId = 0;
    std::string RotaryTablePrice, RotaryTableDes, PictureRes, ButtonKey;
    std::vector<GalleryRotaryTableType> RotaryTableType;   // of each slot, as the next four
    std::vector<int> RotaryTableRewardId, RotaryTableRewardNum, RotaryTableProbability;
    std::vector<std::string> RotaryTablePicture;
    ColumnList Columns() const;

    int ItemPrice() const;
    const std::string& DesString() const { return RotaryTableDes; }
    const std::string& PictureName() const { return PictureRes; }
    std::string CardBagID4BI() const;                // the first card bag on it, for analytics
};

struct BagShopConfig {
    int Id = 0;
    ::GalleryShopType IdType{};
    int IdNum = 0;                                   // the card bag or the wheel
    std::string PictureRes, BeginTime, EndTime;
    ColumnList Columns() const;

    ::GalleryShopType GalleryShopType() const { return IdType; }
};

struct PictureTypeConfig {
    ::GalleryType PicType{};
    std::vector<int> CardType;
    std::vector<std::string> ProbabilityControlType;
    ColumnList Columns() const;

    ::GalleryType GalleryType() const { return PicType; }
};

struct PuzzleConfig {
    int PicActType = 0, ActOrder = 0;
    std::string ActivityName;
    ColumnList Columns() const;
};

struct ProbabilityControlConfig {
    int Id = 0;
    std::vector<int> MapProbability;
    ColumnList Columns() const;
};

struct StarControlConfig {
    int Id = 0, StarProbability = 0;
    ColumnList Columns() const;
};

struct ControlConfig {                               // "cardBagLevel", "cardBagNum", "cardBagNewPlayer"
    std::string Id, Arguments;
    ColumnList Columns() const;
};

struct GalleryTables {
    std::vector<ControlConfig> ControlConfigs;
    OrderedMap<std::string, const ControlConfig*> ControlConfigsDict;
    std::vector<PictureTypeConfig> PictureTypeConfigs;
    OrderedMap<GalleryType, const PictureTypeConfig*> PictureTypeConfigsDict;
    std::vector<PuzzleConfig> PuzzleConfigs;
    OrderedMap<int, const PuzzleConfig*> PuzzleConfigsDict;
    std::vector<CardConfig> CardConfigs;
    OrderedMap<int, const CardConfig*> CardConfigsDict;
    std::vector<CardBagConfig> CardBagConfigs;
    OrderedMap<int, const CardBagConfig*> CardBagConfigsDict;
    std::vector<RewardConfig> RewardConfigs;
    OrderedMap<int, const RewardConfig*> RewardConfigsDict;
    std::vector<ProbabilityControlConfig> ProbabilityControlConfigs;
    OrderedMap<int, const ProbabilityControlConfig*> ProbabilityControlConfigsDict;
    std::vector<StarControlConfig> StarControlConfigs;
    OrderedMap<int, const StarControlConfig*> StarControlConfigsDict;
    std::vector<BagShopConfig> BagShopConfigs;
    OrderedMap<int, const BagShopConfig*> BagShopConfigsDict;
    std::vector<RotaryTableConfig> RotaryTableConfigs;
    OrderedMap<int, const RotaryTableConfig*> RotaryTableConfigsDict;

    std::vector<int> CardBagConfigGuideIds;          // the card bags of new players
    GalleryMapping<CardConfig> _cardConfigMapping;
    GalleryMapping<RewardConfig> _rewardConfigMapping;
    void Read(TableReader& file);
};

namespace GalleryHelper {

bool IsPuzzleResAvailable(int GalleryPuzzleType);    // its pictures have been downloaded

}  // namespace GalleryHelper
