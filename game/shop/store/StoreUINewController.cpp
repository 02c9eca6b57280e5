#include "game/shop/store/StoreUINewController.h"

#include "engine/core/PerRun.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCook.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/SaleOffer.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/SpinController.h"
#include "game/shop/store/SpinModel.h"
#include "game/shop/store/StoreBoostItemNewController.h"
#include "game/shop/store/StoreGiftbagItemNewController.h"
#include "game/shop/store/StorePurchaseItemNewController.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "views/StoreBreviaryItemView.h"

WINDOW(StoreUINewController, StoreUINewController::Path)

void StoreUIModel::OpenStore(UIWindowType type, StoreType store, const BIIAPExtra& extra) {
    UIManager::Instance().OpenWindow<StoreUINewController>(StoreUINewController::Path, type,
                                                           [&](StoreUINewController& window) { window.Show(store, extra); });
}

static const TopUIController::Plus plus(RewardType::Diamond, [](const BIIAPExtra& from) {
    StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase, from);
});

BIIAPExtra& StoreUINewController::Extra() {
    static PerRun<BIIAPExtra> from;
    return *from;
}

void StoreUINewController::Buy(const ShopConfig& goods) { StoreUIModel::Instance().Purchase(goods.Id, Extra()); }

void StoreUINewController::ShowTag(Image& tag, Label& text, const ShopConfig& goods) {
    int kind = static_cast<int>(goods.Best_Deal);
    tag.Owner().SetActive(kind == 1 || kind == 2);
    text.SetTerm(kind == 1 ? "UI_store_tag_best" : "UI_store_tag_most");
}

void StoreUINewController::PrivateAwake() {
    view.GemsTabButton->OnClick([this] { Select(StoreType::Purchase); });
    view.BoostsTabButton->OnClick([this] { Select(StoreType::Boost); });
    view.WheelTabButton->OnClick([this] { OpenWheel(); });
    view.WheelTabTransform->SetActive(SpinModel::Instance().TablesComplete() && !ClientMgr::Instance().IsMap99);
    view.LockTransform->SetActive(!CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.FortuneWheelUnlockLevel));
    Keep(EventDispatcher::Listen([this](const RefreshPurchaseStoreEvent&) { ShowBanner(); }));

    StoreUIModel& store = StoreUIModel::Instance();
    store.FirstTimeBuySomething = false;
    store.FirstTimeOpenStore = !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_OpenStore);
    if (store.FirstTimeOpenStore) WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_OpenStore);
}

void StoreUINewController::LateStep() {
    ShowMoney();
    view.PurseTransform->SetShown(!CommonGetRewardTopController::ShowsCountersOnTop());   // rewards fly into another bar in this corner
    view.FreeBubbleTransform->SetActive(SpinController::IsFree());
}

void StoreUINewController::Show(StoreType wanted, const BIIAPExtra& from) {
    Extra() = from;
    Select(wanted == StoreType::Spin ? StoreType::Purchase : wanted);
    if (wanted == StoreType::Spin) OpenWheel();
    Run(Guide());
}

void StoreUINewController::Select(StoreType wanted) {
    if (wanted == StoreType::Giftbag || wanted == StoreType::None) wanted = StoreType::Purchase;
    if (std::exchange(tab, wanted) == wanted) return;
    auto show = [&](StoreType type, Image& button) {
        button.SetSprite(tab == type ? "StoreAtlas/StoreAtlas:shop_button_cut_1" : "StoreAtlas/StoreAtlas:shop_button_cut_2");
    };
    show(StoreType::Purchase, *view.GemsTabImage);
    show(StoreType::Boost, *view.BoostsTabImage);
    show(StoreType::Spin, *view.WheelTabImage);
    if (tab == StoreType::Purchase) FillGems();
    if (tab == StoreType::Boost) FillBoosts();
    view.BriefTransform->SetActive(tab == StoreType::Purchase && !showsAll);
    view.WholeTransform->SetActive(tab == StoreType::Purchase && showsAll);
    view.BoostsTransform->SetActive(tab == StoreType::Boost);
    view.WheelTransform->SetActive(tab == StoreType::Spin);
    Node& shelf = tab == StoreType::Boost ? *view.BoostCellsTransform : showsAll ? *view.WholeGemsTransform : *view.BriefGemsTransform;
    view.EmptyTransform->SetActive(tab != StoreType::Spin && shelf.ChildCount() == 0);
}

void StoreUINewController::ShowMoney() {
    const int kind = tab == StoreType::Spin ? CommonUtils::GetCurWorldCoin() : DiamondReward;
    view.MoneyIconImage->SetSprite(CommonUtils::GetRewardImage(kind));
    view.MoneyText->SetText(Utils::FormatNumber(CountedBalance(kind).Number));
}

// ---- The shelves, each filled when it is first seen

static std::vector<const ShopConfig*> GoodsOf(ShopProductType type) {
    std::vector<const ShopConfig*> goods;
    for (const ShopConfig& row : GameConfigManager::Instance().ShopConfigs)
        if (row.ProductType == type) goods.push_back(&row);
    return goods;
}

static void SortByPrice(std::vector<const ShopConfig*>& goods) { std::ranges::stable_sort(goods, {}, &ShopConfig::Price); }

// Pops in the cells one after the other, the first after `start` seconds. Returns the time for the next one.
static float Appear(const Node& shelf, float start) {
    if (!shelf.Active()) return start;
    for (Node* cell : shelf.Children()) {
        cell->SetScale(0.01f);
        Tween::Scale(*cell, 1, 0.25f).Ease(Ease::OutBack).Delay(start);
        start += 0.15f;
    }
    return start;
}

void StoreUINewController::FillGems() {
    StoreUIModel& store = StoreUIModel::Instance();
    std::vector<const ShopConfig*> bags = GoodsOf(ShopProductType::GiftBag), gems = GoodsOf(ShopProductType::Diamonds);
    showsAll = showsAll || StoreSaleModel::Instance().HasGemSaleLive();
    Node &bagShelf = showsAll ? *view.WholeBagsTransform : *view.BriefBagsTransform,
         &gemShelf = showsAll ? *view.WholeGemsTransform : *view.BriefGemsTransform;
    ShowBanner();
    if (gemShelf.ChildCount() > 0) return;
    bool hasGems = !gems.empty();
    if (!showsAll) {                                 // a full row of each, or none
        for (auto [list, row] : {std::pair(&bags, 2u), std::pair(&gems, 3u)}) {
            store.GetShowShopItemsByOrder(*list);
            list->resize(list->size() < row ? 0 : row);
        }
    }
    SortByPrice(bags);
    if (showsAll) std::ranges::reverse(bags);        // the largest ones first
    SortByPrice(gems);
    for (const ShopConfig* bag : bags) StoreGiftbagItemNewController::Create(bagShelf, *bag);
    for (const ShopConfig* pack : gems) StorePurchaseItemNewController::Create(gemShelf, *pack);
    StoreBreviaryItemView more;
    if (!showsAll && hasGems && more.Make(&gemShelf)) more.Button->OnClick([this] { ShowAllGoods(); });
    fillSeconds = Appear(gemShelf, Appear(bagShelf, 0));
    if (StoreSaleModel::Instance().HasGemSaleLive() && bagShelf.Active() && !gems.empty()) Run(GlideToGems());
}

// During a gem sale, scrolls on from the bags to the gems.
Routine StoreUINewController::GlideToGems() {
    co_await Seconds(fillSeconds + 0.8f);
    ScrollView& list = *view.ListScrollRect;
    float to = CommonUtils::CalculateHCenterNormalizedPosition(list, *view.WholeGemsTransform->Child(0)).y;
    auto scroll = [&list](float at) {
        if (!list.Dragging()) list.SetVertical(at);
    };
    Tween::Value(list.Position().y, to, 0.5f, scroll).On(*this);
}

void StoreUINewController::ShowAllGoods() {
    showsAll = true;
    tab = StoreType::None;
    Select(StoreType::Purchase);
}

// Shows the banner of a running sale. While the pack for new chefs is on sale, the bags are hidden.
void StoreUINewController::ShowBanner() {
    StoreSaleModel::Sale sale = StoreSaleModel::Instance().GetDisplayItem();
    view.BannerTransform->SetActive(sale != nullptr);
    bool onlyGems = StoreSaleModel::Instance().GetNewRovaItem() != nullptr;
    view.ListTransform->SetHeight(onlyGems ? 413 : sale ? 451 : 615);
    view.WholeBagsTransform->SetActive(!onlyGems);
    view.CounterTransform->SetActive(onlyGems);
    ShowTimeLeft(*view.TimerTransform, *view.TimeLeftText, sale ? sale->ShownEnd() : StoreSaleConfigModel::Never,
                 [] { EventDispatcher::Raise(RefreshPurchaseStoreEvent{}); });
}

void StoreUINewController::FillBoosts() {
    if (view.BoostCellsTransform->ChildCount() > 0) return;
    for (const BoostConfig& boost : GameConfigManager::Instance().BoostConfigs)
        if (boost.CanBuy == 1) StoreBoostItemNewController::Create(*view.BoostCellsTransform, boost);
}

void StoreUINewController::OpenWheel() {
    int level = GameConfigManager::Instance().GlobalConfig.FortuneWheelUnlockLevel;
    if (!CommonUtils::IsOpenFrom(level))
        return TipBoxController::ShowTipMsg(Text("UI_store_FortuneWheel_UnlockInfo", CommonUtils::GetLevelIndex(level)), *view.WheelTabTransform);
    if (!wheel) wheel = &view.WheelTransform->Find("Panel")->Add<SpinController>();
    Select(StoreType::Spin);
}

// Introduces the shop on the first visit. Then points to the wheel if the player has never turned it: the lobby may have sent them to it.
Routine StoreUINewController::Guide() {
    if (!WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_BoostStore)) co_await Seconds(fillSeconds);
    WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_BoostStore, .target = *view.transform, .callback = [] {},
                                                .tutorialId = 14001, .showMask = false, .showArrow = false});
    co_await Until([] { return !WorldGuideManager::Instance().IsRunning(); });
    if (!SpinController::IsNew()) co_return;
    co_await Seconds(0.38f);
    WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_Spin, .subStep = 2, .target = *view.WheelTabTransform,
                                                .callback = [this] { GuideToTurn(); }, .tutorialId = 15002, .isSave = false});
}

void StoreUINewController::GuideToTurn() {
    OpenWheel();
    WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_Spin, .subStep = 3, .target = wheel->Owner().Find("ButtonGroup/OneButton"),
                                                .callback = [this] { wheel->Turn(1); }, .tutorialId = 15003,
                                                .isOval = true});   // a circle would include the button for five turns
}

// ---- Closing

// Only from the gems, and not if other windows are open that the videos would close.
bool StoreUINewController::MayOfferVideo() const {
    std::vector<std::string> open = CheckChainModel::LobbyWindows();
    open.emplace_back(Path);
    return tab == StoreType::Purchase && UIManager::Instance().OnlyThisUI(open);
}

void StoreUINewController::Close() {
    if (IsClosing()) return;
    if (tab == StoreType::Purchase) ++PlayerSave().OpenStoreTimesWithoutPayment;
    UIWindow::Close();
}

void StoreUINewController::OnCloseWindow(bool) {
    if (IsClosing() && MayOfferVideo()) EventDispatcher::Raise(StoreLeftEvent{});   // the player has left, and nothing else has closed it
    StoreUIModel& store = StoreUIModel::Instance();
    if (std::exchange(store.FirstTimeOpenStore, false))
        ZIRA::Instance().SendGameEvent(store.FirstTimeBuySomething ? GameEventType::GameEventGuideClickToLeave
                                                                   : GameEventType::GameEventGuideClickToLeaveWithoutPurchasing);
}
