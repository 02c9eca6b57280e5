// The albums of events. Sprites are for Image::SetSprite.
#pragma once

#include "engine/core/Columns.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <vector>

class TableReader;

struct GalleryActivityConfig {                       // an album
    std::string ActivityType;                        // "OPS_EVENT_TYPE_EASTER"
    std::string Title;                               // text key
    std::string Atlas;                               // has its cards
    std::vector<std::string> DownloadRes;            // bundles that it needs
    std::string CellImageName;                       // its picture in the list of albums
    std::string GalleryPrefab;                       // not used: all albums open in the same window
    int PicType = 0, CardType = 0, CardChipType = 0; // PicType is not used; a GalleryCardType and a GalleryDebrisType
    int PicActType = 0;                              // the same as its cards'
    int64_t UnlockTimeSeconds = 0;                   // since 1970; from then on it is open without its event
    std::string Desc;                                // not used
    ColumnList Columns() const;

    std::string CellSprite() const;
    std::string CardSprite(const std::string& imageName) const;
    bool IsResDownloaded() const;
};

struct GalleryActivityCardConfig {
    int CardId = 0;
    std::string ActivityType;                        // its album's
    std::string ImageName;                           // in the album's atlas
    std::string CardName;                            // text key
    int PicActType = 0;
    ColumnList Columns() const;
};

struct GalleryActivityTables {
    std::vector<GalleryActivityConfig> ActivityConfigs;
    std::vector<GalleryActivityCardConfig> ActivityCardConfigs;
    OrderedMap<int, const GalleryActivityCardConfig*> ActivityCardConfigsDict;   // by CardId; the first one counts
    void Read(TableReader& file);
};
