// The albums of events, and their photos.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/GalleryTables.h"
#include "game/config/activity/ServerTables.h"

class GalleryConfigManager : public Manager<GalleryConfigManager>, public ServerTables<GalleryActivityTables> {
public:
    void InitActivityConfigs();
};
