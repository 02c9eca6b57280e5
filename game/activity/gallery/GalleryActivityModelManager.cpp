/*
 * Matches card rows to album rows and answers, from the player's save, which cards are owned and
 * which are still unseen. Init has to run before FindAlbum and HasAnyNewCard, since both walk
 * `models`, which it fills. A card is owned if the save's dictionary has an entry for it, and new
 * while that entry's flag is unset. The counts join both sides: they walk an album's cards and ask
 * the save about each.
 */
#include "game/activity/gallery/GalleryActivityModelManager.h"

#include "game/config/activity/GalleryConfigManager.h"
#include "game/save/StorageCook.h"
#include "game/ui/EventDispatcher.h"

GalleryActivityModel::GalleryActivityModel(const GalleryActivityConfig& config) : Config(&config) {
    for (const GalleryActivityCardConfig& card : GalleryConfigManager::Instance().ActivityCardConfigs)
        if (card.ActivityType == config.ActivityType && card.PicActType == config.PicActType) Cards.push_back(&card);
}

void GalleryActivityModelManager::Init() {
    models.clear();
    for (const GalleryActivityConfig& row : GalleryConfigManager::Instance().ActivityConfigs) {
        // A row is recognised by its address, not its contents. `made` only grows: an album whose
        // row is gone drops out of `models` but is still owned here, so pointers handed out
        // earlier stay valid.
        auto known = std::ranges::find(made, &row, [](auto& album) { return album->Config; });
        if (known == made.end()) known = made.insert(known, std::make_unique<GalleryActivityModel>(row));
        models.push_back(known->get());
    }
}

const GalleryActivityModel* GalleryActivityModelManager::FindAlbum(int cardId) const {
    for (const GalleryActivityModel* album : models)
        for (const GalleryActivityCardConfig* card : album->Cards)
            if (card->CardId == cardId) return album;
    return nullptr;
}

// ---- The player's photos

static auto& Owned() { return PlayerSave().Gallery.ActivityCardsDict; }

void GalleryActivityModelManager::SaveCard(int cardId) {
    if (IsMyCard(cardId)) return;
    Owned().GetOrAdd(cardId).CardId = cardId;
    EventDispatcher::Raise(GalleryGetNewCardEvent{cardId});
}

bool GalleryActivityModelManager::IsMyCard(int cardId) const { return Owned().Contains(cardId); }

bool GalleryActivityModelManager::IsNewCard(int cardId) const {
    const StorageGalleryCard* card = Owned().Find(cardId);
    return card && !card->HasShownNewFlag;
}

void GalleryActivityModelManager::SaveHasShownNewFlag(int cardId) {
    // Find, not GetOrAdd: a new entry would make the player the owner of the card.
    if (StorageGalleryCard* card = Owned().Find(cardId)) card->HasShownNewFlag = true;
}

template <class Test>
static int Count(const GalleryActivityModel* album, Test test) {
    // With three cards, two of them owned and one of those already seen, MyCardsCount gives 2 and
    // NewCardsCount 1.
    return album ? static_cast<int>(std::ranges::count_if(album->Cards, [&](auto* card) { return test(card->CardId); })) : 0;
}

int GalleryActivityModelManager::MyCardsCount(const GalleryActivityModel* album) const {
    return Count(album, [this](int card) { return IsMyCard(card); });
}

int GalleryActivityModelManager::NewCardsCount(const GalleryActivityModel* album) const {
    return Count(album, [this](int card) { return IsNewCard(card); });
}

bool GalleryActivityModelManager::HasAnyNewCard() const {
    return std::ranges::any_of(models, [this](auto* album) { return NewCardsCount(album) > 0; });
}
