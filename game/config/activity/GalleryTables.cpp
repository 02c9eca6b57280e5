#include "game/config/activity/GalleryTables.h"

#include "engine/core/Log.h"
#include "game/config/TableReader.h"
#include "game/downloads/FilePathTools.h"

COLUMNS(GalleryActivityConfig, ActivityType, Title, Atlas, DownloadRes, CellImageName, GalleryPrefab, PicType, CardType, CardChipType,
        PicActType, UnlockTimeSeconds, Desc)
COLUMNS(GalleryActivityCardConfig, CardId, ActivityType, ImageName, CardName, PicActType)

void GalleryActivityTables::Read(TableReader& file) {
    file.TableIfAny("activityconfig", ActivityConfigs);
    file.TableIfAny("cardconfig", ActivityCardConfigs);
    for (const GalleryActivityCardConfig& card : ActivityCardConfigs) {
        if (!ActivityCardConfigsDict.Find(card.CardId)) ActivityCardConfigsDict[card.CardId] = &card;
        else Log::Error("Two photos have the number {}", card.CardId);
    }
}

std::string GalleryActivityConfig::CellSprite() const { return "GalleryActivityMainAtlas:" + CellImageName; }
std::string GalleryActivityConfig::CardSprite(const std::string& imageName) const { return Atlas + ":" + imageName; }
bool GalleryActivityConfig::IsResDownloaded() const { return std::ranges::all_of(DownloadRes, FilePathTools::IsFileExists); }
