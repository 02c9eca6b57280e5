#include "game/activity/collection/CollectionMainUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionCardUIController.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/MusicUtils.h"
#include "game/core/Ratio.h"
#include "game/economy/TipRewardController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/MainUIController.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/TipBubble.h"
#include "views/AlbumShowView.h"

WINDOW(CollectionMainUIController, "Collection/CollectionMainUI", "Activity*/CollectionMainUI")

static constexpr float slide = 1 / 6.0f;             // seconds that the progress bar takes to its new value

namespace {

// Shows the season's album as it will be when full, with a button to it.
class AlbumShowController : public WindowOf<AlbumShowView> {
public:
    void Show(const GalleryActivityModel& album) {
        view.TitleTextText->SetTerm(album.Config->Title);
        view.AlbumButtonButton->OnClick([this, &album] {
            CloseWindowWithinUIMgr();
            AlbumController::Open(album, true);
        });
        ShowPhotos(*view.CardsTransform, album,
                   [](AlbumCardView& cell, const GalleryActivityCardConfig&) { cell.Button->SetEnabled(false); });
    }
};
WINDOW(AlbumShowController, "GalleryActivity/AlbumShow")

}  // namespace

// For analytics. Seasons report `source` with the number of photos; Halloween alone or, when its window opens, the numbers of sweets and
// of open boxes instead. The bells report who sets out for their street.
static void Report(const CollectionEvent& event, OpsEventAction action, const std::string& source) {
    std::string photos = std::to_string(event.MyCardsCount());
    if (event.Kind().EventType == OpsEventType::Xmas20192) return;
    if (event.Kind().EventType != OpsEventType::Halloween) event.Report(action, false, photos, source);
    else if (action == OpsEventAction::PopMain) event.Report(action, false, std::to_string(event.Tokens()), photos);
    else event.Report(action, false, source);
}

CollectionMainUIController* CollectionMainUIController::Open(CollectionEvent& event, const std::string& source) {
    if (!event.IsShown()) return nullptr;            // it has just ended
    Report(event, OpsEventAction::PopMain, source);
    return OpenFor<CollectionMainUIController>(event, "CollectionMainUI", [](CollectionMainUIController& window) { window.Show(); });
}

void CollectionEvent::Visit(const std::string& source) {
    if (kind.ReplacesAlbum && source == "album") UIManager::Instance().CloseAllWindows();
    CollectionMainUIController::Open(*this, source);
}

// After a level the button only closes windows, but a season with its own levels always has a home to go to.
static bool LeadsToLevel(const CollectionEvent& event) { return event.OnlyInOwnLevels() || MainUIController::Instance(); }
const char* CollectionMainUIController::PlayLabel(const CollectionEvent& event) { return LeadsToLevel(event) ? "UI_button_play" : "UI_button_ok"; }

void CollectionMainUIController::Play(CollectionEvent& event, const std::string& source) {
    if (LeadsToLevel(event)) Report(event, OpsEventAction::Play, source);
    event.Play();
}

// From the lobby to the next level: all windows close, also the one that led to the season, such as an album.
void CollectionEvent::Play() {
    UIManager& windows = UIManager::Instance();
    auto* lobby = MainUIController::Instance();
    UIWindow* street = windows.GetUIWindow(WindowPath("CollectionMainUI"));
    std::function<void()> play = [lobby] {
        UIManager::Instance().CloseAllWindows();
        lobby->OnClickStart();
    };
    if (lobby && !street) return play();
    for (const char* window : {"CollectionNotice", "CollectionLack", "CollectionCardUI"}) windows.CloseWindow(WindowPath(window));
    if (!street) return;
    if (lobby) windows.WhenClosed(street->WindowName(), *lobby, play);
    street->Close();
}

void CollectionMainUIController::PrivateAwake() {
    view.HelpButtonButton->OnClick([this] { OpenHelp(); });
    view.AlbumButtonButton->OnClick([this] {
        const GalleryActivityModel* album = SellsPhotos() ? event->GetGalleryActivityModel() : nullptr;
        if (!album) return;
        UIManager::Instance().OpenWindow<AlbumShowController>("GalleryActivity/AlbumShow", UIWindowType::PopupTip,
                                                              [album](AlbumShowController& window) { window.Show(*album); });
    });
    view.PlayButtonButton->OnClick([this] { Play(*event, "main"); });
    for (size_t place = 0; Button* gift : view.GiftButtons()) {
        gift->OnClick([this, place] {                // also if the tap hides the tip
            if (const ActivityStage* stage = StageAt(place))
                event->Report(OpsEventAction::ViewReward, false, std::to_string(event->MyCardsCount()), std::to_string(stage->Id));
        });
        TipBubble::ShowOnTap(*gift, [this, place] { ShowGift(place); });
        ++place;
    }
}

// The season's running days may end while the window is open: then there is nothing to play for any more.
void CollectionMainUIController::Created() {
    CollectionWindow::Created();
    Keep(EventDispatcher::Listen([this](const ActivityUpdateEvent&) {
        if (event && InFront() && StaysOpen()) Refresh();
    }));
    // A photo was bought in the window in front, which first marks it as seen.
    Keep(EventDispatcher::Listen([this](const GalleryGetNewCardEvent&) { Tween::After(0, [this] { ShowPurchase(); }).On(*this); }));
}

void CollectionMainUIController::ShowPurchase() {
    view.CurrencyText->SetText(std::to_string(event->Tokens()));
    if (auto* photos = view.CardsScrollRect->Owner().Get<LongList>()) photos->SetCount(photos->Count());
}

// If the player is about to build something there, the back key cancels that first.
Node* CollectionMainUIController::BackKeyButton() const {
    Node* later = Owner().FindBelow("CancelButton");
    return later && later->ActiveInTree() ? later : CollectionWindow::BackKeyButton();
}

bool CollectionMainUIController::SellsPhotos() const { return view.CardsScrollRect->Owner().Active(); }
bool CollectionMainUIController::InFront() const { return !IsClosing() && UIManager::Instance().Front() == this; }

void CollectionMainUIController::OpenHelp() {
    if (event->Kind().EventType != OpsEventType::Halloween) event->Report(OpsEventAction::PopHelp);
    UIManager::Instance().OpenWindow(event->WindowPath("CollectionHelp"), UIWindowType::PopupTip);
}

void CollectionMainUIController::Show() {
    if (!event->Music().empty()) CommonUtils::PlayWindowMusic(event->Music());
    CommonUtils::CountDown(*view.TimeLeftText, [event = event] { return event->GetStateLastTime(); });
    view.TitleTextText->SetTerm(event->Title());
    if (!extras) AddExtras();
    Refresh();
    // A double tap on the lobby's button doesn't open the photo that appears there.
    for (Button* photo : view.CardsScrollRect->Owner().GetAllBelow<Button>()) photo->IgnoreClicks();
    event->NoteVisit();                              // from now on it isn't the first visit
    if (GuideStepEnum button = event->Kind().ButtonLesson; button != GuideStepEnum::None) WorldGuideManager::Instance().SaveStep(button);
    checkingGifts = Run(CheckGifts(true));
}

void CollectionMainUIController::AddExtras() {
    extras = event->AddExtras(Owner());
    if (extras && !extras->Bind()) extras->Destroy();
}

void CollectionMainUIController::OnCloseWindow(bool) {
    if (event && !event->Music().empty()) CommonUtils::PlayPlaceMusic();
    if (event && event->HasGifts() && !event->IsShown()) event->CheckPrizeInLobby();
}

void CollectionMainUIController::Close() {
    if (!extras || !extras->Leave()) return CollectionWindow::Close();
    Stop(checkingGifts);                             // the next visit shows them
}

// A window in front has closed, in which a photo may have been bought.
void CollectionMainUIController::OnReloadWindow() {
    if (!event) return;
    Refresh();
    if (!StaysOpen()) {
        float seconds = event->AllStagesClaimed() ? 1.5f : 0;   // players who have every photo now see all of them
        Tween::After(seconds, [this] { Close(); }).On(*this);
        return;
    }
    Stop(checkingGifts);
    checkingGifts = Run(CheckGifts());
}

void CollectionMainUIController::Refresh() {
    view.CurrencyText->SetText(std::to_string(event->Tokens()));
    ShowTimes(view, event->ShownMultiplier());
    if (event->IsShown() || !event->HasGifts()) {    // the last gift is opened before the end is announced
        view.PlayButtonTransform->SetActive(event->CanPlay());
        view.AllMineTransform->SetActive(!event->CanPlay());
    }
    view.AllMineTransform->Get<Label>()->SetTerm(event->AllStagesClaimed() ? "UI_collection_all_mine" : "UI_collection_last_swaps");
    auto cards = event->Cards();
    auto unseen = std::ranges::count_if(cards, [this](const ActivityCardConfig* card) { return event->IsInGift(card->CardID); });
    int owned = event->MyCardsCount() - static_cast<int>(unseen), all = static_cast<int>(cards.size());
    view.CountText->SetText(Text(event->Kind().Count, owned, all));
    float progress = Ratio(owned, all);
    if (std::exchange(animatesProgress, true))
        Tween::Value(view.ProgressImage->Fill(), progress, slide, [this](float part) { view.ProgressImage->SetFill(part); })
            .On(*this);
    else view.ProgressImage->SetFill(progress);
    FillGifts();
    if (extras) extras->Refresh();
    if (!SellsPhotos()) return;
    line.clear();
    for (const ActivityCardConfig* card : SortedPhotos()) line.push_back(card->CardID);
    LongList::Show<CollectionCardView>(*view.CardsScrollRect, line.size(), [this](CollectionCardView& cell, int place) {
        if (const ActivityCardConfig* card = event->GetCard(line[static_cast<size_t>(place)])) FillCard(cell, *card);
    });
}

// ---- Photos

std::vector<const ActivityCardConfig*> CollectionMainUIController::SortedPhotos() const {
    auto cards = event->Cards();
    std::ranges::stable_partition(cards, [this](const ActivityCardConfig* card) {
        return !event->IsMine(card->CardID) || event->IsInGift(card->CardID) || (extras && extras->HasMore(*card));
    });
    return cards;
}

void CollectionMainUIController::FillCard(CollectionCardView& cell, const ActivityCardConfig& card) {
    const GalleryActivityCardConfig* photo = GalleryConfigManager::Instance().ActivityCardConfigsDict.Get(card.CardID);
    const GalleryActivityModel* album = event->GetGalleryActivityModel();
    if (photo && album) {
        cell.CardImage->SetSprite(album->Config->CardSprite(photo->ImageName));
        cell.NameText->SetTerm(photo->CardName);
    }
    bool owned = event->IsMine(card.CardID) && !event->IsInGift(card.CardID), sold = event->IsForSale(card);
    cell.VeilTransform->SetActive(!owned);
    cell.NewTransform->SetActive(owned && GalleryActivityModelManager::Instance().IsNewCard(card.CardID));
    cell.PriceTagTransform->SetActive(sold);
    cell.PriceTagTransform->Find("Icon")->Get<Image>()->SetSprite(event->TokenSprite());
    cell.PriceText->SetText(std::to_string(card.RedeemPrice));
    cell.GiftTransform->SetActive(!owned && !sold);
    cell.GoldenTransform->SetActive(extras && extras->ShowPresentOf(card, cell.GoldenView));
    cell.Button->SetEnabled(sold);                   // photos that the player has are looked at in the album
    cell.Button->OnClick([this, id = card.CardID] { CollectionCardUIController::Open(*event, id); });
}

// ---- Gifts

// A gift disappears once the player has got it and seen its content.
void CollectionMainUIController::FillGifts() {
    auto cells = view.GiftViews();
    auto nodes = view.GiftTransforms();
    for (size_t i = 0; i < cells.size(); ++i) {
        const ActivityStage* stage = StageAt(i);
        nodes[i]->SetActive(stage && !event->HasSeenGift(stage->Id));
        if (!stage) continue;
        float part = std::min(Ratio(stage->NeedCard, static_cast<int>(event->Cards().size())), 0.965f);
        nodes[i]->SetAnchors({part, 0.5f}, {part, 0.5f});
        cells[i]->PointsText->SetText(std::to_string(stage->NeedCard));
    }
}

// Stages fill the places from the end: a single one is where the last of four would be.
const ActivityStage* CollectionMainUIController::StageAt(size_t place) {
    size_t places = view.GiftViews().size(), unused = places - std::min(places, event->Stages().size());
    return place < unused ? nullptr : &event->Stages()[place - unused];
}

static void Stir(Node& gift) { Tween::ShakeScale(gift, 0.6f); }

void CollectionMainUIController::ShowGift(size_t place) {
    const ActivityStage* stage = StageAt(place);
    if (!stage) return;
    Node& gift = *view.GiftTransforms()[place];
    std::string photo = event->IsMine(stage->RewardCard) ? "" : event->Goods().PictureOf(stage->RewardCard);
    TipRewardController::ShowTipMsg(CommonUtils::SumOfRewards(stage->RewardType, stage->RewardCount), gift, {{photo, "1"}});
    Stir(gift);
}

// Shows the gifts that the player's photos have earned, one after the other: the next follows when this one's window has closed. The first
// gift on the bar shakes before that, and whenever the season's window opens.
Routine CollectionMainUIController::CheckGifts(bool opens) {
    co_await NextFrame();
    co_await NextFrame();
    if (!opens) co_await Seconds(slide);             // first the progress bar moves on
    if (!InFront()) co_return;
    bool ready = event->HasGifts();
    auto gifts = view.GiftTransforms();
    auto first = std::ranges::find_if(gifts, &Node::Active);
    if ((opens || ready) && first != gifts.end()) Stir(**first);
    if (ready) co_await Seconds(slide);
    if (!InFront()) co_return;
    std::optional<CollectionEvent::Gift> gift = event->TakeGift();
    if (!gift) {
        co_await Guide();
        co_return;
    }
    CollectionEvent& season = *event;
    auto next = [&season, last = gift->last, photo = gift->photo] {
        if (last) season.AfterLastGift(photo);
        auto* window = UIManager::Instance().GetUIWindow<CollectionMainUIController>(season.WindowPath("CollectionMainUI"));
        if (window) window->OnReloadWindow();
    };
    season.ShowGift(*std::exchange(gift, {}), next);
}

// ---- The first visit

Routine CollectionMainUIController::Guide() {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    const CollectionKind& kind = event->Kind();
    bool photos = SellsPhotos() && kind.Lesson != GuideStepEnum::None && !guides.IsFinished(kind.Lesson) && event->GetCardCanBuy();
    co_await Seconds(0.3f);
    if (!photos) {
        if (extras) extras->ShowLesson();
        co_return;
    }
    WorldGuideData tokens{.step = kind.Lesson, .subStep = 2, .target = view.CurrencyTransform->Parent(),
                          .tutorialId = kind.LessonId + 1, .isSave = false, .hasCircle = true};
    tokens.callback = [this] { GuideToPhoto(); };
    guides.TryShowGuide(tokens);
}

void CollectionMainUIController::GuideToPhoto() {
    const CollectionKind& kind = event->Kind();
    auto cards = SortedPhotos();
    const ActivityCardConfig* first = event->GetCardCanBuy();
    auto place = std::ranges::find(cards, first);
    Node* cell = place == cards.end() ? nullptr : view.CardsScrollRect->Owner().Get<LongList>()->CellOf(static_cast<int>(place - cards.begin()));
    if (!cell) return;
    WorldGuideData buy{.step = kind.Lesson, .subStep = 3, .target = cell, .tutorialId = kind.LessonId + 2, .hasCircle = true};
    buy.callback = [this, id = first->CardID] { CollectionCardUIController::Open(*event, id); };
    WorldGuideManager::Instance().TryShowGuide(buy);
}
