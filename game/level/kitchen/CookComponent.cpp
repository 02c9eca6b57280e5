/*
 * Takes a stove or machine through idle, work and done, where burnt food is still `done` but has
 * IsOverCooked set. Init must run first, since it sets the row and the level that the rest reads.
 * Tick moves `timeTick`, one clock that counts the cooking and then starts again from 0 for the
 * burning. Taps start the work or hand the product to the desk, and Reset makes the stove idle
 * again. The look is derived from this state by ShowState and ShowRing, so a change of phase has
 * to be followed by ShowState.
 */
#include "game/level/kitchen/CookComponent.h"

#include "engine/core/Node.h"
#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/config/MapConfigSet.h"
#include "game/core/TextUtils.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/AnimComponent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"

using Type = CookComponentTypeEnum;

void CookComponent::Init(const ::CookRegionConfig& row, LevelCollection& context) {
    level = &context;
    CookRegionConfig = &row;
    BaseAreaId = row.AreaId;
    upgrade = GameHelper::GetAreaLevel(*level, BaseAreaId);
    // A negative level means locked. Such a stove is still bound to its area, but Init stops
    // before the look is searched for, and the later code can use `upgrade` as an index.
    IsUnlock = upgrade >= 0;
    Owner().SetActive(IsUnlock);
    DeskController& desk = *level->DeskCtr;
    std::string area = Owner().Name();
    // Both variants of a node answer to one area name: "UltraPan" is bound as "Pan".
    if (size_t ultra = area.find("Ultra"); ultra != area.npos) area.erase(ultra, 5);
    desk.BindResponseArea(area, *this, upgrade);
    mask = Owner().Parent()->Find(row.HungNode + "Mask");
    if (mask) mask->SetActive(IsUnlock);
    if (!IsUnlock) return;

    FindLook();
    // Food that was already chosen is kept, because SwitchToSuperCookHalfway runs Init again while
    // something may be cooking.
    if (!CurrentFoodConfig) CurrentFoodConfig = level->MapConfigSet->GetFoodConfigByFoodId(row.SupplyMaterial);
    // Needs the current food, since FormulaOf looks up the formula by it.
    CookType = FindType();
    ShowFoods();
    // Reset keeps these times when the stove is idle, so they have to be cleared here.
    specialPhaseTimes = {};
    Reset();
    FindLinkedNodes();
}

void CookComponent::FindLook() {
    look = FoodHelper::ShowLook(*level, Owner(), upgrade);
    auto find = [this](const char* part) { return look ? look->Find(part) : nullptr; };
    static constexpr const char* bars[] = {"CookProgress/GreenBar/bar", "CookProgress/YellowBar/bar", "CookProgress/RedBar/bar"};
    for (size_t i = 0; i < ring.size(); ++i) {
        Node* bar = find(bars[i]);
        ring[i] = bar ? bar->Get<Image>() : nullptr;
    }
    pointer = find("CookProgress/PointerGroup/Pointer");
    const std::vector<float>& speeds = CookRegionConfig->AnimSpeedRatio;
    Node* works = find("Work/Phase0");
    Animator* animator = works && !speeds.empty() ? works->Get<Animator>() : nullptr;
    // Levels beyond the list use its last speed: with three speeds, level 5 takes the one at index
    // 2.
    if (animator) animator->SetSpeed(speeds[std::min(static_cast<size_t>(upgrade), speeds.size() - 1)]);
    FindSkeletons();
}

// Depends on whether it takes raw food, on which places in the kitchen hold what it makes, and on whether it serves combined food directly.
CookComponentTypeEnum CookComponent::FindType() const {
    const ::CookRegionConfig& row = *CookRegionConfig;
    const DeskController& desk = *level->DeskCtr;
    const FormulaConfig* formula = level->MapConfigSet->GetFormulaConfigById(FormulaOf(row.PhaseFormulaId1_List));
    int product = formula ? formula->OutPut : 0;
    if (formula && !formula->Ingredients.empty()) {
        if (row.IsCombinedFoodCook && row.IsDirectServeToCustomer) return Type::E_ProcessRawMachine_SelfArea;
        return desk.CheckIfHasLimitFoodArea(product) ? Type::E_ProcessRawMachine_FoodArea : Type::E_ProcessRawMachine_PlateArea;
    }
    if (desk.CheckIfHasLimitFoodArea(product)) return Type::E_NoInputMachine_FoodArea;
    // With neither a food area nor a plate for the product, it stays in the machine until a tap
    // fetches it.
    return desk.CheckIfHasPlateArea(product) ? Type::E_NoInputMachine_PlateArea : Type::E_NoInputMachine_SelfArea;
}

// Finds the nodes that belong to the stove but stand elsewhere in the kitchen.
void CookComponent::FindLinkedNodes() {
    const ::CookRegionConfig& row = *CookRegionConfig;
    auto hung = [this](const std::string& name) { return name.empty() ? nullptr : level->DeskCtr->Owner().Find(name); };
    bindScaleNode = hung(row.BindScaleNode);
    if (Node* figure = hung(row.AnimNode)) anim = figure->Get<AnimComponent>();
    if (anim) anim->TryInit(*this, *level, upgrade);
    if (Node* place = hung(row.DishNode)) dish = place->GetOrAdd<CookDishComponent>();
    if (dish) dish->Init(*this, *level);
}

void CookComponent::Reset() {
    if (!IsIdle()) specialPhaseTimes = {};           // if idle, keeps the times that a guide has set for the next food
    phase = Phase::Idle;
    timeTick = 0;
    isPause = IsOverCooked = false;
    StopSounds();
    ShowState();
}

// ---- What it makes

int CookComponent::FormulaOf(const std::vector<int>& formulas) const {
    const std::vector<int>& foods = CookRegionConfig->SupplyMaterialList;
    // The formula lists run parallel to SupplyMaterialList. With foods {11, 12} and formulas {5,
    // 6}, food 12 is at index 1 and gives formula 6. A list too short for that index gives 0,
    // which means no formula.
    auto at = static_cast<size_t>(std::ranges::find(foods, CurrentFoodConfig ? CurrentFoodConfig->Id : 0) - foods.begin());
    return at < formulas.size() ? formulas[at] : 0;
}

int CookComponent::ProductOf(int formulaId) const {
    const FormulaConfig* formula = formulaId > 0 ? level->MapConfigSet->GetFormulaConfigById(formulaId) : nullptr;
    return formula ? formula->OutPut : 0;
}

int CookComponent::GetOutputFood(int foodId) const {
    const std::vector<int>& foods = CookRegionConfig->SupplyMaterialList;
    auto at = static_cast<size_t>(std::ranges::find(foods, foodId) - foods.begin());
    // The shorter of the two lists sets the limit, so a food without a formula entry gives 0, and
    // StartProcessRawFoodWork refuses it.
    return IsProcessRawMachine() && at < std::min(foods.size(), CookRegionConfig->PhaseFormulaId1_List.size())
               ? ProductOf(CookRegionConfig->PhaseFormulaId1_List[at])
               : 0;
}

int CookComponent::Product() const {
    // Outside `Done` there is no product, so whoever passes it on has to read it before Reset.
    if (phase != Phase::Done) return 0;
    return ProductOf(FormulaOf(IsOverCooked ? CookRegionConfig->PhaseFormulaId2_List : CookRegionConfig->PhaseFormulaId1_List));
}

int CookComponent::GetCurrentFoodId() const {
    // Reset leaves CurrentFoodConfig set, so for a stove that takes raw food only the phase tells
    // that it is empty. A machine without raw food reports its supply even when idle.
    if (!IsUnlock || (IsIdle() && IsProcessRawMachine()) || !CurrentFoodConfig) return 0;
    return phase == Phase::Done ? Product() : CurrentFoodConfig->Id;
}

Node* CookComponent::GetAnchorNode() const {
    // Only machines that fill other places have an anchor node; for the others BaseComponent::Fly
    // finds null and nothing flies.
    bool flies = CookType == Type::E_NoInputMachine_FoodArea || CookType == Type::E_NoInputMachine_PlateArea;
    return flies && look ? look->Find("AnchorNode") : nullptr;
}

// ---- Time

float CookComponent::CookTime() const {
    const std::vector<int>& times = CookRegionConfig->PhaseTime1;
    float seconds = times.empty() ? 0 : static_cast<float>(times[std::min(static_cast<size_t>(upgrade), times.size() - 1)]);
    // A time set by a guide replaces the one from the row, and the buff below is applied to
    // either.
    if (specialPhaseTimes[0] > 0) seconds = specialPhaseTimes[0];
    CookTimeBuff help = AdvertisingBuffManager::Instance().GetCookTime(BaseAreaId);
    if (help.value == 0) return seconds;
    // With ReduceTo the value is the new time itself; otherwise it is added, but not below Min.
    // With a value of -3 and Min 2, 8 seconds become 5, and 4 seconds become 2 instead of 1. As
    // this is worked out at each call, a buff also affects food that is already cooking.
    return help.ReduceTo ? help.value : std::max(seconds + help.value, help.Min);
}

float CookComponent::BurnTime() const {
    // -1 means that the food can't burn. Tick takes this as the sign to deliver instead of
    // counting on.
    if (!IsProcessRawMachine() || FormulaOf(CookRegionConfig->PhaseFormulaId2_List) < 1) return -1;
    if (specialPhaseTimes[1] > 0) return specialPhaseTimes[1];
    return static_cast<float>(level->CopyConfig->FoodBurnTime);
}

void CookComponent::SetSpecialPhaseTime(int index, float seconds) {
    if (index >= 0 && index < 2) specialPhaseTimes[index] = seconds;
}

float CookComponent::GetWorkProgress() const { return IsWork() && CookTime() > 0 ? std::min(timeTick / CookTime(), 1.0f) : 0; }

float CookComponent::GetLeftWorkTime() const { return IsWork() ? std::max(CookTime() - timeTick, 0.0f) : 0; }

void CookComponent::Tick(float seconds) {
    if (!IsUnlock || isPause) return;
    if (IsWork()) {
        // The clock is at 0 only in the first tick of the work, so the effect appears once.
        if (WorksInstantly() && timeTick <= 0) ShowInstantWork();
        // An instant stove advances by a sixth of its cooking time per tick, however long the
        // frame is. With 6 seconds the clock reads 1, 2 and so on up to 6, and the seventh tick
        // passes the limit and finishes.
        timeTick += WorksInstantly() ? CookTime() / 6 : seconds;
        if (timeTick > CookTime()) Finish();
        else ShowRing();
    } else if (phase == Phase::Done && !IsOverCooked) {
        float burns = BurnTime();
        if (burns < 0) {
            // Tried again in each tick until the desk takes the food.
            Deliver();
            if (anim) anim->CookEndWorkEvent();
            return;
        }
        // Under this boost the burning clock stands still, so finished food waits without burning.
        if (!level->LevelResult->UseSuperCookBoost) timeTick += seconds;
        if (timeTick > burns) Burn(true);
        else ShowRing();
    } else if (IsIdle() && CookRegionConfig->AutoStart == 1) {
        StartWithoutFood();
    }
}

// A machine that starts by itself waits until there is room for what it makes.
bool CookComponent::StartWithoutFood() {
    if (IsProcessRawMachine() || Blocked() || !CurrentFoodConfig) return false;
    int product = ProductOf(FormulaOf(CookRegionConfig->PhaseFormulaId1_List));
    // Only a machine that starts by itself asks for room first. One started by a tap works anyway,
    // and its product then waits in it.
    bool waits = CookRegionConfig->AutoStart == 1;
    if (waits && CookType == Type::E_NoInputMachine_FoodArea && !level->DeskCtr->IsLackLimitFood(product)) return false;
    if (waits && CookType == Type::E_NoInputMachine_PlateArea && !level->DeskCtr->HasRoomOnPlates(product)) return false;
    StartWork();
    return true;
}

bool CookComponent::Blocked() const {
    // Stoves of one group exclude each other only at the levels in CompetitionLevel. With levels
    // {0, 1}, two stoves at level 1 take turns, while one at level 2 is free. A finished stove
    // still blocks the others until it is emptied.
    return SharesSocket() && std::ranges::any_of(level->DeskCtr->CookComponents, [this](const CookComponent* other) {
        return other != this && !other->IsIdle() && other->SharesSocket() &&
               other->CookRegionConfig->CompetitionGroupId == CookRegionConfig->CompetitionGroupId;
    });
}

bool CookComponent::SharesSocket() const {
    return CookRegionConfig->CompetitionGroupId > 0 && std::ranges::count(CookRegionConfig->CompetitionLevel, upgrade) > 0;
}

void CookComponent::StartWork() {
    phase = Phase::Work;
    timeTick = 0;
    // The figure is told after the phase and clock are set, so that GetLeftWorkTime already gives
    // the full cooking time.
    if (anim) anim->CookStartWorkEvent(*this);
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::AreaWorkStart, .ParamId = BaseAreaId});
    if (!CookRegionConfig->AudioBegin.empty()) Sound::Instance().PlayEffect(CookRegionConfig->AudioBegin);
    Sizzle();
    ShowState();
}

void CookComponent::Sizzle() {
    // Resume calls this too, so the phase has to be tested: an idle or finished stove stays
    // silent.
    if (IsWork() && !WorksInstantly() && (!anim || !anim->PlaysWorkSound())) SwitchWorkSound(true);
}

void CookComponent::Finish() {
    phase = Phase::Done;
    // From here the same clock counts towards burning.
    timeTick = 0;
    StopSounds();
    if (!CookRegionConfig->AudioEnd.empty()) Sound::Instance().PlayEffect(CookRegionConfig->AudioEnd);
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::AreaWorkFinished, .ParamId = BaseAreaId});
    // This event carries the food that went in, not the product.
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::FoodDone, .ParamId = CurrentFoodConfig->Id});
    if (anim) anim->CookEndWorkEvent();
    ShowState();
}

// Machines that need no raw food and fill other places pass on what they make as soon as there is room.
void CookComponent::Deliver() {
    bool taken = false;
    if (CookType == Type::E_NoInputMachine_FoodArea) taken = level->DeskCtr->AddAndShowLimitFood(*this, Product(), CookRegionConfig->AutoGatherCount);
    if (CookType == Type::E_NoInputMachine_PlateArea)
        taken = level->DeskCtr->AddProductionFoodToPlate(*this, Product(), CookRegionConfig->AutoGatherCount);
    // If nothing was taken, the machine stays `Done` and keeps its product for the next attempt.
    if (taken) Reset();
}

void CookComponent::Burn(bool counts) {
    IsOverCooked = true;
    timeTick = 0;
    if (!CookRegionConfig->AudioBurnt.empty()) burntSound = Sound::Instance().PlayEffect(CookRegionConfig->AudioBurnt);
    ShowState();
    // Food that was burnt before, and is only put back or shown again, passes false: it gets its
    // look and sound, but isn't counted twice and can't break a limit again.
    if (!counts) return;
    ++level->LevelResult->FoodBurnCount;
    ++GameBIManager::Instance().LevelInfo.foodBurn;
    int food = CurrentFoodConfig->Id;
    EventDispatcher::Raise(GuideGameEvent{
        .GuideEventType = GGEventTypeEnum::FoodBurn, .ParamId = food, .BurnFoodId = food, .BurnAreaId = BaseAreaId});
    level->DeskCtr->BreakLimit(GameFailedTypeEnum::E_Burnt, food, BaseAreaId);
}

// ---- Taps

bool CookComponent::StartProcessRawFoodWork(int foodId) {
    // All refusals come before the first change, so a refused food leaves the stove as it was.
    if (!IsUnlock || !IsIdle() || Blocked() || !GetOutputFood(foodId)) return false;
    if (foodId != CurrentFoodConfig->Id) {
        CurrentFoodConfig = level->MapConfigSet->GetFoodConfigByFoodId(foodId);
        ShowFoods();
    }
    StartWork();
    return true;
}

bool CookComponent::Precheck_OnBtnEvent() const {
    // A working stove can still react through a linked one. Both this and OnBtnEvent follow the
    // links from stove to stove, so the links must not form a circle.
    auto takes = [](const Ref<CookComponent>& linked) { return linked && linked->Precheck_OnBtnEvent(); };
    return IsUnlock && (!IsWork() || std::ranges::any_of(TriggerCookComponents, takes));
}

// The linked stoves come first, then the tapped one.
bool CookComponent::OnBtnEvent() {
    bool done = false;
    for (const Ref<CookComponent>& linked : TriggerCookComponents)
        if (linked && linked->Precheck_OnBtnEvent() && linked->OnBtnEvent()) done = true;
    // HandleTap has to stand first: after `done ||` it would be skipped whenever a linked stove
    // had reacted.
    return HandleTap() || done;
}

bool CookComponent::HandleTap() {
    if (!IsUnlock || IsWork()) return false;
    DeskController& desk = *level->DeskCtr;
    if (IsIdle()) return IsProcessRawMachine() ? desk.AddAndShowRawFood(*this) : StartWithoutFood();
    switch (CookType) {
        case Type::E_ProcessRawMachine_PlateArea: case Type::E_ProcessRawMachine_SelfArea: return desk.AddCookFoodToPlate(*this, Product());
        case Type::E_ProcessRawMachine_FoodArea:
            // Burnt food isn't passed to the food area; it stays in the stove, where a double tap
            // can drop it.
            if (!IsOverCooked && desk.AddAndShowLimitFood(*this, Product(), CookRegionConfig->AutoGatherCount)) Reset();
            return false;
        // The desk gets Reset as a callback, so the machine is emptied when the desk calls it, not
        // by this method.
        case Type::E_NoInputMachine_SelfArea: return desk.AddChildFoodToPlate(Product(), [this] { Reset(); });
        default: return false;
    }
}

bool CookComponent::Precheck_OnDoubleClick() const {
    // Burnt food can be thrown away from any unlocked stove, but good food only from one that
    // serves directly from itself.
    return IsUnlock && (IsOverCooked || (phase == Phase::Done && CookType == Type::E_ProcessRawMachine_SelfArea));
}

bool CookComponent::OnDoubleClick(bool scale) {
    // Linked stoves get false, so only the tapped one nods.
    for (Ref<CookComponent> linked : TriggerCookComponents)
        if (linked && linked->Precheck_OnDoubleClick()) linked->OnDoubleClick(false);
    BaseComponent::OnDoubleClick(scale);
    if (!Precheck_OnDoubleClick()) return false;
    level->DeskCtr->Drop(CurrentFoodConfig->Id, *this, true);
    return true;
}

void CookComponent::RecoverDropFood(int) {
    if (!IsUnlock || !IsProcessRawMachine()) return;
    // Burn sets only the flag and the clock, so the phase must be `Done` before it.
    // CurrentFoodConfig still names the food, which is why the id isn't needed.
    phase = Phase::Done;
    Burn(false);
}

// ---- Boosts and guides

// Raises no events about the cooking, so that they don't start another guide.
void CookComponent::InstantWorkForGameGuide() {
    if (!IsUnlock) return;
    Reset();
    phase = Phase::Done;
    ShowState();
    // Zero seconds leave the burning clock alone, but let a machine without raw food deliver at
    // once.
    Tick(0);
}

void CookComponent::SwitchToSuperCookHalfway() {
    // Init ends in Reset, so the state is saved before and put back after. The clock keeps its
    // seconds, not its share: 4 of 8 seconds are half, but 80 percent if the new level needs 5.
    auto [before, ticked, burnt] = std::tuple(phase, timeTick, IsOverCooked);
    Init(*CookRegionConfig, *level);
    phase = before;
    timeTick = ticked;
    if (burnt) Burn(false);
    else ShowState();
}

void CookComponent::ResetByBoost(float burning) {
    if (!IsUnlock || !IsProcessRawMachine() || phase != Phase::Done) return;
    if (IsOverCooked) return Reset();
    // Good food only gets its burning clock set to `burning`, so 0 gives it the full time again.
    timeTick = burning;
    ShowRing();
}

void CookComponent::Pause() {
    isPause = true;
    PauseSkeletons(true);
    if (anim) anim->Pause();
    StopSounds();                                     // pausing isn't enough: whoever resumes all sounds would resume these too
}

void CookComponent::Resume() {
    isPause = false;
    PauseSkeletons(false);
    if (anim) anim->Resume();
    Sizzle();
}

void CookComponent::SwitchWorkSound(bool plays) {
    // A handle of -1 means that no sound is running. Repeated calls end here; otherwise a second
    // loop would start and the handle of the first would be lost.
    if (plays == (workSound != -1)) return;
    std::vector<std::string_view> works = Split(CookRegionConfig->AudioWork, ',');
    // Levels beyond the list fall back to the first sound: with "a,b", level 1 plays b and level 2
    // plays a.
    std::string work(works[static_cast<size_t>(upgrade) < works.size() ? upgrade : 0]);
    if (!plays) Sound::Instance().StopEffect(std::exchange(workSound, -1));
    else if (!work.empty()) workSound = Sound::Instance().PlayEffect(work, true);
}

void CookComponent::StopSounds() {
    SwitchWorkSound(false);
    Sound::Instance().StopEffect(std::exchange(burntSound, -1));
}

// ---- Its look

void CookComponent::ShowState() {
    if (!look) return;
    auto show = [this](const char* part, bool shown) {
        if (Node* node = look->Find(part)) node->SetActive(shown);
    };
    if (IsIdle())
        for (const Ref<Node>& figure : skeletons)
            if (figure) CommonUtils::ResetSkeletonAnim(*figure, figure->Tag() == "ResetAnim" ? 0 : 0.5f);
    show("Idle", IsIdle());
    show("Work", !IsIdle() && !IsOverCooked);
    show("Work/Phase0", IsWork());
    show("Work/Phase1", phase == Phase::Done);
    show("Overcooked", IsOverCooked);
    // The ring is shown only while a time is running out, so not for instant work, food that can't
    // burn, or food that the boost keeps from burning.
    bool counts = IsWork() ? !WorksInstantly() : phase == Phase::Done && BurnTime() > 0 && !level->LevelResult->UseSuperCookBoost;
    show("CookProgress", CookRegionConfig->ProgressBarStyle == 1 && !IsOverCooked && counts);
    ShowRing();
}

// Green while it cooks. Then the ring fills again until the food burns: yellow, and red for the last quarter.
void CookComponent::ShowRing() {
    float done = IsWork() ? GetWorkProgress() : BurnTime() > 0 ? timeTick / BurnTime() : 0;
    // With a burning time of 8 seconds, 5 seconds give 0.625 and yellow; 6 seconds give 0.75 and
    // red, with the pointer at 90 degrees.
    bool burnsSoon = phase == Phase::Done && !IsOverCooked && done >= 0.75f;
    size_t colour = IsWork() ? 0 : burnsSoon ? 2 : 1;
    Warn(burnsSoon);
    for (size_t i = 0; i < ring.size(); ++i) {
        if (!ring[i]) continue;
        ring[i]->Owner().Parent()->SetActive(i == colour);
        if (i == colour) ring[i]->SetFill(done);
    }
    if (pointer) pointer->SetRotation((1 - done) * 360);
}

void CookComponent::Warn(bool burnsSoon) {
    // ShowRing comes here in each tick, so the sound plays only on the change to red. Any ShowRing
    // outside the last quarter clears the flag, and the next food can warn again.
    if (std::exchange(warned, burnsSoon) != burnsSoon && burnsSoon) Sound::Instance().PlayEffect("sfx_cook_warning");
}

// "food" and "foodmask" show the food in the stove. "food1", "food2" ... follow the upgrades of the foods in FoodUnlock; stoves for
// combined foods don't use them.
void CookComponent::ShowFoods() {
    if (!look || !CurrentFoodConfig) return;
    int raw = CurrentFoodConfig->Id, made = ProductOf(FormulaOf(CookRegionConfig->PhaseFormulaId1_List)),
        burnt = ProductOf(FormulaOf(CookRegionConfig->PhaseFormulaId2_List));
    ShowFood(look->Find("Idle/food"), raw);
    ShowFood(look->Find("Overcooked/food"), burnt ? burnt : raw);
    int phases[] = {raw, made, burnt};
    for (int i = 0; i < 3; ++i) {
        Node* picture = look->Find(fmt::format("Work/Phase{}", i));
        if (!picture) continue;
        // Without a product for this phase, the raw food is shown.
        for (const char* part : {"food", "foodmask"}) ShowFood(picture->Find(part), phases[i] ? phases[i] : raw);
        const std::vector<int>& others = CookRegionConfig->FoodUnlock;
        for (size_t k = 0; k < others.size() && !CookRegionConfig->IsCombinedFoodCook; ++k)
            if (Node* other = picture->Find(fmt::format("food{}", k + 1))) FoodHelper::ShowLevel(*other, FoodHelper::GetFoodLevel(*level, others[k]));
    }
    if (Node* strip = mask ? FoodHelper::ShowLook(*level, *mask, upgrade) : nullptr) ShowFood(strip->Find("foodmask"), raw);
}

// A stove for combined foods has a picture for each ingredient.
void CookComponent::ShowFood(Node* picture, int foodId) const {
    if (!picture) return;
    picture->SetActive(true);
    if (!CookRegionConfig->IsCombinedFoodCook) {
        FoodHelper::ShowLevel(*picture, FoodHelper::GetFoodLevel(*level, foodId));
        return;
    }
    for (Node* part : picture->Children()) part->SetActive(false);
    const FoodConfig* shown = level->MapConfigSet->GetFoodConfigByFoodId(foodId);
    for (const FoodConfig* food : level->MapConfigSet->GetChildrenFoodConfigs()) {
        bool in = food == shown || (shown && shown->Ingredients && std::ranges::find(*shown->Ingredients, food->Id) != shown->Ingredients->end());
        if (!in || food->Price.empty()) continue;
        for (std::string_view name : Split(food->FoodHungPoint, ',')) {
            Node* part = picture->Find(name);
            // All parts were hidden above, so an active one was taken by an earlier food at the
            // same hanging point, and that food keeps it.
            if (!part || part->Active()) continue;
            part->SetActive(true);
            FoodHelper::ShowLevel(*part, FoodHelper::GetFoodLevel(*level, food->Id));
        }
    }
}

void CookComponent::FindSkeletons() {
    skeletons.clear();
    auto add = [this](Node* node) {
        if (node->Tag() == "ResetAnim" || node->Tag() == "RebuildSkeletonObj") skeletons.push_back(node);
    };
    for (int i = 0; look && i < 12; ++i) {
        // The 12 steps cover phases 0 to 2 with levels 0 to 3 each: step 7 is Phase1 and Level3.
        Node* picture = look->Find(fmt::format("Work/Phase{}/food/Level{}", i / 4, i % 4));
        if (!picture) continue;
        add(picture);
        for (Node* child : picture->Children()) add(child);
    }
}

void CookComponent::PauseSkeletons(bool pause) const {
    for (const Ref<Node>& figure : skeletons)
        if (figure) CommonUtils::PauseSkeletonAnim(*figure, pause);
}

std::vector<Node*> CookComponent::MovingParts() const {
    std::vector<Node*> nodes = BaseComponent::MovingParts();
    // This node and the mask stand outside the stove's own node, where the base class doesn't
    // look, and would stay still while the stove moves.
    if (bindScaleNode) nodes.push_back(bindScaleNode.Get());
    if (mask) std::ranges::copy(CommonUtils::FindDoScaleChildren(*mask), std::back_inserter(nodes));
    return nodes;
}

bool CookComponent::WorksInstantly() const { return level->LevelResult->UseInstantBoost && CookRegionConfig->CanInstantCook; }

void CookComponent::ShowInstantWork() const {
    Node* effect = CookRegionConfig->ActionInstantCook == 1 ? GameItemPool::Instance().GetClone(GamePrefabEnum::InstantCook) : nullptr;
    if (!effect) return;
    effect->SetActive(true);
    effect->SetWorld(Owner().World());
    // The effect comes from a pool, so it is hidden after use and not destroyed.
    Tween::After(0.5f, [effect] { effect->SetActive(false); }).On(*effect);
}

// ---- For a figure that acts out its work

Vec2 CookComponent::GetAnimNodePos() const {
    Node* place = look ? look->Find("AnimNode") : nullptr;
    return place ? place->World() : Vec2{};
}

Node* CookComponent::GetAnimNodeParentNode() const {
    if (CookRegionConfig->AnimType != CookAnimType::Sandwich) return nullptr;
    return level->DeskCtr->Owner().Find(CookRegionConfig->HungNode + "AnimNode");
}

Animator* CookComponent::GetCupAnimator() const {
    int food = CurrentFoodConfig ? FoodHelper::GetFoodLevel(*level, CurrentFoodConfig->Id) : 0;
    // The water of the food's own level goes before the common one: at food level 2,
    // "Work/Phase0/food/Level2/water" is tried first. The first node found ends the search.
    for (const std::string& path : {fmt::format("Work/Phase0/food/Level{}/water", food), std::string("Work/Phase0/water")})
        if (Node* water = look ? look->Find(path) : nullptr) return water->Get<Animator>();
    return nullptr;
}

// ---- Its dish

void CookDishComponent::Init(CookComponent& owner, LevelCollection& level) {
    cook = owner;
    // The dish is bound with the level of its stove, whose BaseAreaId must therefore be set;
    // CookComponent::Init does that before it looks for the dish.
    level.DeskCtr->BindResponseArea(Owner().Name(), *this, GameHelper::GetAreaLevel(level, owner.BaseAreaId));
}
