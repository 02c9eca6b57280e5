#include "game/activity/collection/CollectionCardUIController.h"

#include "engine/core/Layout.h"
#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionLackController.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryTables.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/OpsEvent.h"

WINDOW(CollectionCardUIController, "Collection/CollectionCardUI", "Activity*/CollectionCardUI")

CollectionCardUIController* CollectionCardUIController::Open(CollectionEvent& event, int cardId, bool develops) {
    if (!GalleryActivityModelManager::Instance().FindAlbum(cardId)) return nullptr;
    const ActivityCardConfig* row = event.GetCard(cardId);
    const char* affordable = !event.Kind().ReportsPhotos || !row ? "" : event.MissingTokens(*row) == 0 ? "True" : "False";
    event.Report(OpsEventAction::RedeemPop, false, std::to_string(cardId), affordable);
    return OpenFor<CollectionCardUIController>(event, "CollectionCardUI", [=](CollectionCardUIController& window) { window.Show(cardId, develops); });
}

void CollectionCardUIController::Created() {
    CollectionWindow::Created();
    Keep(EventDispatcher::Listen<GalleryGetNewCardEvent>([this](const GalleryGetNewCardEvent& got) {
        if (event && got.CardId == card) Develop();
    }));
}

void CollectionCardUIController::PrivateAwake() {
    view.BuyButtonButton->OnClick([this] { Buy(); });
    view.ShareButtonButton->OnClick([this] {
        event->Report(OpsEventAction::RewardShare, false, std::to_string(event->MyCardsCount()));
        if (const GalleryActivityModel* album = GalleryActivityModelManager::Instance().FindAlbum(card)) album->Share(0, true);
    });
    view.AlbumButtonButton->OnClick([this] {
        const GalleryActivityModel* album = GalleryActivityModelManager::Instance().FindAlbum(card);
        CloseWindowWithinUIMgr();
        if (album) AlbumController::Open(*album, true);
    });
}

// The last photo ends the season, but the player still gets to see it.
bool CollectionCardUIController::StaysOpen() const { return event->IsMine(card) || event->IsShown(); }

void CollectionCardUIController::Show(int cardId, bool develops) {
    card = cardId;
    view.TitleTextText->SetTerm(event->Title());
    place = FillAlbum(*GalleryActivityModelManager::Instance().FindAlbum(card));
    Node &photo = *view.PhotoTransform, &cards = *view.CardsTransform;
    float room = std::max(cards.Size().x * cards.Scale().x - photo.Size().x * photo.Scale().x, 0.0f) / 2;   // keeps the photo over the page
    photo.SetLocal({std::clamp(place.x, -room, room), photo.Local().y});
    const ActivityCardConfig* row = event->GetCard(card);
    if (row) view.PriceText->SetText(std::to_string(row->RedeemPrice));
    ShowState(event->IsMine(card) && !develops);
    if (develops) return Develop();
    bool explains = event->Kind().BuyLesson != GuideStepEnum::None && event->MyCardsCount() == 0;
    if (row && explains && event->IsForSale(*row) && event->MissingTokens(*row) == 0) Run(Explain());
}

// Shows the photos that the player has, and gaps for the rest.
Vec2 CollectionCardUIController::FillAlbum(const GalleryActivityModel& album) {
    Node& cards = *view.CardsTransform;
    Node* gap = &cards;
    ShowPhotos(cards, album, [&](AlbumCardView& cell, const GalleryActivityCardConfig& photo) {
        bool chosen = photo.CardId == card, owned = !chosen && event->IsMine(photo.CardId);
        cell.Button->SetEnabled(false);
        cell.CardTransform->SetActive(owned);
        cell.GapTransform->SetActive(!owned);
        for (Node* missing : {&*cell.FaintTransform, &*cell.MissingTransform}) missing->SetActive(false);
        if (!chosen) return;
        gap = &*cell.transform;
        view.CardImage->SetSprite(album.Config->CardSprite(photo.ImageName));
        view.NameTextMesh->SetTerm(photo.CardName);
        view.StoryTextMesh->SetTerm(photo.CardName + "_text");
    });
    Layout::Now();
    return gap->Map({}, *view.PhotoTransform->Parent());
}

Routine CollectionCardUIController::Explain() {
    co_await Seconds(0.3f);
    WorldGuideData guide{.step = event->Kind().BuyLesson, .target = view.BuyButtonTransform, .tutorialId = event->Kind().BuyLessonId,
                         .hasCircle = true};
    guide.callback = [this] { Buy(); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

void CollectionCardUIController::ShowState(bool owned) {
    for (Node* part : {&*view.VeilTransform, &*view.DarkTransform, &*view.LiftedTransform}) part->SetActive(!owned);
    if (owned) {                                     // the photo sinks into its place
        Tween::Move(*view.PhotoTransform, place, 0.25f);
        Tween::Scale(*view.PhotoTransform, view.CardsTransform->Scale(), 0.25f);
    }
    view.OwnedTransform->SetActive(owned);
    view.StoryTransform->SetActive(event->IsMine(card));
    view.BuyButtonTransform->SetActive(!event->IsMine(card));
    view.CurrencyTransform->Parent()->SetActive(event->IsShown());
    view.CurrencyText->SetText(event->IsShown() ? std::to_string(event->Tokens()) : "");
    ShowTimes(view, event->ShownMultiplier());
}

void CollectionCardUIController::Buy() {
    if (event->IsMine(card) || event->Buy(card)) return;   // GalleryGetNewCardEvent then calls Develop
    CollectionLackController::Open(*event, card);
}

void CollectionCardUIController::Develop() {
    ShowState(false);
    Sound::Instance().PlayEffect("sfx_snow_use");
    view.SparksTransform->SetActive(true);
    GalleryActivityModelManager::Instance().SaveHasShownNewFlag(card);
    Animator::PlayThen(view.PhotoTransform, "Develop", [self = Ref<CollectionCardUIController>(*this)] {
        if (self) self->ShowState(true);
    });
}
