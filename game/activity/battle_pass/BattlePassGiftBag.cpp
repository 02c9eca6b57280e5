// Last call: in the season's last days coins are sold for less, together with the ticket if the player has none.
#include "engine/motion/Figure.h"
#include "engine/ui/Label.h"
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityButton.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "views/BattlePassGiftBagUIView.h"
#include "views/BattlePassPurchaseButtonView.h"

namespace {

bool EnableGiftBag() {
    return Pass().state() == ActivityEntity::State::Running &&
           Pass().GetActivityLeftTime() <= static_cast<int64_t>(Pass().config().GetNumber(PassConst::GiftDays)) * GameDay::day;
}

// Chosen by the coins collected in the season, from the bags with or without a ticket. Players with more coins than any bag is meant for
// get the largest.
const BattlePassBundlesConfig* GetBundleConfig() {
    bool ticket = Pass().goldenTicketState();
    int first = ticket ? 17 : 11;
    int last = ticket ? 21 : 16;
    int coins = Pass().totalCoins();
    const BattlePassBundlesConfig* largest = nullptr;
    for (int id = first; id <= last; ++id) {
        const BattlePassBundlesConfig* bag = FindRow(Pass().config().bundles, id, &BattlePassBundlesConfig::Id);
        if (bag && bag->IsFor(coins)) return bag;
        if (bag) largest = bag;
    }
    return largest && coins > largest->CoinRange[1] ? largest : nullptr;
}

// What it saves, compared with the ticket and coins alone.
std::string Discount() { return Text("UI_sale_off", Pass().goldenTicketState() ? 40 : 60); }

bool ShowGiftButton() { return EnableGiftBag() && PlayerSave().BuyBattlePassGift != 1 && GetBundleConfig(); }

class BattlePassGiftBagUIController : public UIActivityWindow<BattlePassActivityModel, BattlePassGiftBagUIView> {
public:
    static constexpr const char* Path = "BattlePass/BattlePassGiftBagUI";

private:
    bool StaysOpen() const override { return EnableGiftBag(); }
    void PrivateAwake() override {
        const BattlePassBundlesConfig& bag = *GetBundleConfig();
        bool ticket = !Pass().goldenTicketState();
        BattlePassWindows::ShowWinner(*view.WinnerFigure);
        for (Node* part : {&*view.GoldTicketTransform, &*view.AddTransform}) part->SetActive(ticket);
        view.DiscountText->SetText(Discount());
        view.CountTextText->SetText(fmt::format("X{}", bag.RewardCoins));
        view.PriceText->SetText(StoreUIModel::Instance().GetPrice(bag.ShopItemId));
        view.PurchaseButtonButton->OnClick([this, &bag] {
            Close();
            Pass().BuyLevelBundle(bag, [] { BattlePassMainUIController::Open(); });   // it shows what was bought
        });
        CommonUtils::CountDown(*view.TimeText, [] { return Pass().GetActivityLeftTime(); });
    }
};
WINDOW(BattlePassGiftBagUIController, BattlePassGiftBagUIController::Path)

// Players who have ever bought a bag are led to the pass instead.
bool Open() {
    if (!EnableGiftBag()) return false;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventHalloweenPumpkin);
    if (PlayerSave().BuyBattlePassGift == 1) return BattlePassMainUIController::Open();
    return GetBundleConfig() && UIManager::Instance().OpenWindow(BattlePassGiftBagUIController::Path, UIWindowType::Normal);
}

class BattlePassGiftButtonController : public ActivityButtonOf<BattlePassPurchaseButtonView> {
public:
    static bool Shown() { return ShowGiftButton(); }

private:
    void PrivateAwake() override { view.Button->OnClick([] { Open(); }); }
    void Refresh() override {
        bool coinsOnly = Pass().goldenTicketState();
        view.IconImage->SetSprite(coinsOnly ? "BattlePassAtlas:pass_kettle" : "BattlePassAtlas:ticket");
        view.WordTextMesh->SetText(coinsOnly ? Discount() : Text("UI_pass_gold"));
    }
};
ACTIVITY_BUTTON(BattlePassGiftButtonController, 10, "BattlePass/BattlePassPurchaseButton")

}  // namespace

// Once a day in the season's last days.
CHECK_STEP(CheckBattlePassGift) {
    Saved<uint64_t>& last = PlayerSave().LastPopGiftDate;
    if (!EnableGiftBag() || GameDay::IsToday(static_cast<int64_t>(last.Get()))) return false;
    last = static_cast<uint64_t>(GameDay::Now());
    return Open();
}
