// The window that sells the golden ticket, the button beside a locked present that leads there, and the list of the ticket's perks.
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/config/Text.h"
#include "game/save/StoragePasses.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "views/BattlePassPerksView.h"
#include "views/BattlePassPurchaseUIView.h"
#include "views/BattlePassTipButtonView.h"

namespace {

constexpr const char *offerPath = "BattlePass/BattlePassPurchaseUI", *tipPath = "BattlePass/BattlePassTipButton",
                     *perksPath = "BattlePass/BattlePassPerks";

class BattlePassBuyController : public UIActivityWindow<BattlePassActivityModel, BattlePassPurchaseUIView> {
private:
    void PrivateAwake() override {
        const BattlePassRewardsConfig* first = activity().config().RewardsOf(0);
        view.GemsText->SetText(std::to_string(first->GoldenRewardCount));
        int energy = activity().GetGoldenTicketReward(BattlePassActivityModel::Perk::MaxEnergy);
        view.EnergyView.NameText->SetText(Text("UI_pass_gold_energy", energy));
        view.PriceText->SetText(StoreUIModel::Instance().GetPrice(activity().config().activity().GoldenTicketShopItem));
        view.PurchaseButtonButton->OnClick([] { activity().BuyGoldenTicket(); });
        view.ShadeButton->OnClick([this] { Close(); });
        view.ShadeButton->IgnoreClicks();            // a double tap doesn't close it again
        view.PerksButtonButton->OnClick([] { BattlePassWindows::ShowPerks(false); });
        BattlePassWindows::ShowWinner(*view.WinnerFigure);
        Keep(EventDispatcher::Listen<BattlePassChangedEvent>([this](const BattlePassChangedEvent&) { Celebrate(); }));
        activity().ReportOffer(activity().config().activity().GoldenTicketShopItem);
        Saved<bool>& opened = activity().storage()->IsOpenedVIPBuyUI;
        ZIRA::Instance().SendGameEvent(opened ? GameEventType::GameEventHalloweenVip : GameEventType::GameEventHalloweenFirstVip);
        opened = true;
    }
    // The pass then shows how the golden presents open.
    void Celebrate() {
        if (!activity().goldenTicketState() || std::exchange(celebrates, true)) return;
        view.PurchaseButtonButton->SetInteractable(false);
        Sound::Instance().PlayEffect("sfx_bp_getreward");
        CommonUtils::DoScale(view.WinnerFigure->Owner());
        Tween::After(1, [this] { Close(); }).On(*this);
    }
    bool celebrates = false;
};
WINDOW(BattlePassBuyController, offerPath)

class BattlePassTipController : public WindowOf<BattlePassTipButtonView> {
public:
    void PointAt(const Node& at) { view.PanelTransform->Get<TipBubble>()->PointAt(at); }

private:
    Node* BackKeyButton() const override { return &*view.PanelTransform; }   // the back key closes it, and buys nothing
    void PrivateAwake() override {
        view.BuyButtonButton->OnClick([this] {
            Close();
            BattlePassWindows::OfferTicket();
        });
    }
};
WINDOW(BattlePassTipController, tipPath)

class BattlePassBuyIllustrateController : public UIActivityWindow<BattlePassActivityModel, BattlePassPerksView> {
public:
    void Show(bool one) {
        oneByOne = one;
        if (!oneByOne) {
            Sound::Instance().PlayEffect("sfx_bp_noticeexpand");
            return;
        }
        for (Node* line : lines) line->SetActive(false);
        Run(ShowAll());
    }

private:
    using Perk = BattlePassActivityModel::Perk;

    void PrivateAwake() override {
        lines = {view.EnergyTransform, view.GuestsTransform, view.SecondsTransform};
        ShowPerk(*view.EnergyView.NameText, Perk::MaxEnergy, PassConst::PerkEnergy);
        ShowPerk(*view.GuestsView.NameText, Perk::MoreGuests, PassConst::PerkGuests);
        ShowPerk(*view.SecondsView.NameText, Perk::MoreTime, PassConst::PerkTime);
        view.Button->OnClick([this] { Next(); });
        view.Button->IgnoreClicks();                 // a double tap doesn't close it again
        BattlePassWindows::ShowWinner(*view.WinnerFigure);
    }
    static void ShowPerk(Label& label, Perk perk, PassConst text) {
        auto [without, more] = activity().GetGoldenTicketRewardCount(perk);
        label.SetText(Text(activity().GetConst(text), without, without + more));
    }
    Routine ShowAll() {
        for (Node* line : lines) {
            if (!line->Active()) Next();
            co_await Seconds(0.45f);
        }
    }
    void Next() {                                    // also called by a tap, without waiting
        auto hidden = std::ranges::find_if(lines, [](Node* line) { return !line->Active(); });
        if (oneByOne) Sound::Instance().PlayEffect(fmt::format("sfx_bpgoldenticket_getrewards_{}", hidden - lines.begin() + 1));
        if (hidden == lines.end()) return Close();
        (*hidden)->SetActive(true);
        CommonUtils::DoScale(**hidden);
    }
    void OnCloseWindow(bool) override {
        if (oneByOne) BattlePassMainUIController::Open();
    }

    std::vector<Node*> lines;
    bool oneByOne = false;
};
WINDOW(BattlePassBuyIllustrateController, perksPath)

}  // namespace

void BattlePassWindows::OfferTicket() {
    BattlePassActivityModel& pass = BattlePassActivityModel::Instance();
    if (pass.state() != ActivityEntity::State::Running || pass.goldenTicketState()) return;
    UIManager::Instance().OpenWindow(offerPath, UIWindowType::PopupTip);
}

void BattlePassWindows::ShowTicketTip(const Node& at) {
    UIManager::Instance().OpenWindow<BattlePassTipController>(tipPath, UIWindowType::PopupTip,
                                                              [&at](BattlePassTipController& tip) { tip.PointAt(at); });
}

void BattlePassWindows::ShowPerks(bool oneByOne) {
    UIManager::Instance().OpenWindow<BattlePassBuyIllustrateController>(
        perksPath, UIWindowType::PopupTip, [oneByOne](BattlePassBuyIllustrateController& window) { window.Show(oneByOne); });
}
