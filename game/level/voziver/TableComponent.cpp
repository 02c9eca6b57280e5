/*
 * Serves guests from the chef's hands, keeps the money they leave on the table, and empties hands
 * into the bin. Money comes in through SetGlod; CollectGold only announces that it is taken, and
 * OnCollectGold then clears it. Serving offers each hand to the guest at this seat through
 * DeskController and turns to a mystery food only if no ordinary food was wanted. Throwing food
 * away costs its price, except for a mystery food, which is given back.
 */
#include "game/level/voziver/TableComponent.h"

#include "engine/core/Clock.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "game/config/MapConfigSet.h"
#include "game/config/ItemTables.h"
#include "game/guide/tutorial/GuideGameEvent.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/voziver/DeskController.h"
#include "game/level/voziver/FoodHelper.h"
#include "game/level/voziver/PlateComponent.h"
#include "game/level/windows/GameUIController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"

Node* TableComponent::Gold() const { return Owner().Find("Gold"); }

void TableComponent::Init(int number, LevelCollection& context) {
    level = &context;
    seatName = fmt::format("Seat{}", number);
    BaseAreaId = 0;
    Node* gold = Gold();
    DishgoldTs = gold ? gold->Find("Dishgold") : nullptr;
    // A finger that passes over the money takes it.
    if (gold) CommonUtils::AddEventTrigger(*gold, PointerKind::Enter, [this](PointerEvent&) { CollectGold(); });
    level->DeskCtr->BindResponseArea(Owner().Name(), *this, 0);
    Reset();
}

void TableComponent::Reset() {
    Clear();
    Customer = nullptr;
}

void TableComponent::Clear() {
    DishgoldValue = TipValue = 0;
    if (Node* gold = Gold()) gold->SetActive(false);
    if (CoinEffect) CoinEffect->SetActive(false);
    CoinEffect = {};
}

// ---- Money

void TableComponent::SetGlod(int gold, int tip) {
    // Added up, so a second payment before the first is collected loses nothing.
    DishgoldValue += gold;
    TipValue += tip;
    GoldTime = static_cast<float>(Clock::Instance().Time());
    if (Node* lies = Gold()) lies->SetActive(true);
}

void TableComponent::CollectGold() {
    // The amounts stay until OnCollectGold, so whoever handles the event can still read them.
    if (DishgoldValue + TipValue <= 0 || !Customer) return;
    GameEventDispatcher::Dispatch(CollectGoldEvent{Customer});
}

void TableComponent::OnCollectGold() {
    // A guest with an unfinished order stays known, since CollectGold needs him for the next
    // payment.
    if (Customer && Customer->OrderController && Customer->OrderController->IsFinish()) Customer = nullptr;
    Clear();
}

// ---- Serving

bool TableComponent::OnBtnClick(bool doScale) {
    // Money goes first: such a tap collects it and does not send for the chef.
    if (DishgoldValue + TipValue <= 0) return BaseComponent::OnBtnClick(doScale);
    CollectGold();
    return false;
}

bool TableComponent::OnBtnEvent() {
    MasterComponent* chef = MasterComponent::Instance();
    if (!chef) return false;
    auto serve = [this](PlateComponent& hand, bool mystery) {
        // Looked up anew at each call, because the hand may have been emptied in between.
        // ProvideFoodToCustomer comes last in the condition, as it really serves the food and must
        // not run for the wrong kind.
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
    // One served dish is enough to spare the mystery food for another visit.
    if (served) return true;
    // A mystery food becomes all that he still waits for.
    for (PlateComponent* hand : chef->GetPlateComponents("Customer")) {
        if (!serve(*hand, true)) continue;
        // The test above has already served one dish. If three are missing, this loop serves two
        // more and ends at the third try; the hand may be emptied only afterwards, because each
        // try reads its food.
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
        // The food is looked up before the drop, as its price is needed afterwards. A hand that is
        // empty or will not let go is passed over, and one visit empties one hand at most.
        if (!food || !hand->DropFood()) continue;
        if (Node* lid = Owner().Find("Dustbin_open")) {
            lid->SetActive(true);
            Tween::After(0.3f, [lid] { lid->SetActive(false); }).On(*lid);
        }
        if (!FoodHelper::CheckIsMysticalFood(*food)) ShowPrice(FoodHelper::GetFoodPrice(*level, food->Id));
        else if (level->GameUICtr) level->GameUICtr->ReturnMysticalFood();
        return true;
    }
    return false;
}

void DustbinComponent::ShowPrice(int price) {
    // The coins are taken off before the checks for the text, so the price counts even if nothing
    // can be shown.
    level->LevelResult->AddCoins(-price);
    Node* model = Owner().Find("DustbinText");
    if (!model || price <= 0) return;
    // A copy for each price, so that several can rise at once; each is destroyed when its 1.2
    // seconds of movement are over.
    Node& text = model->Copy(&Owner());
    text.SetActive(true);
    if (Label* label = text.Get<Label>()) label->SetText(fmt::format("-{}", price));
    Tween::MoveAnchored(text, text.Anchored() + Vec2{0, 40}, 1.2f);
    Tween::After(1.2f, [&text] { text.Destroy(); }).On(text);
}
