#include "game/activity/collection/CollectionLackController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/config/Text.h"
#include "game/economy/DiamondModel.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/OpsEvent.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EColor.h"

// Such seasons don't redden the price in tokens, and let the gem store take the place of the photo.
static bool IsLikeHarvest(const CollectionEvent& event) { return event.Kind().EventType == OpsEventType::CollectionThx; }

WINDOW(CollectionLackController, "Collection/CollectionLack", "Activity*/CollectionLack")

void CollectionLackController::Open(CollectionEvent& event, int cardId) {
    const ActivityCardConfig* card = event.GetCard(cardId);
    if (!card || !event.IsShown()) return;
    event.Report(OpsEventAction::RedeemShortage, false, std::to_string(cardId));
    OpenFor<CollectionLackController>(event, "CollectionLack", [cardId](CollectionLackController& window) { window.Show(cardId); });
}

void CollectionLackController::PrivateAwake() {
    view.BuyButtonButton->OnClick([this] { Buy(); });
    view.PlayButtonButton->OnClick([this] { CollectionMainUIController::Play(*event, "buy"); });
}

// The season's running days may end while the window is open: then no level brings tokens any more.
void CollectionLackController::Created() {
    CollectionWindow::Created();
    Keep(EventDispatcher::Listen([this](const ActivityUpdateEvent&) {
        if (event) view.PlayButtonTransform->SetActive(event->CanPlay());
    }));
}

void CollectionLackController::Show(int cardId) {
    card = cardId;
    if (std::string picture = event->Goods().PictureOf(card); !picture.empty()) view.CardImage->SetSprite(picture);
    if (std::string name = event->Goods().NameOf(card); !name.empty()) view.TitleTextText->SetTerm(name);
    const ActivityCardConfig& row = *event->GetCard(card);
    int missing = event->MissingTokens(row), diamonds = event->GetDiamond(missing);
    view.MissingText->SetText(Text(event->Kind().Lack, missing));
    const char* price = IsLikeHarvest(*event) ? "{}/{}" : "{}/<color=#c63b35>{}</color>";
    view.HeldText->SetText(fmt::format(fmt::runtime(price), event->Tokens(), row.RedeemPrice));
    view.PriceText->SetText(std::to_string(diamonds));
    if (DiamondModel::Instance().DiamondNumber() < diamonds) view.PriceText->SetTint(EColor::NOT_HAS_COINS);
    view.PlayButtonTransform->SetActive(event->CanPlay());
}

void CollectionLackController::Buy() {
    bool bought = event->Buy(card, true);
    CloseWindowWithinUIMgr();
    if (bought || event->IsMine(card) || !event->IsShown()) return;
    UIWindowType type = IsLikeHarvest(*event) ? UIWindowType::Normal : UIWindowType::PopupTip;
    StoreUIModel::Instance().OpenStore(type, StoreType::Purchase,
                                       {.placement = MonetizationIAPEventPlacement::PlacementEventBuyCard,
                                        .data1 = ToString(event->ActivityType()),
                                        .data2 = std::to_string(card)});
}
