#include "game/economy/TopUIController.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/sound/Sound.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/economy/Arriving.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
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

static PerRun<std::vector<TopUIController*>> bars;           // those on active nodes, the latest one last

// Only the topmost bar is shown, so that each number is there once. The lobby counts as the lowest, even if it opened last.
static void ShowTopmost() {
    auto height = [](const TopUIController* bar) {
        const Canvas* place = Canvas::Of(bar->Owner());
        return std::tuple(bar != TopUIController::InsUi(), place ? place->LayerIndex() : 0, place ? place->Order() : 0);
    };
    TopUIController* highest = nullptr;
    for (TopUIController* bar : *bars)
        if (!highest || height(bar) >= height(highest)) highest = bar;
    for (TopUIController* bar : *bars) bar->Owner().SetShown(bar == highest);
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

void TopUIController::Created() {
    if (!view.FindChildren(Owner(), false)) return Owner().Destroy();
    view.TopDiamondUIButton->OnClick([this] { OnDiamondButtonClick(); });
    view.TopEnergyUIButton->OnClick([this] { OnClickEnergyBtn(); });
    SetCoin(CommonUtils::GetCurWorldCoin());
}

void TopUIController::OnEnabled() {
    bars->push_back(this);
    ShowTopmost();
}

// Only now does its window have its place in front of the others.
void TopUIController::Started() { ShowTopmost(); }

void TopUIController::OnDisabled() {
    std::erase(*bars, this);
    ShowTopmost();
}

// Whatever was booked, shown or spent in this frame, in whatever order.
void TopUIController::LateStep() {
    ShowMoney(RewardType::Diamond, DiamondReward);
    ShowMoney(RewardType::Coin, coin);
    ShowMoney(RewardType::Bill, BillReward);
    ShowEnergy();
    auto over = std::ranges::find_if(shownUntil, [](const auto& each) { return each.second < Clock::Instance().Time(); });
    if (over != shownUntil.end()) SetPillActive(over->first, false);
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
    coin = rewardId;
    if (std::string picture = CommonUtils::GetRewardImage(rewardId); !picture.empty()) view.CoinIconImage->SetSprite(picture);
}

// Of several bars, only the topmost is shown, and sounds.
void TopUIController::ShowMoney(RewardType type, int rewardId) {
    const Counting money = CountedBalance(rewardId);
    auto [number, icon] = Find(type);
    number->SetText(Utils::FormatNumber(money.Number));
    if (money.Ends) CommonUtils::DoScale(icon->Owner());
    if (money.Begins && type != RewardType::Coin && Owner().Shown() && !*Quiet) Sound::Instance().PlayEffect("sfx_gain_diamond");
}

void TopUIController::Expect(RewardType type, float seconds) {
    Image* icon = Find(type).icon;
    if (!icon || (icon->Owner().Parent()->Active() && !shownUntil.contains(type))) return;
    SetPillActive(type, true);
    shownUntil[type] = Clock::Instance().Time() + seconds + 2;   // counts, and can be read
    Layout::Now();
}

void TopUIController::BecomeShow() {
    isForShow = true;
    SetEnergyUIActive(false);
    HideDiamondsPlus();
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

void TopUIController::ShowEnergy() {
    const EnergyModel& energy = EnergyModel::Instance();
    const int unlimited = ShownBalance(EndlessEnergyReward);
    view.EnergyText->SetText(ShownEnergy());
    if (CountedBalance(EnergyReward).Begins && !unlimited) CommonUtils::DoScale(view.EnergyIconImage->Owner());
    const bool full = !unlimited && energy.IsEnergyFull(), waits = !full && !isForShow;
    view.EnergyMaxTransform->SetActive(full);
    view.EnergyTimeTransform->SetActive(waits);
    view.EnergyPlusTransform->SetActive(waits);
    if (waits) view.EnergyTimeText->SetText(TimeText(unlimited ? unlimited : std::max<int64_t>(0, energy.LeftAutoAddEnergyTime() / 1000)));
}

// ---- The bar's parts

void TopUIController::SetEnergyUIActive(bool active) { view.TopEnergyUITransform->SetActive(active); }
void TopUIController::SetDiamondUIActive(bool active) { SetPillActive(RewardType::Diamond, active); }
void TopUIController::SetCoinUIActive(bool active) { SetPillActive(RewardType::Coin, active); }
void TopUIController::SetBanknoteUIActive(bool active) { SetPillActive(RewardType::Bill, active); }

void TopUIController::SetPillActive(RewardType type, bool active) {
    shownUntil.erase(type);
    Find(type).icon->Owner().Parent()->SetActive(active);
}

Vec2 TopUIController::CoinPosition() const { return IconPosition(RewardType::Coin); }

// What has no counter of its own flies to the gems, or where these are hidden, as above the wheel, to the coins.
Vec2 TopUIController::IconPosition(RewardType type) const {
    bool isEnergy = type == RewardType::Energy || type == RewardType::EnergyUnlimited;
    Image* icon = isEnergy && view.TopEnergyUITransform->Active() ? &*view.EnergyIconImage : Find(type).icon;
    if (!icon) icon = view.DiamondsIconImage->Owner().Parent()->Active() ? &*view.DiamondsIconImage : &*view.CoinIconImage;
    return icon->Owner().World();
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
