#include "game/activity/gallery/AlbumController.h"

bool AlbumController::Stands() { return false; }
void AlbumController::Open(const GalleryActivityModel&, GalleryActivityEntry) {}
