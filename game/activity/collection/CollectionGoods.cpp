/*
 * Passes questions about a photo on to the gallery: its config has the photo's row, its album
 * manager knows what the player owns and saves new ones.
 */
#include "game/activity/collection/CollectionGoods.h"

#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryConfigManager.h"

static GalleryActivityModelManager& Albums() { return GalleryActivityModelManager::Instance(); }
static const GalleryActivityCardConfig* Photo(int id) { return GalleryConfigManager::Instance().ActivityCardConfigsDict.Get(id); }

bool CollectionGoods::Has(int id) const { return Photo(id); }
bool CollectionGoods::IsMine(int id) const { return Albums().IsMyCard(id); }
void CollectionGoods::Save(int id) const { Albums().SaveCard(id); }

std::string CollectionGoods::PictureOf(int id) const {
    const GalleryActivityModel* album = Albums().FindAlbum(id);
    // Needs both the album, which makes the sprite's path, and the photo's row, which has the
    // image's name; without either there is no picture.
    return album && Photo(id) ? album->Config->CardSprite(Photo(id)->ImageName) : "";
}

std::string CollectionGoods::NameOf(int id) const { return Photo(id) ? Photo(id)->CardName : ""; }
