#include "game/activity/gallery/AlbumController.h"

#include "engine/draw/Image.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionWindow.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/config/activity/GalleryTables.h"
#include "game/core/DelayUtils.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/UIActivityComponent.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "views/AlbumPhotoView.h"

namespace {

// One photo of the album, with its story.
class AlbumPhotoController : public WindowOf<AlbumPhotoView> {
public:
    void Show(const GalleryActivityModel& album, const GalleryActivityCardConfig& photo) {
        view.TitleTextText->SetTerm(album.Config->Title);
        view.CardImage->SetSprite(album.Config->CardSprite(photo.ImageName));
        view.NameTextMesh->SetTerm(photo.CardName);
        view.StoryTextMesh->SetTerm(photo.CardName + "_text");
        auto place = std::ranges::find(album.Cards, &photo) - album.Cards.begin();
        view.PlaceText->SetText(Text("UI_album_place", place + 1, album.Cards.size()));
        view.PlaceTransform->SetActive(album.Cards.size() > 1);
        view.ShareButtonButton->OnClick([&album, id = photo.CardId] { album.Share(id); });
    }
};
WINDOW(AlbumPhotoController, "GalleryActivity/AlbumPhoto")

}  // namespace

void ShowPhotos(Node& page, const GalleryActivityModel& album,
                const std::function<void(AlbumCardView& cell, const GalleryActivityCardConfig& photo)>& each) {
    CommonUtils::DestroyAllChildren(page);
    if (album.Cards.size() <= 6) page.SetWidth(760);
    for (const GalleryActivityCardConfig* photo : album.Cards) {
        AlbumCardView cell;
        if (!cell.Make(&page)) return;
        for (Image* picture : {&*cell.CardImage, &*cell.FaintImage}) picture->SetSprite(album.Config->CardSprite(photo->ImageName));
        for (Label* name : {&*cell.NameText, &*cell.MissingText}) name->SetTerm(photo->CardName);
        each(cell, *photo);
    }
}

WINDOW(AlbumController, "GalleryActivity/Album")

AlbumController* AlbumController::Open(const GalleryActivityModel& album, bool fromSeason) {
    return UIManager::Instance().OpenWindow<AlbumController>("GalleryActivity/Album", UIWindowType::PopupTip,
                                                             [&](AlbumController& window) { window.Show(album, fromSeason); });
}

// New photos stay marked until the album closes.
void AlbumController::Show(const GalleryActivityModel& album, bool fromSeason) {
    GalleryActivityModelManager& albums = GalleryActivityModelManager::Instance();
    view.TitleTextMesh->SetTerm(album.Config->Title);
    int mine = albums.MyCardsCount(&album), all = static_cast<int>(album.Cards.size());
    view.CountText->SetText(fmt::format("{}/{}", mine, all));
    view.CupTransform->SetActive(mine == all);
    view.ScissorsTransform->SetActive(mine < all);
    view.ShareButtonTransform->SetActive(mine > 0);
    view.ShareButtonButton->OnClick([&album] { album.Preview(); });
    CollectionEvent* season = CollectionEvent::ForAlbum(album);
    if (season && fromSeason) view.CloseButtonButton->OnClick([season] {
        if (season->IsShown()) season->Report(OpsEventAction::PopMain, false, std::to_string(season->MyCardsCount()), "album");
    });
    if (season && !season->CanVisitFromAlbum()) season = nullptr;
    TipBoxController::ShowOnTap(*view.InfoButtonButton, Text("album_info_" + album.Config->ActivityType));
    UIActivityComponent::AttachTo(*view.SeasonButtonTransform, season);
    if (season) {
        view.TokenImage->SetSprite(season->TokenSprite());
        view.TokensText->SetText(std::to_string(season->Tokens()));
        ShowTimes(view, season->ShownMultiplier());
    }
    view.SeasonButtonButton->OnClick([this, season] {
        UIManager::Instance().WhenClosed(WindowName(), UIManager::Instance(), [season] {
            if (!SceneFsm::Instance().IsLeaving()) season->Visit("album");
        });
        Close();
    });

    float large = album.Cards.size() == 1 ? 2.1f : 1;   // a single photo fills the page; its flag stays small
    view.CardsTransform->SetScale(large);
    ShowPhotos(*view.CardsTransform, album, [&](AlbumCardView& cell, const GalleryActivityCardConfig& photo) {
        bool owned = albums.IsMyCard(photo.CardId);
        cell.CardTransform->SetActive(owned);
        cell.GapTransform->SetActive(!owned);
        cell.NewTransform->SetActive(albums.IsNewCard(photo.CardId));
        cell.NewTransform->SetScale(1 / large);
        TipBubble::ShowOnTap(*cell.Button, [&album, &photo, owned, place = cell.transform] {
            if (!owned) return TipBoxController::ShowTipMsg(Text("UI_album_info"), *place);
            UIManager::Instance().OpenWindow<AlbumPhotoController>("GalleryActivity/AlbumPhoto", UIWindowType::PopupTip,
                                                                   [&](AlbumPhotoController& window) { window.Show(album, photo); });
        });
        albums.SaveHasShownNewFlag(photo.CardId);
    });
}

// Whoever looks through all albums would otherwise keep 12 MB of pictures for each until the next level. A frame later, no node uses them.
void AlbumController::OnCloseWindow(bool) {
    UIManager::Instance().Run(CommonUtils::DelayFrameWork(1, [] { Atlases::Instance().ForgetUnused(); }));
}
