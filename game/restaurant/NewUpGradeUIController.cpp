/*
 * Runs the upgrade shop of one restaurant: it lists the items on three pages, shows the details of
 * the selected one, sells its next step and shortens its delivery for diamonds or videos. The
 * window keeps only ids, `mapId` and `selected`, and looks the item up in the shop's model
 * whenever it needs it. Taps change the model or the selection, and Refresh then draws cells and
 * details anew from the model; a timer redraws the delivery each second. Init must set `mapId`
 * first, since everything else finds its shop by it. Once the list has come to rest, a lesson may
 * take over, in which the callback of one step starts the next.
 */
#include "game/restaurant/NewUpGradeUIController.h"

#include "engine/core/Layout.h"
#include "engine/core/LayoutGroup.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Template.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/DebugFlags.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/core/TimeUtils.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/restaurant/oldupgrades/UpgradeCookerController.h"
#include "game/save/StorageMaps.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

WINDOW(NewUpGradeUIController, NewUpGradeUIController::Path)

static constexpr auto video = RewardedVideoPositionEnum::E_UpgradeCook;

// A restaurant has one of the two kinds of upgrade shop, and every button for upgrades opens that one.
NewUpGradeUIController* NewUpGradeUIController::Open() {
    // The older kind of shop is a scene and not a window, so callers get null here although a shop
    // does open.
    if (int map = ClientMgr::Instance().CurrMapId(); UpgradeCookerController::HasShop(map)) {
        SceneFsm::Instance().ChangeScene(EnterUpgradeShopParm{.MapId = map, .LevelId = ClientMgr::Instance().GetCurrLevelIdInCurMap()});
        return nullptr;
    }
    return UIManager::Instance().OpenWindow<NewUpGradeUIController>(Path, UIWindowType::Fixed,
                                                                    [](NewUpGradeUIController& window) { window.Init(); });
}

void NewUpGradeUIController::OpenFor(int mapId) {
    ClientMgr& client = ClientMgr::Instance();
    // Open works on the restaurant the player is in. For another one the game scene must be
    // entered first, and the shop opens from the callback.
    if (SceneFsm::Instance().GetCurrSceneType() == SceneType::Game && client.CurrMapId() == mapId) Open();
    else client.EnterGameScene(CommonUtils::GetWorldIdByMapId(mapId), client.GetCurrLevelIdByMapId(mapId), [](LevelCollection&) { Open(); });
}

// The numbers are indices into `pages` and must follow the order in which PrivateAwake fills it.
// Whatever is neither food nor facility lands on page 0 with the cookers.
static size_t PageOf(const UpgradeConfig& row) { return row.Type == UpgradeType::Food ? 1 : row.Type == UpgradeType::Facility ? 2 : 0; }

void NewUpGradeUIController::PrivateAwake() {
    // Cells and handlers keep pointers into this array, and ChangeShop computes a page's index
    // from its address. It is therefore filled once, before any handler is added, and its elements
    // must stay where they are.
    pages = {{{view.CookerToggleToggle, view.CookerCellScrollViewTransform, view.CookerCellScrollViewScrollRectContent,
               "UI/Common/UpgradeUICookerCell"},
              {view.FoodMaterialToggleToggle, view.FoodMaterialCellScrollViewTransform, view.FoodMaterialCellScrollViewScrollRectContent,
               "UI/Common/UpgradeUIFoodMaterialCell"},
              {view.FacilityToggleToggle, view.FacilityCellScrollViewTransform, view.FacilityCellScrollViewScrollRectContent,
               "UI/Common/UpgradeUIFacilityCell"}}};
    view.GrayMaskButtonButton->OnClick([this] { Close(); });
    view.PurchaseButtonButton->OnClick([this] { OnBtnPurchase(); });
    // Both buttons do the same; ShowDelivery shows at most one of them, depending on whether a
    // video can be offered beside it.
    for (Button* finish : {view.ImmediatelyFinishButtonView.Button, view.ImmediatelyFinish_NoVideo_ButtonView.Button})
        finish->OnClick([this] { OnBtnImmediatelyFinish(); });
    view.VideoButtonView.Button->OnClick([this] { OnBtnVideo(); });
    view.ReputationGroupButton->OnClick([this] { CommonUtils::ShowUntilTap(*view.GainTipTransform); });
    for (const Page& page : pages)
        Keep(page.toggle->Changed.Add([this, &page](bool on) {
            if (on) ChangeShop(page);
        }));
    Keep(EventDispatcher::Listen([this](const RefreshUpgradeShopEvent& event) {
        if (IsClosing()) return;                     // what arrives now is shown by the van
        Refresh();
        // The light marks a step that has been completed, not one that has just been ordered. It
        // shines on the item's cell, and also in the details if this item is selected.
        if (event.IsUpgrading) return;
        auto shine = [this](Node& light) {
            if (light.Active()) return;              // it shines already
            light.SetActive(true);
            Animator::PlayThen(&light, "vfx_light_appear", OwnedBy(*this, [&light] { light.SetActive(false); }));
        };
        for (Cell& cell : cells)
            if (cell.id == event.ItemId) shine(*cell.view.LightTransform);
        if (event.ItemId == selected) shine(*view.LightTransform);
    }));
    // Prices are red when the player cannot pay them, so a change of either currency has to redraw
    // them.
    Keep(EventDispatcher::Listen([this](const DiamondChangeEvent&) { Refresh(); }));
    Keep(EventDispatcher::Listen([this](const CoinChangedEvent&) { Refresh(); }));
    // While a delivery is under way, the time left, the price for finishing it and the number of
    // videos change without any event. The rest of the window needs no timer.
    Tween::Every(1, [this] { ShowDelivery(); }).On(*this);
}

void NewUpGradeUIController::Init() {
    ClientMgr& client = ClientMgr::Instance();
    // Shop() looks up its model by this id, so it has to be set before the calls below.
    mapId = client.CurrMapId();
    client.GetStorageCookUpgradeData(mapId).OpenUpgrade = false;   // the player is here, so the lobby need not suggest it
    Shop().Refresh();
    haveVideo = AdLogicManager::Instance().ShouldShowRV(video, true);
    MakeCells();
    const Lesson* lesson = NextLesson();             // at once, or the shop would open with another item and turn its pages by itself
    // A lesson's item goes before the recommended one. If there is neither, `best` is 0 and the
    // list does not glide.
    int best = lesson ? lesson->item : CommonUtils::GetRecommendCookerId(mapId);
    // Comparing the page pointers compares the places in `pages`, so this finds the first page
    // that has cells. Among equals min_element returns the first, which is the top item of that
    // page. Without cells nothing is selected.
    int first = best ? best : cells.empty() ? 0 : std::ranges::min_element(cells, {}, &Cell::page)->id;
    if (first) Select(first);
    // The guide has to wait for the gliding, or its target might still move. For a cell in the
    // third row GlideTo returns 0.55, so the wait is 0.75 s; it is never shorter than 0.5 s.
    Then(std::max(0.5f, 0.2f + (best ? GlideTo(best) : 0)), [this] { StartGuider(); });
}

// Until then no tap counts: the player may still be tapping in the lobby, or select something that the next lesson is not about.
void NewUpGradeUIController::Then(float seconds, std::function<void()> next) {
    Owner().GetOrAdd<CanvasGroup>().Interactable = false;
    Tween::After(seconds, [this, next = std::move(next)] {
        // If the window is closing by then, `next` is dropped and taps stay off, so no guide
        // starts on a window that is about to vanish.
        if (IsClosing()) return;
        Owner().Get<CanvasGroup>()->Interactable = true;
        next();
    }).On(*this);
}

// The list glides row by row to what is recommended. Returns the seconds until it is there.
float NewUpGradeUIController::GlideTo(int id) {
    auto cell = std::ranges::find(cells, id, &Cell::id);
    if (cell == cells.end()) return 0;
    // The cells may have been made in this very frame. Without a layout pass now, the sizes and
    // positions read below would not be valid yet.
    Layout::Now();
    ScrollView& list = *cell->page->scroll->Get<ScrollView>();
    const Node& content = *cell->page->content;
    // The whole division gives the row, counted from 0: with three cells per row, the cell with
    // index 7 is in row 2 and is reached in 0.45 s after the start delay.
    int row = static_cast<int>(cell->view.transform->Index()) / content.Get<GridGroup>()->CellsPerRow(content.Size().x);
    float seconds = 0.15f * static_cast<float>(row + 1);
    float to = CommonUtils::CalculateHCenterNormalizedPosition(list, *cell->view.transform).y;
    Tween::Value(list.Position().y, to, seconds, [&list](float at) { list.SetVertical(at); }).Delay(0.1f).On(list);
    return 0.1f + seconds;
}

// Grows out of the lobby's button that opens it.
void NewUpGradeUIController::PopIn() {
    // If the lobby's button does not exist at the moment, the window grows from the zero position
    // instead.
    CommonUtils::TweenOpenNew(*Panel(), *LobbyButton ? (*LobbyButton)->World() : Vec2(), 0.01f);
}

void NewUpGradeUIController::OnCloseWindow(bool) {
    ClientMgr::Instance().IsUpgradeFromFail = false; // from now on the lobby may suggest things again
    RedPointCenter::Instance().Set("newupgrade", CommonUtils::GetRecommendCookerId(mapId) != 0);
    // A scene change also closes the window. The flag and the red point above are still brought up
    // to date then, but neither an ad nor the check for arrivals may run into the change.
    if (UIManager::Instance().IsChangingScene()) return;
    // If something has arrived, the player is to see that next, so no ad is put before it.
    if (Shop().Arrived().empty()) AdLogicManager::Instance().TryShowInterstitial(InterstitialEnumeration::E_ReturnChooseScene);
    Shop().AddUpdateCheck();
}

// The model is fetched anew for each use, so the window holds no pointer to it that could become
// stale.
NewUpgradeShopModel& NewUpGradeUIController::Shop() const { return NewUpgradeManager::Instance().GetModel(mapId); }
// The result is null if nothing is selected or the item is not in the shop; functions that can be
// reached by a tap or the timer check for this.
NewUpgradeShopItemModel* NewUpGradeUIController::Selected() const { return Shop().Find(selected); }

// ---- What there is

void NewUpGradeUIController::MakeCells() {
    cells.clear();
    for (const Page& page : pages) {
        CommonUtils::DestroyAllChildren(*page.content);
        // MakeCells hides every tab first and shows it again with the first cell that goes on its
        // page.
        page.toggle->Owner().SetActive(false);       // a page without anything has no tab
    }
    // Items whose next step the player is far enough for come first, and among them those with the highest priority.
    std::vector<const NewUpgradeShopItemModel*> items;
    for (auto& item : Shop().ShopItemList) items.push_back(item.get());
    // The model's list has the highest priority last. From A, B, C, where B has to wait, reversing
    // makes C, B, A, and the partition then makes C, A, B. It must be stable, or the order by
    // priority would be lost within the two groups.
    std::ranges::reverse(items);
    std::ranges::stable_partition(items, [](auto* item) { return item->CanUp; });
    for (const NewUpgradeShopItemModel* item : items) {
        const Page& page = pages[PageOf(*item->StaticData)];
        Cell cell{{}, item->ID, &page};
        Node* node = Templates::Instance().Make(page.cell, page.content);
        if (!node || !cell.view.FindChildren(*node)) continue;
        page.toggle->Owner().SetActive(true);
        // The id is captured by value, because `cells` may move its elements while it grows.
        cell.view.Button->OnClick([this, id = cell.id] { Select(id); });
        cells.push_back(cell);
    }
    // How large the cells become depends on how many a page has, so this has to wait until all of
    // them are made.
    for (const Page& page : pages) FillPage(page);
}

// If there are only a few items, they are made larger, to fill the space of two rows.
void NewUpGradeUIController::FillPage(const Page& page) {
    GridGroup& grid = *page.content->Get<GridGroup>();
    constexpr float gap = 12, room = 476;
    Vec2 size = grid.CellSize();
    auto count = static_cast<float>(page.content->ChildCount());
    // A full row takes the width of its cells and the gaps between them; one more gap is
    // tolerated. With a width of 110, four cells count as 488 of the 500 allowed and are enlarged,
    // but five count as 610 and keep their size.
    if (count < 1 || count * (size.x + gap) > room + 2 * gap) return;
    // The new cells and the gaps between them fill the room exactly: two cells get 488 / 2 - 12 =
    // 232 each, and 232 + 12 + 232 is 476.
    grid.SetCell({(room + gap) / count - gap, 2 * size.y + gap});
    for (Cell& cell : cells) {
        if (cell.page != &page) continue;
        cell.view.NameTransform->SetActive(true);
        cell.view.IconTransform->SetScale(1.7f);
        cell.view.LevelsTransform->SetScale(1.2f);
    }
}

void NewUpGradeUIController::ChangeShop(const Page& page) {
    const auto index = static_cast<int>(&page - pages.data());
    // ChangeShop and Select call each other. Storing the index before anything else ends this:
    // when Select comes back here for the same page, there is nothing left to do.
    if (std::exchange(shopIdx, index) == index) return;
    for (const Page& each : pages) each.scroll->SetActive(&each == &page);
    page.scroll->Get<ScrollView>()->SetVertical(1);
    auto shown = std::ranges::find(cells, selected, &Cell::id);
    // When Select has turned the page, its item is on this page already and stays selected. When
    // the player has tapped a tab, the selected item is on another page, and the first one here
    // takes its place.
    if (shown != cells.end() && shown->page == &page) return;
    auto first = std::ranges::find(cells, &page, &Cell::page);
    if (first != cells.end()) Select(first->id);
}

void NewUpGradeUIController::Select(int id) {
    // This must be set before ChangeShop is called, or that would find the old item on another
    // page and select the first one of the new page instead.
    selected = id;
    auto cell = std::ranges::find(cells, id, &Cell::id);
    if (cell != cells.end()) {
        cell->page->toggle->SetQuietly(true);
        ChangeShop(*cell->page);
    }
    Refresh();
    // Refresh has just decided whether the video button is visible, so the event must come after
    // it.
    if (view.VideoButtonView.transform->Active()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, "E_UpgradeCook");
}

void NewUpGradeUIController::Refresh() {
    // The recommendation is looked up once here and handed to all cells.
    int recommended = CommonUtils::GetRecommendCookerId(mapId);
    for (Cell& cell : cells) ShowCell(cell, recommended);
    ShowDetails();
}

static std::string Picture(const NewUpgradeShopItemModel& item) {
    return fmt::format("Map{0}Atlas/Map{0}Atlas:{1}", item.Mapid, item.StaticData->Image);
}

void NewUpGradeUIController::ShowCell(Cell& cell, int recommended) {
    const NewUpgradeShopItemModel* item = Shop().Find(cell.id);
    if (!item) return;
    cell.view.IconImage->SetSprite(Picture(*item));
    cell.view.NameText->SetText(Text(item->StaticData->Name));
    int level = 0;
    for (Node* step : cell.view.LevelsTransform->Children()) {
        // Levels count from 0. An item at level 1 with MaxLevel 3 shows four steps, two of them
        // filled; at a level below 0 none is filled.
        step->SetActive(level <= item->MaxLevel);
        step->Find("Fill")->SetActive(level <= item->Level);
        ++level;
    }
    cell.view.LockTransform->SetActive(!item->CanUp);   // its next step waits for a later level
    cell.view.DeliveryTransform->SetActive(item->Sending);
    cell.view.CheckMarkTransform->SetActive(cell.id == selected);
    cell.view.RecommendTransform->SetActive(cell.id == recommended);
}

// ---- What was tapped

void NewUpGradeUIController::ShowDetails() {
    const NewUpgradeShopItemModel* item = Selected();
    if (!item) return;
    const UpgradeConfig &now = *item->StaticData, &next = *item->StaticDataNext;
    bool top = item->Level >= item->MaxLevel, sale = item->IsForSale();
    view.TitleText->SetText(Text(now.Name));
    view.PictureImage->SetSprite(Picture(*item));
    // Below level 0 the item has brought no reputation yet, so the whole value of its row is the
    // gain. Later only the difference counts: from 40 to 55 it shows +15.
    int gain = item->Level < 0 ? now.Reputation : next.Reputation - now.Reputation;
    view.ReputationGroupTransform->SetActive(gain > 0);
    view.GainText->SetText(fmt::format("+{}", gain));
    ShowProperty(view.PropertyCell1View, &UpgradeConfig::Property1Value, next.Property1Description, next.Property1Icon);
    ShowProperty(view.PropertyCell2View, &UpgradeConfig::Property2Value, next.Property2Description, next.Property2Icon);

    view.MaxLevelTransform->SetActive(top);
    view.PurchaseButtonTransform->SetActive(sale);
    // What is neither complete, for sale nor on its way is waiting for a later level of the
    // restaurant, and the text names that level.
    bool locked = !top && !sale && !item->Sending;
    view.ToUnlockTransform->SetActive(locked);
    int from = CommonUtils::GetLevelIndex(item->UnlockLevelId + next.UnlockDelay);
    if (locked) view.ToUnlockText->SetText(Text("UI_Upgrade_UnlockLvl", from));
    ShowPrices();
    ShowDelivery();
}

// CurrentText and the bar in front show the smaller of the two values. What comes next stands behind the arrow.
void NewUpGradeUIController::ShowProperty(UpgradePropertyView& property, int UpgradeConfig::*value, const std::string& term,
                                          const std::string& icon) {
    const NewUpgradeShopItemModel& item = *Selected();
    // The bars are scaled by the larger value of the first and the last level. So the scale stays
    // the same through all levels, and it also holds for a value that falls with upgrades, such as
    // a time.
    int now = item.StaticData->*value, next = item.StaticDataNext->*value, most = std::max(item.StaticData0->*value, item.StaticDataMax->*value);
    property.transform->SetActive(most > 0);
    // An item that has no such property at its first or last level does not show this cell at all.
    if (most <= 0) return;
    property.DescribeText->SetText(Text(term));
    property.IconImage->SetSprite("UICommon:" + icon);
    // Both bars begin at the same end, so the shorter one has to lie in front. If a time falls
    // from 20 to 15 with 30 as the largest value, the front bar shows 15/30 and the one behind it
    // 20/30.
    property.CurrentProgressbarSlider->Set(Ratio(std::min(now, next), most));
    property.NextProgressbarSlider->Set(Ratio(std::max(now, next), most));
    const char* unit = icon == "icon_time" ? "s" : "";
    bool falls = next < now;
    // If the value does not change, one number is enough, and NextText shows it.
    property.CurrentText->SetText(now == next ? "" : fmt::format("{}{}", std::min(now, next), unit));
    property.NextText->SetText(fmt::format("{}{}", std::max(now, next), unit));
    property.NextTipTransform->SetActive(now != next);
    // For a falling value the smaller number is the coming one, so it moves behind the arrow: 20s,
    // arrow, 15s. A rising value keeps it in front: 15, arrow, 20.
    property.CurrentTransform->SetIndex(falls ? 2 : 0);
    property.NextTipTransform->SetIndex(1);
    // The bar is animated only while the upgrade is being delivered.
    property.IncreaseAnimator->Play(!item.Sending ? "rests" : falls ? "falls" : "rises");
}

void NewUpGradeUIController::ShowPrices() {
    const UpgradeConfig& next = *Selected()->StaticDataNext;
    auto show = [](Node& pill, Label& label, int price, int owned) {
        // A currency that the step does not cost is hidden. A price that equals what the player
        // owns can be paid and is not red.
        pill.SetActive(price > 0);
        std::string text = Utils::FormatNumber(price);
        label.SetText(price > owned ? fmt::format("<color=#ED2032>{}</color>", text) : text);
    };
    show(*view.GemsTransform, *view.GemPriceText, next.Diamond, DiamondModel::Instance().DiamondNumber());
    show(*view.CoinsTransform, *view.CoinPriceText, next.Cash, CoinModel::Instance().CoinNumber());
    view.CoinIconImage->SetSprite(CommonUtils::GetCurWorldCoinImage());
}

void NewUpGradeUIController::ShowDelivery() {
    const NewUpgradeShopItemModel* item = Selected();
    if (!item) return;
    // LeftTime is in milliseconds and DeliverTime in seconds, hence the factor.
    int64_t left = item->LeftTime(), takes = item->StaticDataNext->DeliverTime * 1000;
    // `haveVideo` is a stored answer: Init asks for it, a finished video renews it and a lesson
    // may switch it off. The timer therefore does not ask the ad service each second.
    bool videos = item->Sending && haveVideo;
    view.DeliverTransform->SetActive(takes > 0 && item->Level < item->MaxLevel);
    view.DeliverBGTransform->SetActive(item->Sending);
    view.LightMaskTransform->SetActive(item->Sending);
    view.TimeText->SetText(TimeSpanExtensions::GetTimeStringByHourMinSec((item->Sending ? left : takes) / 1000));
    // This button appears where the player may be tapping for the next video.
    if (!videos && view.VideoButtonView.transform->Active()) view.ImmediatelyFinish_NoVideo_ButtonView.Button->IgnoreClicks();
    // The check above needs to know whether the video button was visible until now, so it has to
    // stay before these lines.
    view.ImmediatelyFinishButtonView.transform->SetActive(videos);
    view.VideoButtonView.transform->SetActive(videos);
    view.ImmediatelyFinish_NoVideo_ButtonView.transform->SetActive(item->Sending && !videos);
    // Either button may be the visible one, so both get the price, which falls as time passes.
    for (Label* price : {view.ImmediatelyFinishButtonView.CountText, view.ImmediatelyFinish_NoVideo_ButtonView.CountText})
        price->SetText(std::to_string(FinishPrice()));
    int64_t seconds = left / 1000, quarter = 15 * 60;
    // With 10 minutes left one video is enough. With 30 the first leaves 15, which the second
    // covers. With 40 it would leave 20, so more than two may be needed.
    view.VideoButtonView.CountText->SetText(seconds <= quarter ? "1" : seconds / 2 <= quarter ? "2" : "2+");   // the first one saves half
}

// ---- Buying

// In the delivery's last hour one diamond saves `each` seconds, before it twice as many.
int NewUpGradeUIController::FinishPrice() const {
    const NewUpgradeShopItemModel* item = Selected();
    const WorldMapConfig* map = WorldConfigManager::Instance().GetWorldMapConfig(mapId);
    // At least 1, because the value is a divisor below.
    int64_t each = std::max(1, map ? map->AccelerateFactor : 36);
    int64_t seconds = item ? item->LeftTime() / 1000 : 0;
    int64_t hour = 3600;
    auto rounded = [](int64_t number, int64_t by) { return (number + by - 1) / by; };
    // Both parts are rounded up, so a started unit costs a full diamond. With `each` at 36, one
    // minute costs 2, one hour 100, and two hours 100 + 3600 / 72 = 150. The price never rises
    // while the time runs down.
    return static_cast<int>(seconds <= hour ? rounded(seconds, each) : hour / each + rounded(seconds - hour, 2 * each));
}

static void OpenStore() { StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::Purchase, {}); }

void NewUpGradeUIController::OnBtnPurchase() {
    NewUpgradeShopItemModel* item = Selected();
    if (!item || !item->IsForSale()) return;
    // With this flag the step is paid for without charging anything and arrives at once.
    if (DebugFlags::Current().FreeUpgrades) {
        item->OnPaid();
        item->Finish(0);
        return;
    }
    // If Buy refuses, the lines below find out what is lacking. Too few diamonds lead to the
    // store; otherwise the player is offered an exchange for the missing coins.
    if (item->Buy()) {
        Sound::Instance().PlayEffect("sfx_upgrade_confirm");
        return view.PurchaseButtonButton->IgnoreClicks();    // the next step's price stands in the same place
    }
    const UpgradeConfig& next = *item->StaticDataNext;
    if (DiamondModel::Instance().DiamondNumber() < next.Diamond) return OpenStore();
    ResourceAbsentUIModel& exchange = ResourceAbsentUIModel::Instance();
    int coin = CommonUtils::GetCurWorldCoin();
    if (!exchange.CanTransition({coin})) return CommonUtils::ShowCommonTip("&key.UI_no_internet_tips");
    // If the player pays, the item comes even if this window is closed by then. If it is no longer for sale, the price is given back.
    auto paid = [map = mapId, id = selected, level = item->Level, coins = next.Cash, diamonds = next.Diamond](bool done) {
        if (!done) return;
        NewUpgradeShopItemModel* bought = NewUpgradeManager::Instance().GetModel(map).Find(id);
        // The level was noted when the player tapped. If that was 1 and the item is at 2 by now,
        // or the step is already on its way, the payment would buy something else than was shown.
        if (bought && bought->Level == level && !bought->Sending) {
            Sound::Instance().PlayEffect("sfx_upgrade_confirm");
            return bought->OnPaid();
        }
        ItemChangeReasonArgs reason{ItemChangeReason::Upgrade, std::to_string(id), std::to_string(map)};
        // Both amounts were noted with the level, so what comes back is the price of that step,
        // even if another step is next by now.
        CoinModel::Instance().AddCoin(coins, reason);
        DiamondModel::Instance().AddDiamond(diamonds, reason);
    };
    exchange.OpenAbsentTransition(coin, next.Cash, paid, next.Diamond > 0 ? DiamondReward : 0, next.Diamond);
}

void NewUpGradeUIController::OnBtnImmediatelyFinish() {
    NewUpgradeShopItemModel* item = Selected();
    // The delivery may have arrived between the drawing of the button and the tap.
    if (!item || !item->Sending) return;
    int price = FinishPrice();
    if (DiamondModel::Instance().DiamondNumber() < price) return OpenStore();
    // The price that was compared with the player's diamonds is the one that is charged, although
    // the time goes on running.
    if (item->Finish(price)) Sound::Instance().PlayEffect("sfx_upgrade_confirm");
}

// A video saves half of the time that is left, or all if that is little.
void NewUpGradeUIController::OnBtnVideo() {
    auto watched = [window = Ref(this), map = mapId, id = selected](bool whole) {
        // `window` is a reference that can turn out empty and the ids are copies, so the reward
        // reaches the item even if the player has closed the shop during the video.
        bool another = AdLogicManager::Instance().ShouldShowRV(video, true);
        NewUpgradeShopItemModel* item = whole ? NewUpgradeManager::Instance().GetModel(map).Find(id) : nullptr;
        if (item && item->Sending) {
            int64_t left = item->LeftTime();
            // With 40 minutes left this saves 20; with 10 it saves all 10, and the upgrade need
            // not wait any longer.
            int64_t saved = left < 15 * 60 * 1000 ? left : left / 2;
            item->AddTime(saved);
            AdLogicManager::ReportReward(video, {.data1 = std::to_string(saved / 1000)});
        }
        // The item has got its time by now; without a window there is just nothing to redraw.
        if (!window) return;
        window->haveVideo = another;
        window->ShowDelivery();
    };
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, "E_UpgradeCook");
    AdLogicManager::Instance().TryShowRewardedVideo(video, watched);
}

// ---- Lessons

// The lobby sends the player here until both steps are done; in the first lesson, until the first one is. They are done at once for a
// player who has bought the item already.
const NewUpGradeUIController::Lesson* NewUpGradeUIController::NextLesson() {
    using enum GuideStepEnum;
    // The table is static because the guides' callbacks keep references to its rows long after
    // this function has returned. In the first row `finish` and `leave` are the same step: there
    // the player is shown the waiting time instead of paying to shorten it.
    static constexpr Lesson lessons[] = {{1002, 22, E_NewUpgradeDrink, E_NewUpgradeDrink_1, E_NewUpgradeDrink_1, 5002, 5003, 5007, 5004},
                                         {1003, 10, E_NewUpgradeTray, E_NewUpgradeTray_0, E_NewUpgradeTray_1, 0, 5012, 5016, 5013},
                                         {1006, 21, E_NewUpgradeCooker, E_NewUpgradeCooker_0, E_NewUpgradeCooker_1, 0, 5023, 5029, 5026},
                                         {1010, 14, E_NewUpgradeDecoration, E_NewUpgradeDecoration_0, E_NewUpgradeDecoration_1, 0, 12003, 0, 0}};
    WorldGuideManager& guides = WorldGuideManager::Instance();
    auto lesson = std::ranges::find(lessons, ClientMgr::Instance().GetCurrLevelIdInCurMap(), &Lesson::level);
    // The lessons belong to the restaurant with id 1, and each to one level there. An item that
    // the shop does not have cannot be taught.
    if (mapId != 1 || lesson == std::end(lessons) || !Shop().Find(lesson->item)) return nullptr;
    // Where `finish` and `leave` are one step, `buy` alone decides, since the other is not about a
    // purchase.
    if (guides.IsFinished(lesson->buy) && (lesson->finish == lesson->leave || guides.IsFinished(lesson->finish))) return nullptr;
    // From level 1 on the player has made the purchase that the lesson asks for. Saving both steps
    // then keeps it from coming up again.
    if (Shop().Find(lesson->item)->Level < 1) return lesson;
    guides.SaveStep(lesson->buy);
    guides.SaveStep(lesson->finish);
    return nullptr;
}

void NewUpGradeUIController::StartGuider() {
    const Lesson* lesson = NextLesson();
    if (!lesson) return;
    if (lesson->finish != lesson->leave) haveVideo = false;   // it shows how diamonds speed up a delivery
    Select(lesson->item);
    // The player may have left in the middle of the lesson, after ordering the item; then it goes
    // on with the delivery.
    if (!Selected()->IsForSale()) return TeachToFinish(*lesson);
    // The lesson ends in a tap on the purchase button, which would open the store or an exchange
    // if the player could not pay.
    RefillUpgradeCost();
    if (lesson->lookText) TeachToLook(*lesson);
    else TeachToBuy(*lesson);
}

// This shares its step with the purchase that follows, so it must not save it: NextLesson would
// otherwise take the lesson as done before anything was bought.
void NewUpGradeUIController::TeachToLook(const Lesson& lesson) {
    WorldGuideData guide{.step = lesson.buy,
                         .subStep = 2,
                         .target = *view.RightDetailGroupTransform,
                         .tutorialId = lesson.lookText,
                         .isSave = false,
                         .fullClick = true};
    guide.showArrow = false;
    guide.callback = [this, &lesson] { TeachToBuy(lesson); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

void NewUpGradeUIController::TeachToBuy(const Lesson& lesson) {
    // The look at the details is sub-step 2 where there is one, so the purchase moves to 3.
    WorldGuideData guide{.step = lesson.buy,
                         .subStep = lesson.lookText ? 3 : 2,
                         .target = *view.PurchaseButtonTransform,
                         .tutorialId = lesson.buyText};
    // The tap on the guide makes the real purchase, and TeachToFinish then reads from the item
    // whether it is on its way.
    guide.callback = [this, &lesson] {
        OnBtnPurchase();
        TeachToFinish(lesson);
    };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

// What has come at once needs no speeding up.
void NewUpGradeUIController::TeachToFinish(const Lesson& lesson) {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    // The buttons have to show the state after the purchase before a guide points at one of them.
    Refresh();
    if (!Selected()->Sending) {
        // The guides that would have saved these steps are skipped, so it is done here.
        guides.SaveStep(lesson.buy);
        if (lesson.finish != lesson.leave) guides.SaveStep(lesson.finish);
        return Then(0.5f, [this, &lesson] { TeachToLeave(lesson); });   // first the player sees it shine
    }
    if (lesson.finish == lesson.leave) return TeachToWait(lesson);
    // This can be paid out only now, as the price follows from the time left. It falls while the
    // player reads, so the amount stays sufficient.
    RefillFinishCost();
    // This button is the visible one because StartGuider has switched off `haveVideo` for such
    // lessons.
    WorldGuideData guide{.step = lesson.finish, .subStep = 1, .target = *view.ImmediatelyFinish_NoVideo_ButtonView.transform,
                         .tutorialId = lesson.finishText};
    if (lesson.finishText) guide.autoClickTime = 30; // goes on if the player only reads and waits
    guide.callback = [this, &lesson] {
        OnBtnImmediatelyFinish();
        TeachToLeave(lesson);
    };
    guides.TryShowGuide(guide);
}

// Shows the player how long the delivery takes.
void NewUpGradeUIController::TeachToWait(const Lesson& lesson) {
    // Taps do not count here, and after 5 seconds it goes on by itself. The step is not saved yet,
    // because TeachToLeave still uses it for its own sub-step.
    WorldGuideData guide{.step = lesson.finish, .subStep = 1, .target = *view.DeliverTransform, .tutorialId = lesson.finishText,
                         .isSave = false, .enableClick = false, .autoClickTime = 5, .isOval = true, .showArrow = false};
    guide.callback = [this, &lesson] { TeachToLeave(lesson); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

void NewUpGradeUIController::TeachToLeave(const Lesson& lesson) {
    WorldGuideData guide{.step = lesson.leave, .subStep = 2, .target = Owner().FindBelow("CloseButton"), .tutorialId = lesson.leaveText};
    // Closing goes through the same path as without a guide, so OnCloseWindow also runs at the end
    // of a lesson.
    guide.callback = [this] { Close(); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

// If the player cannot pay for what a lesson asks them to buy, they get exactly what is missing.
void NewUpGradeUIController::RefillUpgradeCost() {
    // With a price of 300 and 250 coins the player gets 50; with 300 or more, nothing.
    int missing = Selected()->StaticDataNext->Cash - CoinModel::Instance().CoinNumber();
    if (missing > 0) CoinModel::Instance().AddCoin(missing, {ItemChangeReason::Tutorial});
}

void NewUpGradeUIController::RefillFinishCost() {
    // The same for diamonds, measured against the price for finishing at this moment.
    int missing = FinishPrice() - DiamondModel::Instance().DiamondNumber();
    if (missing > 0) DiamondModel::Instance().AddDiamond(missing, {ItemChangeReason::Tutorial});
}
