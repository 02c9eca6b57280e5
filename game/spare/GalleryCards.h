// A gallery of collectible cards: dishes, guests, achievements and puzzles. Nothing shows it yet. Sprites are for Image::SetSprite.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/ConfigManager.h"
#include "game/spare/GalleryMapping.h"

// Declares the rows of the gallery's tables, the set that holds them and the manager that looks
// things up in them. CardConfig and RewardConfig share the getters that IFullTypeCfg demands, so
// that one GalleryMapping template can group both by page. GalleryTables owns the rows in its
// vectors, while its Dict members and mappings only point into them. GalleryCardManager gets the
// current set from CurrentTables, and InitConfigs has to load it before the getters have rows to
// return.
class TableReader;
struct AchievementConfig;

// Counts on from 1024, so XmasSnow is 1025 and XmasBell 1026. A value inserted between them would
// shift the later ones.
enum class GalleryPuzzleType { Thanksgiving = 1024, XmasSnow, XmasBell };
// Puzzle is 2, Fixed 3 and Guide 4. Nothing here is 0, so a BagType left at its initial value
// equals none of these, not even None.
enum class GalleryPackageType { None = -1, Normal = 1, Puzzle, Fixed, Guide };
// Red is 2 and Yellow 3; Maple stands apart from this sequence.
enum class GalleryDebrisType { Blue = 1, Red, Yellow, Maple = 1024 };
// Decides which table the IdNum of a BagShopConfig refers to, as the same number may be an id in
// both.
enum class GalleryShopType { CardBag = 1, RotaryTable };
// CardBag is 2. The reward id of such a slot is the id of a card bag.
enum class GalleryRotaryTableType { Item = 1, CardBag };

// PicType decides which field places the card on a page: MapRoom for restaurants and achievements,
// PicActType for puzzles. Some getters have the same names as the enums and hide them in here,
// which is why those types are written with `::`.
struct CardConfig {
    int CardId = 0;
    std::string CardName, CardDes;
    ::GalleryType PicType{};
    int PicActType = 0;                              // the puzzle, for a puzzle's card
    int MapRoom = 0;                                 // the restaurant, for its cards and achievements; -1 = none
    ::GalleryCardType CardType{};
    int CardStar = 0, Probability = 0;
    std::string CardPicture, CardPictureShadow;
    ::GalleryDebrisType CardChipType{};
    int CardChip = 0, CardChipReward = 0;
    int CardOrder = 0;
    int AchievementId = 0;                           // the achievement that brings the card
    // A field becomes a column through its entry in the COLUMNS list in GalleryCards.cpp, so a new
    // one has to be added there, too.
    ColumnList Columns() const;

    // IFullTypeCfg requires this getter and those for type, puzzle, room and card type, with
    // exactly these return types. GalleryDebrisType isn't part of it.
    int ID() const { return CardId; }
    ::GalleryType GalleryType() const { return PicType; }
    int GalleryPuzzleType() const { return PicActType; }
    int GalleryMapRoom() const { return MapRoom; }
    ::GalleryCardType GalleryCardType() const { return CardType; }
    ::GalleryDebrisType GalleryDebrisType() const { return CardChipType; }
    std::string GetNormalSprite() const;
    std::string GetShadowSprite() const;             // while the player doesn't have the card
};

struct RewardConfig {                                // for completing a page
    int RewardId = 0;
    ::GalleryType PicType{};
    // GalleryMapRoom() turns it into a number, so that rewards can be matched by room in the same
    // way as cards.
    std::string VavorevPlace;                        // the restaurant, as text
    // The puzzle, if PicType is PUZZLE; it then also selects the atlas of the completed picture.
    int PicActType = 0;
    ::GalleryCardType CardType{};
    int Target1 = 0;
    std::vector<int> Reward1, Reward1num;
    std::string MapName, MapPic, CompletedPic;
    ColumnList Columns() const;

    int ID() const { return RewardId; }
    ::GalleryType GalleryType() const { return PicType; }
    int GalleryPuzzleType() const { return PicActType; }
    // Parses the text on each call, so a search by room converts it again for each reward of the
    // wanted type.
    int GalleryMapRoom() const;
    ::GalleryCardType GalleryCardType() const { return CardType; }
    const std::string& RestaurantName() const { return MapName; }
    const std::string& RestaurantImage() const { return MapPic; }
    std::string GetPuzzleCompletedSprite() const;    // empty if it isn't for a puzzle
};

struct CardBagConfig {                               // a bag of cards to buy
    int CardBagId = 0;
    GalleryPackageType BagType{};
    std::vector<int> PicType, PicProbability, PicActType, PicActProbability;   // what may be in the bag, each with its weight
    std::vector<int> CardId;                         // cards that are always in it
    // BagPrice is a number in text form; ItemPrice() converts it.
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
    std::vector<GalleryRotaryTableType> RotaryTableType;   // one for each slot, like the next four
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
    int IdNum = 0;                                   // id of the card bag or the wheel
    std::string PictureRes, BeginTime, EndTime;
    ColumnList Columns() const;

    ::GalleryShopType GalleryShopType() const { return IdType; }
};

// PicType is the key, so PictureTypeConfigsDict reaches only the first row of each type.
struct PictureTypeConfig {
    ::GalleryType PicType{};
    std::vector<int> CardType;
    std::vector<std::string> ProbabilityControlType;
    ColumnList Columns() const;

    ::GalleryType GalleryType() const { return PicType; }
};

// PicActType is the key, and a puzzle's cards and rewards carry the same number.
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

// The form of Arguments depends on the row: a single number for the first two, which Control()
// converts, and a list of ids for the third.
struct ControlConfig {                               // "cardBagLevel", "cardBagNum", "cardBagNewPlayer"
    std::string Id, Arguments;
    ColumnList Columns() const;
};

// Each vector owns its rows, and the Dict after it finds them by key. Adding rows later may move
// them and leave the pointers dangling. A copy of a filled set would still point into the rows of
// its source, whereas moving a vector keeps its rows in place.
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

    // Parsed from the control row "cardBagNewPlayer"; empty if there is no such row.
    std::vector<int> CardBagConfigGuideIds;          // the card bags for new players
    // Both mappings are built at the end of Read. Like the Dicts, they keep only the first row of
    // each id.
    GalleryMapping<CardConfig> _cardConfigMapping;
    GalleryMapping<RewardConfig> _rewardConfigMapping;
    void Read(TableReader& file);
};

namespace GalleryHelper {

// Each call asks FilePathTools again instead of keeping the answer.
bool IsPuzzleResAvailable(int GalleryPuzzleType);    // its pictures have been downloaded

}  // namespace GalleryHelper

// The tables are inherited from CurrentTables, so the methods use members such as RewardConfigs
// and _cardConfigMapping as if they were declared here.
class GalleryCardManager : public Manager<GalleryCardManager>, public CurrentTables<GalleryTables> {
public:
    void InitConfigs();

    std::string GetCardTypeLocalizedName(GalleryCardType t) const;
    // This and LotteryMaxTimes2Reset return 0 if the control table lacks their row.
    int LotteryStarAtLeast() const { return Control("cardBagLevel"); }
    int LotteryMaxTimes2Reset() const { return Control("cardBagNum"); }

    // Null when there is none.
    const ::CardBagConfig* CardBagConfig() const;    // the first one
    // The type needs its `::`, because in this class the plain name is the method CardBagConfig().
    const ::CardBagConfig* GetCardBagConfig(int bagId) const;
    const CardConfig* GetCardConfig(int cardId) const;
    const CardConfig* GetCardConfig(const AchievementConfig& cfg) const;
    const RewardConfig* GetRewardConfig(int rewardId) const;

    // See GalleryMapping.
    auto GetCardConfigs(GalleryType t, int mapRoom) const { return _cardConfigMapping.GetConfigList(t, mapRoom); }
    // Accepts only types that are split by room. For guests and puzzles the result is empty,
    // although the overload without a card type returns all of their rows.
    auto GetCardConfigs(GalleryType galleryType, int mapRoom, GalleryCardType t) const {
        return _cardConfigMapping.GetConfigList(galleryType, mapRoom, t);
    }
    // The type must be PUZZLE as well, so 1024 finds the cards of Thanksgiving but no card of
    // another type with that number.
    auto GetPuzzleConfigList(int puzzleType) const { return _cardConfigMapping.GetPuzzleConfigList(puzzleType); }
    // None and ACTIVITY give an empty list, whatever the room.
    auto GetRewardConfigs(GalleryType t, int mapRoom) const { return _rewardConfigMapping.GetConfigList(t, mapRoom); }
    auto GetRewardConfigs(GalleryType galleryType, int mapRoom, GalleryCardType t) const {
        return _rewardConfigMapping.GetConfigList(galleryType, mapRoom, t);
    }
    auto GetPuzzleRewardConfigList(int puzzleType) const { return _rewardConfigMapping.GetPuzzleConfigList(puzzleType); }
    // Includes rows with a repeated id, which the mapping leaves out. It is a reference to the
    // current tables and not a copy.
    const std::vector<RewardConfig>& GetRewardConfigs() const { return RewardConfigs; }

private:
    int Control(const std::string& id) const;
};
