/*
 * Init has an empty body, so when or how often it is called makes no difference.
 */
#include "game/activity/gallery/GalleryActivityModelManager.h"

void GalleryActivityModelManager::Init() {}
