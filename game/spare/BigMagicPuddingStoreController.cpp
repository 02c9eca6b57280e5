#include "game/spare/BigMagicPuddingStoreController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/economy/DiamondModel.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"

static constexpr const char* path = "Common/BigMagicPuddingStore";

WINDOW(BigMagicPuddingStoreController, path)

BigMagicPuddingStoreController* BigMagicPuddingStoreController::Open(const LevelCollection& level) {
    return UIManager::Instance().OpenWindow<BigMagicPuddingStoreController>(
        path, UIWindowType::Normal, [&](BigMagicPuddingStoreController& window) { window.Init(level); });
}

void BigMagicPuddingStoreController::PrivateAwake() {
    view.BuyButtonButton->OnClick([this] { OnClickBuy(); });
}

void BigMagicPuddingStoreController::Init(const LevelCollection& level) {
    price = GameHelper::GetBoostPriceInGame(level, BoostTypeEnum::E_Candy);
    from = {.placement = MonetizationIAPEventPlacement::PlacementLevelBuyBigFood,
            .data1 = std::to_string(level.LevelId),
            .data2 = std::to_string(level.Number())};
    view.CostText->SetText(std::to_string(price));
    GameEventDispatcher::Dispatch(GamePauseEvent{});
}

void BigMagicPuddingStoreController::OnCloseWindow(bool) { GameEventDispatcher::Dispatch(GameResumeEvent{}); }

void BigMagicPuddingStoreController::OnClickBuy() {
    StoreUIModel& store = StoreUIModel::Instance();
    ItemChangeReasonArgs reason{ItemChangeReason::BuyInLevelBoost, from.data2};
    if (!DiamondModel::Instance().CostDiamond(price, reason)) return store.OpenStore(UIWindowType::Normal, StoreType::Purchase, from);
    store.AddBoostBuyCount(BoostTypeEnum::E_Candy, 1);
    store.AddBoost(BoostTypeEnum::E_Candy, 1, reason);
    Close();
}
