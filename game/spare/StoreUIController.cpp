#include "game/spare/StoreUIController.h"

#include "engine/core/Random.h"
#include "engine/ui/Controls.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/shop/SaleOffer.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreBoostItemNewController.h"
#include "game/shop/store/StoreGiftbagItemNewController.h"
#include "game/shop/store/StorePurchaseItemNewController.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/spare/RewardVideoController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

WINDOW(StoreUIController, StoreUIController::Path)

StoreUIController* StoreUIController::Open(const BIIAPExtra& extra, UIWindowType type, StoreType tab) {
    return UIManager::Instance().OpenWindow<StoreUIController>(Path, type, [&](StoreUIController& window) {
        StoreUINewController::Extra() = extra;
        window.Show(tab == StoreType::Purchase || tab == StoreType::Boost ? tab : StoreType::Giftbag);
        window.ShowSale();
        window.Run(window.CheckItemStorGuider());
    });
}

void StoreUIController::PrivateAwake() {
    struct {
        Toggle& tab;
        StoreType type;
    } tabs[] = {{*view.GemsTabToggle, StoreType::Purchase},
                {*view.BoostsTabToggle, StoreType::Boost},
                {*view.BagsTabToggle, StoreType::Giftbag}};
    for (auto& [tab, type] : tabs)
        Keep(tab.Changed.Add([this, type = type](bool on) {
            if (on) Show(type);
        }));
    Keep(EventDispatcher::Listen<RefreshPurchaseStoreEvent>([this](const RefreshPurchaseStoreEvent&) { ShowSale(); }));
    SceneType scene = SceneFsm::Instance().GetCurrSceneType();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventOpenShop, scene == SceneType::World ? "lobby" : scene == SceneType::Game ? "level" : "");
}

void StoreUIController::Show(StoreType tab) {
    if (std::exchange(tableType, tab) == tab) return;
    (tab == StoreType::Purchase ? view.GemsTabToggle : tab == StoreType::Boost ? view.BoostsTabToggle : view.BagsTabToggle)->SetQuietly(true);
    view.GemsTransform->SetActive(tab == StoreType::Purchase);
    view.BoostsTransform->SetActive(tab == StoreType::Boost);
    view.BagsTransform->SetActive(tab == StoreType::Giftbag);
    LoadItems();
}

// Each tab is filled when it is first seen.
void StoreUIController::LoadItems() {
    const GameConfigManager& tables = GameConfigManager::Instance();
    if (tableType == StoreType::Purchase && view.GemCellsTransform->ChildCount() == 0) {
        for (const ShopConfig& row : tables.ShopConfigs)
            if (row.ProductType == ShopProductType::Diamonds) StorePurchaseItemNewController::Create(*view.GemCellsTransform, row);
    } else if (tableType == StoreType::Boost && view.BoostCellsTransform->ChildCount() == 0) {
        for (const BoostConfig& row : tables.BoostConfigs)
            if (row.CanBuy == 1) StoreBoostItemNewController::Create(*view.BoostCellsTransform, row);
    } else if (tableType == StoreType::Giftbag && view.BagCellsTransform->ChildCount() == 0) {
        Run(CreateGiftbagItems());
    }
}

Routine StoreUIController::CreateGiftbagItems() {
    constexpr int atOnce = 4;
    int made = 0;
    for (const ShopConfig& row : GameConfigManager::Instance().ShopConfigs) {
        if (row.ProductType != ShopProductType::GiftBag) continue;
        if (made++ >= atOnce) co_await Seconds(0.5f);
        StoreGiftbagItemNewController::Create(*view.BagCellsTransform, row);
    }
}

void StoreUIController::ShowSale() {
    StoreSaleModel::Sale sale = StoreSaleModel::Instance().GetDisplayItem();
    ShowTimeLeft(*view.TimerTransform, *view.TimeLeftText, sale ? sale->ShownEnd() : StoreSaleConfigModel::Never,
                 [] { EventDispatcher::Raise(RefreshPurchaseStoreEvent{}); });
}

Routine StoreUIController::CheckItemStorGuider() {
    co_await Seconds(1);
    if (tableType == StoreType::Boost || !StoreUIModel::Instance().IsBoostFreeBuy(BoostTypeEnum::E_SuperCook)) co_return;
    WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_BoostStore, .subStep = 2, .target = *view.BoostsTabTransform,
                                                .callback = [this] { Show(StoreType::Boost); }, .isSave = false});
}

// A player who leaves without buying may be offered something for a video, or for inviting a friend.
void StoreUIController::Close() {
    if (!IsOpen() || IsClosing()) return;
    bool looked = tableType != StoreType::Boost && !ClientMgr::Instance().IsInGame();
    UIWindow::Close();
    if (!looked) return;
    ++PlayerSave().OpenStoreTimesWithoutPayment;
    constexpr auto video = RewardedVideoPositionEnum::E_CloseStore;
    if (AdLogicManager::Instance().ShouldShowRV(video, true))
        RewardVideoController::Open(Random::Instance().Below(0, 100) > 59, video);
}
