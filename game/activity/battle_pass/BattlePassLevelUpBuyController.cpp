// Coins of the pass for money, as often as he likes. What he has bought flies into the bar, where the pass shows what follows as soon
// as this window is gone.
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/config/Text.h"
#include "game/core/TextUtils.h"
#include "game/economy/EffectManager.h"
#include "game/save/StoragePasses.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/BattlePassLevelUpBuyView.h"

namespace {

class BattlePassLevelUpBuyController : public UIActivityWindow<BattlePassActivityModel, BattlePassLevelUpBuyView> {
public:
    static constexpr const char* Path = "BattlePass/BattlePassLevelUpBuy";

private:
    void PrivateAwake() override {
        ShowBundles();
        Keep(EventDispatcher::Listen<BattlePassChangedEvent>([this](const BattlePassChangedEvent&) { Fly(); }));
        if (!activity().config().bundles.empty()) activity().ReportOffer(activity().config().bundles.front().ShopItemId);
        Saved<bool>& opened = activity().storage()->IsOpenedLevelBuyUI;
        ZIRA::Instance().SendGameEvent(opened ? GameEventType::GameEventHalloweenLevelup : GameEventType::GameEventHalloweenFirstLevelup);
        opened = true;
    }
    static bool IsBeyond() { return activity().currentLevel() > activity().maxLevel(); }
    void ShowBundles() {
        view.NoteTextMesh->SetTerm(IsBeyond() ? "UI_pass_coins_chest" : "UI_pass_coins_note");
        auto cards = view.BundleViews();
        for (int place = 1; place <= static_cast<int>(cards.size()); ++place) {
            const BattlePassBundlesConfig* bundle = activity().config().BundleAt(place, activity().totalCoins());
            BattlePassBundleView& card = *cards[static_cast<size_t>(place - 1)];
            card.transform->SetActive(bundle);
            if (bundle) ShowBundle(card, *bundle);
        }
    }
    void ShowBundle(BattlePassBundleView& card, const BattlePassBundlesConfig& bundle) {
        card.NameText->SetText(Text(bundle.Name));
        card.AmountText->SetText(Utils::FormatNumber(bundle.RewardCoins));
        card.PriceText->SetText(StoreUIModel::Instance().GetPrice(bundle.ShopItemId));
        card.LevelGroupTransform->SetActive(!IsBeyond());
        card.LevelText->SetText(std::to_string(std::min(activity().CalculateLevelUpCount(bundle.RewardCoins), activity().maxLevel())));
        card.BuyButtonButton->Clicked = {};                  // it is shown anew after each purchase
        card.BuyButtonButton->OnClick([this, &bundle, icon = Ref<Node>(*card.IconTransform)] {
            bought = icon;
            activity().BuyLevelBundle(bundle);
        });
    }
    void Fly() {
        int coins = activity().totalCoins() - std::exchange(before, activity().totalCoins());
        auto* pass = UIManager::Instance().GetUIWindow<BattlePassMainUIController>("BattlePass/BattlePassMainUI");
        if (coins < 1 || IsClosing()) return;
        if (pass && bought) EffectManager::Instance().FlyBattlePassCoins(bought->World(), 0.8f, coins, &pass->battlePassIcon());
        ShowBundles();
    }

    int before = activity().totalCoins();
    Ref<Node> bought;
};
WINDOW(BattlePassLevelUpBuyController, BattlePassLevelUpBuyController::Path)

}  // namespace

void BattlePassWindows::OfferCoins() {
    if (Pass().state() == ActivityEntity::State::Running)
        UIManager::Instance().OpenWindow(BattlePassLevelUpBuyController::Path, UIWindowType::PopupTip);
}
