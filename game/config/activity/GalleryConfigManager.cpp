#include "game/config/activity/GalleryConfigManager.h"

void GalleryConfigManager::InitActivityConfigs() { Take(ConfigFile("Configs/GalleryActivityConfig/galleryactivity")); }
