// Sells coins of the pass for money, as often as the player likes. Bought coins fly into the bar, which fills at once; the track follows as
// soon as this window has closed.
#include "engine/draw/Canvas.h"
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/config/Text.h"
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
    static bool IsBeyondLastLevel() { return activity().currentLevel() > activity().maxLevel(); }
    // The cards keep their bundles, even if a purchase would lead to others: no price changes under the player's finger.
    void ShowBundles() {
        for (int place = 1; BattlePassBundleView* card : view.BundleViews()) {
            const BattlePassBundlesConfig* bundle = activity().config().BundleAt(place++, activity().totalCoins());
            card->transform->SetActive(bundle);
            if (!bundle) continue;
            sold.emplace_back(card, bundle->RewardCoins);
            card->NameText->SetText(Text(bundle->Name));
            card->AmountText->SetText(Utils::FormatNumber(bundle->RewardCoins));
            card->PriceText->SetText(StoreUIModel::Instance().GetPrice(bundle->ShopItemId));
            card->BuyButtonButton->OnClick([this, bundle, icon = Ref<Node>(*card->IconTransform)] {
                bought = icon;
                activity().BuyLevelBundle(*bundle);
            });
        }
        ShowLevels();
    }
    void ShowLevels() {
        view.NoteTextMesh->SetTerm(IsBeyondLastLevel() ? "UI_pass_coins_chest" : "UI_pass_coins_note");
        for (auto& [card, coins] : sold) {
            for (Node* part : {&*card->ArrowTransform, &*card->BadgeTransform}) part->SetActive(!IsBeyondLastLevel());
            card->ChestTransform->SetActive(IsBeyondLastLevel());
            int level = std::min(activity().CalculateLevelUpCount(coins), activity().maxLevel());
            bool isRound = level % 5 == 0;               // looks as on the track
            card->BadgeImage->SetSprite(isRound ? "BattlePassAtlas:ui_battlePass_image_Level_05" : "UICommon:medal_1");
            card->LevelText->SetText(std::to_string(level));
            card->LevelText->SetTint(Color::FromHex(isRound ? "ffffff" : "5b3a29"));
        }
    }
    void Fly() {
        int coins = activity().totalCoins() - std::exchange(before, activity().totalCoins());
        if (coins > 0 && !IsClosing()) Run(ShowNewCoins(coins));
    }
    // The player can't buy more until the coins have been counted.
    Routine ShowNewCoins(int coins) {
        Ref<BattlePassMainUIController> pass = UIManager::Instance().GetUIWindow<BattlePassMainUIController>(BattlePassMainUIController::Path);
        CanvasGroup& input = Owner().GetOrAdd<CanvasGroup>();
        if (pass && bought) {
            constexpr float seconds = 1.2f;
            input.Interactable = false;
            EffectManager::Instance().FlyBattlePassCoins(bought->World(), seconds, coins, &pass->battlePassIcon());
            co_await Seconds(seconds);
            if (pass) pass->ShowCoins();
            auto counted = [pass] { return !pass || !pass->IsCountingCoins(); };
            co_await Until(counted);
            input.Interactable = true;
        }
        ShowLevels();
        if (activity().state() != ActivityEntity::State::Running) Close();
    }

    int before = activity().totalCoins();
    std::vector<std::pair<BattlePassBundleView*, int>> sold;   // each card with the coins that it sells
    Ref<Node> bought;
};
WINDOW(BattlePassLevelUpBuyController, BattlePassLevelUpBuyController::Path)

}  // namespace

void BattlePassWindows::OfferCoins() {
    if (Pass().state() == ActivityEntity::State::Running)
        UIManager::Instance().OpenWindow(BattlePassLevelUpBuyController::Path, UIWindowType::PopupTip);
}
