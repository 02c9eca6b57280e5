#include "game/config/activity/GalleryConfigManager.h"

void GalleryConfigManager::InitActivityConfigs() { ReplaceTables(ConfigFile("Configs/GalleryActivityConfig/galleryactivity")); }
