#include "game/activity/collection/CollectionGoods.h"

#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryConfigManager.h"

static const GalleryActivityCardConfig* PhotoWithId(int id) { return GalleryConfigManager::Instance().ActivityCardConfigsDict.Get(id); }

bool CollectionGoods::Has(int id) const { return PhotoWithId(id); }
bool CollectionGoods::IsMine(int id) const { return GalleryActivityModelManager::Instance().IsMyCard(id); }
void CollectionGoods::Save(int id) const { GalleryActivityModelManager::Instance().SaveCard(id); }

std::string CollectionGoods::PictureOf(int id) const {
    const GalleryActivityModel* album = GalleryActivityModelManager::Instance().FindAlbum(id);
    const GalleryActivityCardConfig* photo = PhotoWithId(id);
    return album && photo ? album->Config->CardSprite(photo->ImageName) : "";
}

std::string CollectionGoods::NameOf(int id) const {
    const GalleryActivityCardConfig* photo = PhotoWithId(id);
    return photo ? photo->CardName : "";
}
