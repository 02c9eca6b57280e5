/*
 * Loads the gallery's tables and answers lookups in them. GalleryTables::Read fills a vector for
 * each table together with an index of pointers into it, and then builds the two mappings, which
 * point into the same vectors. The rows must therefore stay where they are once Read has finished.
 * The config structs derive sprite names from their own fields and turn prices and rooms stored as
 * text into numbers.
 */
#include "game/spare/GalleryCards.h"

#include "engine/core/Log.h"
#include "game/config/BonusTables.h"
#include "game/config/TableReader.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"
#include "game/downloads/FilePathTools.h"

COLUMNS(CardConfig, CardId, CardName, CardDes, PicType, PicActType, MapRoom, CardType, CardStar, Probability, CardPicture,
        CardPictureShadow, CardChipType, CardChip, CardChipReward, CardOrder, AchievementId)
COLUMNS(RewardConfig, RewardId, PicType, VavorevPlace, PicActType, CardType, Target1, Reward1, Reward1num, MapName, MapPic, CompletedPic)
COLUMNS(CardBagConfig, CardBagId, BagType, PicType, PicProbability, PicActType, PicActProbability, CardId, BagPrice, BagDes, PictureRes,
        ButtonKey, CardMake, LevelMake, GetCardNum)
COLUMNS(RotaryTableConfig, RotaryTableId, RotaryTablePrice, RotaryTableDes, PictureRes, ButtonKey, RotaryTableType, RotaryTableRewardId,
        RotaryTableRewardNum, RotaryTableProbability, RotaryTablePicture)
COLUMNS(BagShopConfig, Id, IdType, IdNum, PictureRes, BeginTime, EndTime)
COLUMNS(PictureTypeConfig, PicType, CardType, ProbabilityControlType)
COLUMNS(PuzzleConfig, PicActType, ActOrder, ActivityName)
COLUMNS(ProbabilityControlConfig, Id, MapProbability)
COLUMNS(StarControlConfig, Id, StarProbability)
COLUMNS(ControlConfig, Id, Arguments)

// Reads a table and finds the first row of each key. A second row with the same key is an error and only in the list.
template <class T, class Key>
static void Read(TableReader& file, std::string_view name, std::vector<T>& rows, Key T::*key, OrderedMap<Key, const T*>& index) {
    // The list has to be complete before the loop takes addresses, because a growing vector moves
    // its rows.
    file.TableIfAny(name, rows);
    for (const T& row : rows) {
        // With the keys 5, 7 and 5, the index points to the first two rows, and the third is
        // logged.
        if (!index.Find(row.*key)) index[row.*key] = &row;
        else Log::Error("The gallery's table \"{}\" has a key twice", name);
    }
}

// The calls need the leading `::`, because inside this method the plain name Read means the member
// and hides the template above.
void GalleryTables::Read(TableReader& file) {
    ::Read(file, "control", ControlConfigs, &ControlConfig::Id, ControlConfigsDict);
    ::Read(file, "picturetype", PictureTypeConfigs, &PictureTypeConfig::PicType, PictureTypeConfigsDict);
    ::Read(file, "activity", PuzzleConfigs, &PuzzleConfig::PicActType, PuzzleConfigsDict);
    ::Read(file, "card", CardConfigs, &CardConfig::CardId, CardConfigsDict);
    ::Read(file, "cardbag", CardBagConfigs, &CardBagConfig::CardBagId, CardBagConfigsDict);
    ::Read(file, "reward", RewardConfigs, &RewardConfig::RewardId, RewardConfigsDict);
    ::Read(file, "probabilitycontrol", ProbabilityControlConfigs, &ProbabilityControlConfig::Id, ProbabilityControlConfigsDict);
    ::Read(file, "starcontrol", StarControlConfigs, &StarControlConfig::Id, StarControlConfigsDict);
    ::Read(file, "bagshop", BagShopConfigs, &BagShopConfig::Id, BagShopConfigsDict);
    ::Read(file, "rotarytable", RotaryTableConfigs, &RotaryTableConfig::RotaryTableId, RotaryTableConfigsDict);
    // Find returns the address of the stored pointer, hence the two levels. This has to follow the
    // reading of the control table; without the row, the list isn't touched.
    if (const ControlConfig* const* bags = ControlConfigsDict.Find("cardBagNewPlayer"))
        CardBagConfigGuideIds = CommonUtils::StringToIntList((*bags)->Arguments);
    // Init keeps pointers to the rows and doesn't clear what it had before, so it comes after the
    // tables are read, and Read needs a fresh GalleryTables.
    _cardConfigMapping.Init(CardConfigs);
    _rewardConfigMapping.Init(RewardConfigs);
}

void GalleryCardManager::InitConfigs() { ReplaceTables(ConfigFile("Configs/GalleryConfig/gallery", "gallery")); }

// FOOD has the value 2 and so gives the key "CardType2".
std::string GalleryCardManager::GetCardTypeLocalizedName(GalleryCardType t) const {
    return Text(fmt::format("CardType{}", static_cast<int>(t)));
}

// Arguments is a text, so it is converted on each call. A missing row counts as 0.
int GalleryCardManager::Control(const std::string& id) const {
    const ControlConfig* row = ControlConfigsDict.Get(id);
    return row ? CommonUtils::StringToInt(row->Arguments) : 0;
}

// The first row in the order of the table, which needn't have the lowest id. The check is needed
// because front() is undefined on an empty vector.
const ::CardBagConfig* GalleryCardManager::CardBagConfig() const { return CardBagConfigs.empty() ? nullptr : &CardBagConfigs.front(); }
const ::CardBagConfig* GalleryCardManager::GetCardBagConfig(int bagId) const { return CardBagConfigsDict.Get(bagId); }
const CardConfig* GalleryCardManager::GetCardConfig(int cardId) const { return CardConfigsDict.Get(cardId); }
const RewardConfig* GalleryCardManager::GetRewardConfig(int rewardId) const { return RewardConfigsDict.Get(rewardId); }

// Searches the list of cards, because their index is by CardId and not by achievement.
const CardConfig* GalleryCardManager::GetCardConfig(const AchievementConfig& cfg) const {
    return FindRow(CardConfigs, cfg.Id, &CardConfig::AchievementId);
}

// Puzzle 1024, for example, needs "spriteatlas/gallerypuzzle1024atlas.ab".
bool GalleryHelper::IsPuzzleResAvailable(int GalleryPuzzleType) {
    return FilePathTools::IsFileExists(fmt::format("spriteatlas/gallerypuzzle{}atlas.ab", GalleryPuzzleType));
}

// A puzzle's picture, or the substitute number `other` while the puzzle's pictures haven't been downloaded.
static std::string PuzzlePicture(int puzzle, const std::string& picture, int other) {
    // The atlas stands before the colon and the sprite after it: puzzle 1025 with the picture "a"
    // gives "GalleryPuzzle1025Atlas:a".
    if (GalleryHelper::IsPuzzleResAvailable(puzzle)) return fmt::format("GalleryPuzzle{}Atlas:{}", puzzle, picture);
    // The callers pass 1 for a card's picture, 2 for its shadow and 3 for a completed puzzle.
    return fmt::format("GalleryPuzzleMainAtlas:Gallery_puzzle_NoResources_{}", other);
}

std::string CardConfig::GetNormalSprite() const {
    switch (PicType) {
        case GalleryType::PUZZLE: return PuzzlePicture(PicActType, CardPicture, 1);
        case GalleryType::ACHIEVEMENT:
            // Room -1 uses the atlas that isn't tied to a map. Otherwise the remainder by 100
            // picks the map, so room 103 leads to "Map3AchievementAtlas".
            return MapRoom == -1 ? "UIAchievements:" + CardPicture : fmt::format("Map{}AchievementAtlas:{}", MapRoom % 100, CardPicture);
        case GalleryType::RESTAURANT: return fmt::format("Map{}Atlas:{}", MapRoom % 100, CardPicture);
        // NPC, ACTIVITY and None end here, as does a row whose PicType has kept its initial 0.
        default: return "GalleryAtlas:Gallery_Icon_NoResources_1";
    }
}

std::string CardConfig::GetShadowSprite() const {
    if (PicType == GalleryType::PUZZLE) return PuzzlePicture(PicActType, CardPictureShadow, 2);
    // Only puzzle cards have shadows of their own. Achievements share one picture, and all other
    // types share another.
    return PicType == GalleryType::ACHIEVEMENT ? "GalleryAtlas:Gallery_Card_CommonAchievement_1" : "GalleryAtlas:Gallery_Card_CommonFood_1";
}

std::string RewardConfig::GetPuzzleCompletedSprite() const {
    return PicType == GalleryType::PUZZLE ? PuzzlePicture(PicActType, CompletedPic, 3) : "";
}

// ---- Numbers that the tables store as texts

int RewardConfig::GalleryMapRoom() const { return CommonUtils::StringToInt(VavorevPlace); }
int CardBagConfig::ItemPrice() const { return CommonUtils::StringToInt(BagPrice); }
int RotaryTableConfig::ItemPrice() const { return CommonUtils::StringToInt(RotaryTablePrice); }

std::string RotaryTableConfig::CardBagID4BI() const {
    // A slot's type and its reward id have the same index: types {Item, CardBag} with ids {50, 7}
    // give "7". The shorter list sets the limit, so a row with lists of unequal length isn't read
    // past an end.
    for (size_t i = 0; i < std::min(RotaryTableType.size(), RotaryTableRewardId.size()); ++i)
        if (RotaryTableType[i] == GalleryRotaryTableType::CardBag) return std::to_string(RotaryTableRewardId[i]);
    return "";
}
