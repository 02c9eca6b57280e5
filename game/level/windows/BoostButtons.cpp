#include "game/level/windows/BoostButtons.h"

#include "engine/core/Clock.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/TimeUtils.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/BoostHelper.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/shop/prompts/PropPurchaseUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/Notice3Controller.h"

void BoostButtons::Bind(GameUIController& owner) {
    hud = &owner;
    skatesTimeText = hud->SkatesTS().Find("UnLockState/UsedGroup/TimeText")->Get<Label>();
    hud->HappyCandyTS().Get<Button>()->OnClick([this] { OnClickBoost1(); });
    hud->MysticalFoodTS().Get<Button>()->OnClick([this] { OnClickBoost2(); });
    hud->SkatesTS().Get<Button>()->OnClick([this] { OnClickBoost3(); });
}

void BoostButtons::InitBoosts() {
    skatesCd = 0;
    mysticalFoodLend = 0;
    RefreshFoodBoostUI();
}

void BoostButtons::RefreshFoodBoostUI() {
    UseHappyCandy();
    RefreshMysticalFood();
    RefreshSkates();
}

void BoostButtons::UseHappyCandy() { BoostHelper::InitButton(hud->HappyCandyTS(), BoostTypeEnum::E_Candy, false, 0); }
void BoostButtons::RefreshSkates() { BoostHelper::InitButton(hud->SkatesTS(), BoostTypeEnum::E_Skates, skatesCd > 0, 0); }
void BoostButtons::RefreshMysticalFood() {
    BoostHelper::InitButton(hud->MysticalFoodTS(), BoostTypeEnum::E_MysticalFood, false, mysticalFoodLend);
}

// ---- Taps

// Returns true if the boost can be used. If the player has none left, offers to sell one; if it is locked, says when it unlocks.
bool BoostButtons::CheckBoost(Node& button, BoostTypeEnum boost, int lent) {
    const LevelCollection& level = *hud->LevelCollection;
    if (level.SceneFsmGame->IsGameEnd()) return false;
    bool unlocked = GameHelper::CheckIsBoostUnlock(boost);
    if (unlocked && GameHelper::GetBoostCount(boost) > lent) return button.Find("UnLockState/CountGroup")->Active();   // not while in use
    if (level.SceneFsmGame->IsPause() || GameGuideManager::Instance().BlocksPlay()) return false;   // a lesson would go on over the window
    if (!unlocked) {
        const BoostConfig* row = FindRow(*level.BoostConfigs, boost, &BoostConfig::BoostId);
        if (row) Notice3Controller::Open(row->UnlockLevel, row->Name);
        return false;
    }
    BIIAPExtra extra;
    if (boost == BoostTypeEnum::E_Candy)
        extra = {.placement = MonetizationIAPEventPlacement::PlacementLevelBuyBigFood,
                 .data1 = std::to_string(level.LevelId),
                 .data2 = std::to_string(level.Number())};
    PropPurchaseUIModel::Instance().OpenPropPurchase(GameConfigManager::Instance().GetUtilityIdbyRewardId(static_cast<int>(boost)), extra);
    return false;
}

void BoostButtons::OnClickBoost1() {
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::TouchBigFoodButton});
    constexpr double pause = 2;
    double now = Clock::Instance().Time();
    if (now < happyCandyTime + pause || !CheckBoost(hud->HappyCandyTS(), BoostTypeEnum::E_Candy, 0)) return;
    happyCandyTime = now;
    GameEventDispatcher::Dispatch(UseBoostEvent{BoostTypeEnum::E_Candy});
}

void BoostButtons::OnClickBoost2() {
    if (!CheckBoost(hud->MysticalFoodTS(), BoostTypeEnum::E_MysticalFood, mysticalFoodLend) || !LendMysticalFood()) return;
    ++mysticalFoodLend;
    RefreshMysticalFood();
    MasterComponent* chef = MasterComponent::Instance();
    if (!chef) return;
    chef->RefreshHands();
    // So that a double tap doesn't replace the dish in the other hand, or open the shop after the last one.
    bool last = GameHelper::GetBoostCount(BoostTypeEnum::E_MysticalFood) <= mysticalFoodLend;
    if (chef->CurHandCount == 2 || last) hud->MysticalFoodTS().Get<Button>()->IgnoreClicks();
}

// Puts one into the chef's hands. If both are full, one of them drops its food, chosen as for the bin, but no mystery food.
bool BoostButtons::LendMysticalFood() {
    MasterComponent* chef = MasterComponent::Instance();
    DeskController& desk = *hud->LevelCollection->DeskCtr;
    if (chef && chef->CurHandCount == 2) {
        std::vector<PlateComponent*> hands = chef->GetPlateComponents("Dustbin");
        auto other = std::ranges::find_if(hands, [food = desk.MysticalFoodID](PlateComponent* hand) {
            return hand->CurrentFoodId != food && hand->Accepts(food);
        });
        if (other != hands.end()) (*other)->Reset();
    }
    return desk.AddChildFoodToPlate(desk.MysticalFoodID);
}

void BoostButtons::ReturnMysticalFood() {
    --mysticalFoodLend;
    RefreshMysticalFood();
}

void BoostButtons::OnClickBoost3() {
    if (skatesCd > 0) return;                        // the chef wears them; CheckBoost would open the shop if they were the last
    if (CheckBoost(hud->SkatesTS(), BoostTypeEnum::E_Skates, 0)) GameEventDispatcher::Dispatch(UseBoostEvent{BoostTypeEnum::E_Skates});
}

void BoostButtons::CheckGuideClickHole(int hole) {
    enum { HappyCandyPos = 16, MysticalFood, SkatesTS };
    if (hole == HappyCandyPos) OnClickBoost1();
    if (hole == MysticalFood) OnClickBoost2();
    if (hole == SkatesTS) OnClickBoost3();
}

// ---- Skates

static void SetChefSpeed(float scale) {
    if (MasterComponent* chef = MasterComponent::Instance()) chef->SetSpeedScale(scale);
}

void BoostButtons::UseSkates() {
    const GlobalConfig& global = GameConfigManager::Instance().GlobalConfig;
    skatesCd = static_cast<float>(global.PlayerSkatesTime);
    SetChefSpeed(global.PlayerSkatesAdd);
    ShowSkatesTime();
    RefreshSkates();
}

void BoostButtons::ShowSkatesTime() { skatesTimeText->SetText(CommonUtils::FormatTime(static_cast<int64_t>(skatesCd), "m:ss")); }

void BoostButtons::RefreshBoosts(float seconds) {
    if (skatesCd <= 0) return;
    skatesCd -= seconds;
    if (skatesCd > 0) return ShowSkatesTime();
    SetChefSpeed(1);
    RefreshSkates();
}
