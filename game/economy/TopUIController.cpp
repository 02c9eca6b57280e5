#include "game/economy/TopUIController.h"

#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/sound/Sound.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

COMPONENT(TopUIController)

static PerRun<Ref<TopUIController>> flyRoot;

TopUIController* TopUIController::InsUi() { return flyRoot->Get(); }

TopUIController* TopUIController::Visible() {
    UIManager& windows = UIManager::Instance();
    if (UIWindow* front = windows.Front(); front && !front->IsClosing()) return front->Owner().GetBelow<TopUIController>(false);
    // What lies below a closing window will be visible again before anything lands.
    std::vector<std::string> above = CheckChainModel::LobbyWindows();
    UIWindow* last = windows.Front(above);
    bool returns = last && last->IsClosing();
    for (; last && last->IsClosing(); last = windows.Front(above)) above.push_back(last->WindowName());
    if (returns && last) return last->Owner().GetBelow<TopUIController>(false);
    TopUIController* lobby = InsUi();
    return lobby && lobby->Running() && (returns || CanvasGroup::InteractableAt(lobby->Owner())) ? lobby : nullptr;
}

static TopUIController* TopmostExcept(std::vector<std::string> above) {
    while (UIWindow* window = UIManager::Instance().Front(above)) {
        if (auto* bar = window->Owner().GetBelow<TopUIController>(false)) return bar;
        above.push_back(window->WindowName());
    }
    return nullptr;
}

// The lobby counts as the lowest, even if it opened last.
TopUIController* TopUIController::Topmost() {
    TopUIController* bar = TopmostExcept(CheckChainModel::LobbyWindows());
    return bar ? bar : TopmostExcept({});
}

TopUIController* TopUIController::Create(Node& parent, const BIIAPExtra& extra, bool isFlyRoot) {
    TopUIView made;
    auto* bar = made.Make(&parent) ? made.transform->Get<TopUIController>() : nullptr;
    if (bar) bar->SetData(extra, isFlyRoot);
    return bar;
}

void TopUIController::SetData(const BIIAPExtra& from, bool isFlyRoot) {
    extra = from;
    if (!isFlyRoot) return;
    if (InsUi() && InsUi() != this) return Log::Error("Rewards already fly into {}", InsUi()->Owner().Path());
    *flyRoot = this;
}

static int Balance(RewardType type) {
    if (type == RewardType::Coin) return CoinModel::Instance().CoinNumber();
    return type == RewardType::Bill ? BillModel::Instance().BillNumber() : DiamondModel::Instance().DiamondNumber();
}

void TopUIController::Created() {
    if (!view.FindChildren(Owner(), false)) return Owner().Destroy();
    view.TopDiamondUIButton->OnClick([this] { OnDiamondButtonClick(); });
    view.TopEnergyUIButton->OnClick([this] { OnClickEnergyBtn(); });
    SetCoin(CommonUtils::GetCurWorldCoin());
    for (RewardType type : {RewardType::Diamond, RewardType::Coin, RewardType::Bill}) ShowChange(type, Balance(type), 0);

    listening.push_back(EventDispatcher::Listen<DiamondChangeEvent>(
        [this](const DiamondChangeEvent& now) { ShowChange(RewardType::Diamond, now.CurrentNumber, now.ChangedNumber); }));
    listening.push_back(EventDispatcher::Listen<BillChangeEvent>(
        [this](const BillChangeEvent& now) { ShowChange(RewardType::Bill, now.CurrentNumber, now.ChangedNumber); }));
    listening.push_back(EventDispatcher::Listen<CoinChangedEvent>([this](const CoinChangedEvent& now) {
        if (now.DisEvent && now.WorldId == ClientMgr::Instance().CurrWorldId()) ShowChange(RewardType::Coin, now.CurrentNumber, now.ChangedNumber);
    }));
    listening.push_back(EventDispatcher::Listen<EnergyChangedEvent>([this](const EnergyChangedEvent& now) {
        ShowEnergy();
        if (now.ChangedNumber > 0 && !now.IsEnergyUnlimited) CommonUtils::DoScale(view.EnergyIconImage->Owner());
    }));
    ShowEnergy();
    listening.push_back(UIManager::Instance().Changed.Add([this](bool) {
        TopUIController* highest = Topmost();
        Owner().SetShown(!highest || highest == this);
    }));
}

void TopUIController::ShowBalances() {
    EnergyModel& energy = EnergyModel::Instance();
    EventDispatcher::Raise(EnergyChangedEvent{energy.IsEnergyUnlimited(), energy.EnergyNumber(), 0});
    EventDispatcher::Raise(CoinChangedEvent{ClientMgr::Instance().CurrWorldId(), CoinModel::Instance().CoinNumber(), 0, true, false});
    EventDispatcher::Raise(DiamondChangeEvent{DiamondModel::Instance().DiamondNumber(), 0});
    EventDispatcher::Raise(BillChangeEvent{BillModel::Instance().BillNumber(), 0});
}

// ---- Money

TopUIController::Pill TopUIController::Find(RewardType type) const {
    switch (type) {
        case RewardType::Diamond: return {view.DiamondsText, view.DiamondsIconImage};
        case RewardType::Coin: return {view.CoinText, view.CoinIconImage};
        case RewardType::Bill: return {view.BankNoteText, view.BankNoteIconImage};
        default: return {};
    }
}

void TopUIController::SetCoin(int rewardId) {
    if (std::string picture = CommonUtils::GetRewardImage(rewardId); !picture.empty()) view.CoinIconImage->SetSprite(picture);
}

void TopUIController::Count(RewardType type, int from, int to, float seconds) {
    auto [number, icon] = Find(type);
    if (!number) return;
    shown[type] = to;
    auto show = [number = number](int now) { number->SetText(Utils::FormatNumber(now)); };
    Tweens::Of(*number).Kill();
    show(from);
    if (from == to) return;
    Tween::Value(from, to, seconds, show).On(*number).OnComplete([icon = icon] { CommonUtils::DoScale(icon->Owner()); });
}

void TopUIController::PlayGainSound(RewardType type) {
    bool rings = type == RewardType::Diamond || type == RewardType::Bill;
    if (rings && !*Quiet) Sound::Instance().PlayEffect("sfx_gain_diamond");
}

void TopUIController::HoldBack(RewardType type, int amount) {
    if (type == RewardType::Energy) {
        flying[type] += amount;
        return ShowEnergyNumber();
    }
    Image* icon = Find(type).icon;
    if (!icon) return;
    if (amount < 0) PlayGainSound(type);
    int before = shown[type], now = std::max(0, Balance(type) - (flying[type] += amount));
    Count(type, amount > 0 ? now : std::min(before, now), now, 0.5f);
    if (amount > 0 && !icon->Owner().Parent()->Active()) {
        SetPillActive(type, true);
        shownBriefly.insert(type);
        Layout::Now();                                      // rewards are about to fly to it
    } else if (flying[type] <= 0 && shownBriefly.contains(type)) {
        Tween::After(1.5f, [this, type] {
            if (flying[type] <= 0 && shownBriefly.contains(type)) SetPillActive(type, false);
        }).On(*this);
    }
}

// Gains are counted up; what was spent disappears at once.
void TopUIController::ShowChange(RewardType type, int now, int change) {
    now = std::max(0, now - flying[type]);
    if (auto known = shown.find(type); change == 0 && known != shown.end() && known->second == now) return;   // may still be counting up
    Count(type, change > 0 ? std::min(shown[type], now) : now, now, 0.6f);
    if (change > 0) PlayGainSound(type);
}

void TopUIController::BecomeShow() {
    listening.clear();
    ticking.Kill();
    SetEnergyUIActive(false);
    HideDiamondsPlus();
    view.EnergyPlusTransform->SetActive(false);
    view.EnergyTimeTransform->SetActive(false);
    Owner().GetOrAdd<CanvasGroup>().BlocksTaps = false;
}

// The number moves to the middle of the remaining space.
void TopUIController::HideDiamondsPlus() {
    view.DiamondsPlusTransform->SetActive(false);
    Node& number = view.DiamondsText->Owner();
    number.SetOffsets(number.OffsetLow(), {-20, number.OffsetHigh().y});
}

// ---- Energy

static std::string TimeText(int64_t seconds) {
    return Utils::GetTimeString(seconds < 3600 ? "%mm:%ss" : seconds < 86400 ? "%hH%mM" : "%dD%hH", seconds);
}

void TopUIController::ShowEnergyNumber() {
    EnergyModel& energy = EnergyModel::Instance();
    int landed = std::max(0, energy.EnergyNumber() - flying[RewardType::Energy]);
    view.EnergyText->SetText(energy.IsEnergyUnlimited() ? "∞" : fmt::format("{}/{}", landed, energy.MaxEnergy()));
}

void TopUIController::ShowEnergy() {
    EnergyModel& energy = EnergyModel::Instance();
    bool unlimited = energy.IsEnergyUnlimited(), full = energy.IsEnergyFull();
    ShowEnergyNumber();
    view.EnergyTimeTransform->SetActive(unlimited || !full);
    view.EnergyMaxTransform->SetActive(!unlimited && full);
    view.EnergyPlusTransform->SetActive(unlimited || !full);
    if (!unlimited && full) return;
    auto left = [unlimited, &energy] { return unlimited ? energy.EnergyUnlimitedLeftTime() : energy.LeftAutoAddEnergyTime(); };
    ticking = CommonUtils::CountDown(*view.EnergyTimeText, left, [this] { ShowEnergy(); }, [](int64_t time) { return TimeText(time / 1000); });
}

// ---- The bar's parts

void TopUIController::SetEnergyUIActive(bool active) { view.TopEnergyUITransform->SetActive(active); }
void TopUIController::SetDiamondUIActive(bool active) { SetPillActive(RewardType::Diamond, active); }
void TopUIController::SetCoinUIActive(bool active) { SetPillActive(RewardType::Coin, active); }
void TopUIController::SetBanknoteUIActive(bool active) { SetPillActive(RewardType::Bill, active); }

void TopUIController::SetPillActive(RewardType type, bool active) {
    shownBriefly.erase(type);
    Find(type).icon->Owner().Parent()->SetActive(active);
}

Vec2 TopUIController::CoinPosition() const { return IconPosition(RewardType::Coin); }

Vec2 TopUIController::IconPosition(RewardType type) const {
    bool isEnergy = type == RewardType::Energy || type == RewardType::EnergyUnlimited;
    Image* icon = isEnergy && view.TopEnergyUITransform->Active() ? &*view.EnergyIconImage : Find(type).icon;
    return (icon ? icon : &*view.DiamondsIconImage)->Owner().World();
}

static std::map<RewardType, TopUIController::Plus::Open>& Sellers() {
    static auto* all = new std::map<RewardType, TopUIController::Plus::Open>;
    return *all;
}

TopUIController::Plus::Plus(RewardType type, Open open) {
    if (Sellers().emplace(type, open).second) return;
    fmt::print(stderr, "Two windows are registered for the plus beside rewards of type {}\n", static_cast<int>(type));
    std::abort();
}

void TopUIController::OnDiamondButtonClick() {
    BIIAPExtra from = extra;
    if (from.placement == MonetizationIAPEventPlacement{}) from.placement = MonetizationIAPEventPlacement::PlacementLobbyDiamondIndicator;
    if (from.data1.empty()) from.data1 = std::to_string(CommonUtils::GetRecommendedNextLevel());
    Sellers().at(RewardType::Diamond)(from);
}

void TopUIController::OnClickEnergyBtn() {
    if (!EnergyModel::Instance().IsEnergyFull()) Sellers().at(RewardType::Energy)(extra);
    else NoticeController::Open(*this, {.DescString = Text("&key.UI_energy_full_and_no_need_buy_text")});
}
