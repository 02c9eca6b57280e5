#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionEvent.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/config/activity/GalleryTables.h"
#include "game/core/Ratio.h"
#include "game/net/APIManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/NoticeController.h"
#include "views/AlbumCellView.h"

namespace {

// The list of all albums, beside the achievements: what the player has collected in the seasons so far.
class AlbumList : public Component {
    void Started() override;
    void Fill();
};

}  // namespace

COMPONENT(AlbumList)

static GalleryActivityModelManager& Albums() { return GalleryActivityModelManager::Instance(); }

// An album opens when its season runs, when its time has come, or with its first photo.
static bool IsUnlocked(const GalleryActivityModel& album) {
    return Albums().MyCardsCount(&album) > 0 || CollectionEvent::ForAlbum(album) ||
           APIManager::Instance().GetServerTime() / 1000 >= album.Config->UnlockTimeSeconds;
}

void AlbumList::Started() {
    Keep(EventDispatcher::Listen<GalleryGetNewCardEvent>([this](const GalleryGetNewCardEvent&) { Fill(); }));
    Tween::Every(1, [this] { Fill(); }).On(*this);   // an album may open while the list is shown
    Fill();
}

void AlbumList::Fill() {
    LongList::Show<AlbumCellView>(*Owner().Get<ScrollView>(), Albums().Models().size(), [this](AlbumCellView& cell, int place) {
        const GalleryActivityModel& album = *Albums().Models()[static_cast<size_t>(place)];
        int owned = Albums().MyCardsCount(&album), all = static_cast<int>(album.Cards.size());
        bool open = IsUnlocked(album), complete = all > 0 && owned == all;
        cell.CoverImage->SetSprite(album.Config->CellSprite());
        cell.NameText->SetTerm(album.Config->Title);
        cell.LockTransform->SetActive(!open);
        cell.DoneTransform->SetActive(open && complete);
        cell.BarTransform->SetActive(open && !complete);
        cell.ProgressImage->SetFill(Ratio(owned, all));
        cell.CountText->SetText(fmt::format("{}/{}", owned, all));
        cell.Button->OnClick([this, &album, open, complete] {
            if (!open) {
                NoticeController::Open(*this, {.DescString = Text("UI_album_info")});
                return;
            }
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventGalleryViewCard, std::to_string(album.Config->PicActType),
                                           complete ? "own" : "miss");
            AlbumController::Open(album);
        });
    });
}
