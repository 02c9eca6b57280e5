#include "game/activity/collection/CollectionCardUIController.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionLackController.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/OpsEvent.h"

WINDOW(CollectionCardUIController, "Collection/CollectionCardUI", "Activity*/CollectionCardUI")

CollectionCardUIController* CollectionCardUIController::Open(CollectionEvent& event, int cardId, bool develops) {
    if (!GalleryConfigManager::Instance().ActivityCardConfigsDict.Find(cardId)) return nullptr;
    const ActivityCardConfig* row = event.GetCard(cardId);
    const char* affordable = !event.Kind().TellsPhotos || !row ? "" : event.MissingTokens(*row) == 0 ? "True" : "False";
    if (!event.IsMine(cardId)) event.Report(OpsEventAction::RedeemPop, false, std::to_string(cardId), affordable);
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
        if (const GalleryActivityModel* album = GalleryActivityModelManager::Instance().FindAlbum(card)) album->Share();
    });
    view.AlbumButtonButton->OnClick([this] {
        const GalleryActivityModel* album = GalleryActivityModelManager::Instance().FindAlbum(card);
        CloseWindowWithinUIMgr();
        if (album) AlbumController::Open(*album, GalleryActivityEntry::Activity);
    });
}

// The last photo ends the season, and is looked at all the same.
bool CollectionCardUIController::Lasts() const { return event->IsMine(card) || event->IsShown(); }

void CollectionCardUIController::Show(int cardId, bool develops) {
    card = cardId;
    const GalleryActivityCardConfig* photo = GalleryConfigManager::Instance().ActivityCardConfigsDict.Get(card);
    const GalleryActivityModel* album = GalleryActivityModelManager::Instance().FindAlbum(card);
    if (album) view.CardImage->SetSprite(album->Config->CardSprite(photo->ImageName));
    view.TitleTextText->SetTerm(event->Title());
    view.NameTextMesh->SetTerm(photo->CardName);
    view.StoryTextMesh->SetTerm(photo->CardName + "_text");
    const ActivityCardConfig* row = event->GetCard(card);
    if (row) view.PriceText->SetText(std::to_string(row->RedeemPrice));
    ShowState(event->IsMine(card) && !develops);
    if (develops) return Develop();
    WorldGuideData lesson = event->BuyLesson();
    if (row && lesson.step != GuideStepEnum::None && event->IsForSale(*row) && event->MissingTokens(*row) == 0) Run(Explain(lesson));
}

Routine CollectionCardUIController::Explain(WorldGuideData guide) {
    co_await Seconds(0.3f);
    guide.target = view.BuyButtonTransform;
    guide.callback = [this] { Buy(); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

void CollectionCardUIController::ShowState(bool owned) {
    view.VeilTransform->SetActive(!owned);
    view.NameTransform->SetActive(owned);
    view.OwnedTransform->SetActive(owned);
    view.BuyButtonTransform->SetActive(!event->IsMine(card));
    view.CurrencyTransform->Parent()->SetActive(event->IsShown());
    view.CurrencyText->SetText(event->IsShown() ? std::to_string(event->Tokens()) : "");
    view.CountText->SetText(Text("UI_collection_count", event->MyCardsCount(), event->Cards().size()));
    if (const ActivityCardConfig* row = event->GetCard(card)) event->ShowMoreOf(*row, Owner());
}

void CollectionCardUIController::Buy() {
    if (event->IsMine(card) || event->Buy(card)) return;   // Develop follows
    CollectionLackController::Open(*event, card);
}

void CollectionCardUIController::Develop() {
    ShowState(false);
    Sound::Instance().PlayEffect(event->PhotoSound());
    view.NameTransform->SetActive(true);
    view.SparksTransform->SetActive(true);
    GalleryActivityModelManager::Instance().SaveHasShownNewFlag(card);
    Animator::PlayThen(view.PhotoTransform, "Develop", [self = Ref<CollectionCardUIController>(*this)] {
        if (self) self->ShowState(true);
    });
}
