#include "game/level/kitchen/TableComponent.h"

#include "engine/core/Clock.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/config/MapConfigSet.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/GameUIController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"

Node* TableComponent::GoldRootTs() const { return Owner().Find("Gold"); }

void TableComponent::Init(int number, LevelCollection& context) {
    level = &context;
    seatIndex = number;
    seatName = fmt::format("Seat{}", number);
    BaseAreaId = 0;
    Node* gold = GoldRootTs();
    DishgoldTs = gold ? gold->Find("Dishgold") : nullptr;
    level->DeskCtr->BindResponseArea(Owner().Name(), *this, 0);
    Reset();
}

void TableComponent::Reset() {
    Clear();
    Customer = nullptr;
}

void TableComponent::Clear() {
    DishgoldValue = TipValue = 0;
    if (Node* gold = GoldRootTs()) gold->SetActive(false);
    if (CoinEffect) CoinEffect->SetActive(false);
    CoinEffect = {};
}

// ---- Money

void TableComponent::SetGold(int gold, int tip) {
    DishgoldValue += gold;
    TipValue += tip;
    GoldTime = static_cast<float>(Clock::Instance().Time());
    if (Node* lies = GoldRootTs()) lies->SetActive(true);
}

void TableComponent::CollectGold() {
    if (DishgoldValue + TipValue <= 0 || !Customer) return;
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::CollectDishGold, .ParamId = seatIndex});
    GameEventDispatcher::Dispatch(CollectGoldEvent{Customer});
}

void TableComponent::OnStroke(Vec2 from, Vec2 to) {
    Node* gold = GoldRootTs();
    Vec2 start, end;
    if (!gold || !gold->Active() || !Screen::Instance().ToNode(*gold, from, start) || !Screen::Instance().ToNode(*gold, to, end)) return;
    constexpr float step = 50;                       // a quick finger may jump over the money between two frames
    int steps = 1 + static_cast<int>((end - start).Length() / step);
    for (int i = 0; i <= steps; ++i)
        if (gold->Rect().Contains(Lerp(start, end, static_cast<float>(i) / static_cast<float>(steps)))) return CollectGold();
}

void TableComponent::OnCollectGold() {
    if (Customer && Customer->OrderController && Customer->OrderController->IsFinish()) Customer = nullptr;
    Clear();
}

// ---- Serving

bool TableComponent::OnBtnClick(bool doScale) {
    if (DishgoldValue + TipValue > 0) {
        CollectGold();
        return false;
    }
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::TouchTable, .ParamId = seatIndex});
    return BaseComponent::OnBtnClick(doScale);
}

std::vector<Node*> TableComponent::MovingParts() const {
    if (!Customer || !Customer->OrderController) return {};
    return CommonUtils::FindDoScaleChildren(Customer->OrderController->Owner());
}

bool TableComponent::Precheck_OnBtnEvent() const {
    MasterComponent* chef = MasterComponent::Instance();
    return chef && std::ranges::any_of(chef->GetPlateComponents("Customer"), [this](const PlateComponent* hand) {
        const FoodConfig* food = level->MapConfigSet->GetFoodConfigByFoodId(hand->CurrentFoodId);
        return food && (FoodHelper::CheckIsMysticalFood(*food) || level->CustomerMgr->GetMatchOrderByFoodId(food->Id, seatName));
    });
}

bool TableComponent::OnBtnEvent() {
    MasterComponent* chef = MasterComponent::Instance();
    if (!chef) return false;
    auto serve = [this](PlateComponent& hand, bool mystery) {
        const FoodConfig* food = level->MapConfigSet->GetFoodConfigByFoodId(hand.CurrentFoodId);
        return food && FoodHelper::CheckIfCanProvide(*food) && FoodHelper::CheckIsMysticalFood(*food) == mystery &&
               level->DeskCtr->ProvideFoodToCustomer(food->Id, hand, seatName);
    };
    bool served = false;
    for (PlateComponent* hand : chef->GetPlateComponents("Customer"))
        if (serve(*hand, false)) {
            hand->Reset();
            served = true;
        }
    if (served) return true;
    // A mystery food becomes all that the guest still waits for.
    for (PlateComponent* hand : chef->GetPlateComponents("Customer")) {
        if (!serve(*hand, true)) continue;
        while (serve(*hand, true)) {}
        hand->Reset();
        if (level->GameUICtr) level->GameUICtr->ReturnMysticalFood();
        GameEventDispatcher::Dispatch(UseBoostEvent{BoostTypeEnum::E_MysticalFood});
        return true;
    }
    return false;
}

// ---- The bin

void DustbinComponent::Init(LevelCollection& context) {
    level = &context;
    level->DeskCtr->BindResponseArea(Owner().Name(), *this, 0);
}

bool DustbinComponent::OnBtnEvent() {
    MasterComponent* chef = MasterComponent::Instance();
    if (!chef) return false;
    for (PlateComponent* hand : chef->GetPlateComponents("Dustbin")) {
        const FoodConfig* food = level->MapConfigSet->GetFoodConfigByFoodId(hand->CurrentFoodId);
        if (!food || !hand->DropFood()) continue;
        if (Node* lid = Owner().Find("Dustbin_open")) {
            lid->SetActive(true);
            Tween::After(0.3f, [lid] { lid->SetActive(false); }).On(*lid);
        }
        if (!FoodHelper::CheckIsMysticalFood(*food)) Charge(FoodHelper::GetFoodPrice(*level, food->Id));
        else if (level->GameUICtr) level->GameUICtr->ReturnMysticalFood();
        return true;
    }
    return false;
}

// Prices of foods thrown away in quick succession are shown together.
void DustbinComponent::Charge(int price) {
    if (price <= 0) return;                          // raw and burnt food costs nothing
    level->LevelResult->AddCoins(-price);
    if (prices.empty()) Tween::After(0.2f, [this] { ShowPrices(); }).On(*this);
    prices += fmt::format("{}{}", prices.empty() ? "" : "\n", -price);
}

void DustbinComponent::ShowPrices() {
    std::string lines = std::exchange(prices, {});
    Node* model = Owner().Find("DustbinText");
    if (!model) return;
    Node& text = model->Copy(&Owner());
    text.SetActive(true);
    if (Label* label = text.Get<Label>()) label->SetText(lines);
    Tween::MoveAnchored(text, text.Anchored() + Vec2{0, 40}, 2);
    Tween::After(2, [&text] { text.Destroy(); }).On(text);
}
