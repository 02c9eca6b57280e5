/*
 * Takes a cooking place through the phases Idle, Work and Done on one clock, timeTick, which
 * starts from zero at each new phase and again when the food burns. Init has to run first: it sets
 * the row, the level and the upgrade that the other methods read, and picks CookType, which
 * decides how the product leaves. Tick cooks, burns, delivers and starts machines by themselves,
 * while OnBtnEvent does what the chef's arrival asks for. Food moves through DeskController, and
 * Reset empties the place again.
 */
#include "game/level/voziver/CookComponent.h"

#include "engine/core/Node.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Image.h"
#include "game/boot/GameBIManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/TextUtils.h"
#include "game/guide/tutorial/GameGuideManager.h"
#include "game/guide/tutorial/GuideGameEvent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/voziver/DeskController.h"
#include "game/level/voziver/FoodHelper.h"
#include "game/level/voziver/GameHelper.h"
#include "game/services/ads/AdvertisingBuffManager.h"
#include "game/ui/EventDispatcher.h"

using Type = CookComponentTypeEnum;

void CookComponent::Init(const ::CookRegionConfig& row, LevelCollection& context) {
    level = &context;
    CookRegionConfig = &row;
    BaseAreaId = row.AreaId;
    upgrade = GameHelper::GetAreaLevel(*level, BaseAreaId);
    IsUnlock = upgrade >= 0;
    Owner().SetActive(IsUnlock);
    // A locked place is bound too, with its negative upgrade, but gets no look and no CookType;
    // hence the IsUnlock tests in the methods below.
    level->DeskCtr->BindResponseArea(Owner().Name(), *this, upgrade);
    if (!IsUnlock) return;

    Node *normal = Owner().Find("Normal"), *ultra = Owner().Find("Ultra");
    // The Ultra model needs both the boost and a node of that name; otherwise Normal stays in use.
    bool super = ultra && level->LevelResult->UseSuperCookBoost;
    if (ultra) ultra->SetActive(super);
    if (normal) normal->SetActive(!super);
    Node* root = super ? ultra : normal;
    look = root ? FoodHelper::ShowLevel(*root, upgrade) : nullptr;
    static constexpr const char* bars[] = {"CookProgress/GreenBar/bar", "CookProgress/YellowBar/bar", "CookProgress/RedBar/bar"};
    for (size_t i = 0; i < ring.size(); ++i) {
        Node* bar = look ? look->Find(bars[i]) : nullptr;
        ring[i] = bar ? bar->Get<Image>() : nullptr;
    }

    // A food that is already set survives a second Init, so SwitchToSuperCookHalfway does not lose
    // what is cooking. It has to be set before FormulaOf, which looks it up.
    if (!CurrentFoodConfig) CurrentFoodConfig = level->MapConfigSet->GetFoodConfigByFoodId(row.SupplyMaterial);
    const FormulaConfig* formula = level->MapConfigSet->GetFormulaConfigById(FormulaOf(row.PhaseFormulaId1_List));
    int product = formula ? formula->OutPut : 0;
    DeskController& desk = *level->DeskCtr;
    // Ingredients decide whether the machine takes food in; the product decides where it goes. For
    // a machine without ingredients a limited food area comes first, then a plate area, and if
    // neither takes the product it stays on the machine.
    if (formula && !formula->Ingredients.empty())
        CookType = row.IsCombinedFoodCook && row.IsDirectServeToCustomer ? Type::E_ProcessRawMachine_SelfArea
                   : desk.CheckIfHasLimitFoodArea(product)              ? Type::E_ProcessRawMachine_FoodArea
                                                                        : Type::E_ProcessRawMachine_PlateArea;
    else
        CookType = desk.CheckIfHasLimitFoodArea(product) ? Type::E_NoInputMachine_FoodArea
                   : desk.CheckIfHasPlateArea(product)   ? Type::E_NoInputMachine_PlateArea
                                                         : Type::E_NoInputMachine_SelfArea;
    Reset();
}

// CurrentFoodConfig is kept on purpose: a machine without input makes the same food again, and
// RecoverDropFood needs to know what lay here.
void CookComponent::Reset() {
    phase = Phase::Idle;
    timeTick = 0;
    IsPause = IsOverCooked = false;
    SpecialPhaseTimes = {};
    StopSounds();
    ShowState();
}

// ---- What it makes

int CookComponent::FormulaOf(const std::vector<int>& formulas) const {
    // The lists run in parallel: with foods {11, 12} and formulas {501, 502}, food 12 gives 502. A
    // food that is not listed gets the position after the last, so an empty food list leads to the
    // first formula.
    const std::vector<int>& foods = CookRegionConfig->SupplyMaterialList;
    auto at = static_cast<size_t>(std::ranges::find(foods, CurrentFoodConfig ? CurrentFoodConfig->Id : 0) - foods.begin());
    return at < formulas.size() ? formulas[at] : 0;
}

int CookComponent::Makes(int formulaId) const {
    const FormulaConfig* formula = formulaId > 0 ? level->MapConfigSet->GetFormulaConfigById(formulaId) : nullptr;
    return formula ? formula->OutPut : 0;
}

int CookComponent::GetOutputFood(int foodId) const {
    const std::vector<int>& foods = CookRegionConfig->SupplyMaterialList;
    auto at = static_cast<size_t>(std::ranges::find(foods, foodId) - foods.begin());
    // Limited to the shorter list, so unlike in FormulaOf an unknown food gives 0 here.
    return IsProcessRawMachine() && at < std::min(foods.size(), CookRegionConfig->PhaseFormulaId1_List.size()) ? Makes(CookRegionConfig->PhaseFormulaId1_List[at]) : 0;
}

int CookComponent::Product() const {
    if (phase != Phase::Done) return 0;
    return Makes(FormulaOf(IsOverCooked ? CookRegionConfig->PhaseFormulaId2_List : CookRegionConfig->PhaseFormulaId1_List));
}

int CookComponent::GetCurrentFoodId() const {
    // An idle machine that takes raw food still remembers its last one, but counts as empty.
    if (!IsUnlock || (IsIdle() && IsProcessRawMachine()) || !CurrentFoodConfig) return 0;
    return phase == Phase::Done ? Product() : CurrentFoodConfig->Id;
}

Node* CookComponent::GetAnchorNode() const {
    bool flies = CookType == Type::E_NoInputMachine_FoodArea || CookType == Type::E_NoInputMachine_PlateArea;
    return flies && look ? look->Find("AnchorNode") : nullptr;
}

// ---- Time

float CookComponent::CookTime() const {
    const std::vector<int>& times = CookRegionConfig->PhaseTime1;
    // Upgrades beyond the end of the list use its last time: with {12, 10, 8}, upgrade 1 cooks for
    // 10 seconds and upgrade 5 for 8.
    float seconds = times.empty() ? 0 : static_cast<float>(times[std::min(static_cast<size_t>(upgrade), times.size() - 1)]);
    if (SpecialPhaseTimes[0] > 0) seconds = SpecialPhaseTimes[0];
    CookTimeBuff help = AdvertisingBuffManager::Instance().GetCookTime(BaseAreaId);
    if (help.value == 0) return seconds;
    // The buff works on the special time if one is set. It either replaces the seconds or is added
    // to them, but not below Min: 10 seconds with a value of -3 and a Min of 8 become 8.
    return help.Reduceto ? help.value : std::max(seconds + help.value, help.Min);
}

float CookComponent::BurnTime() const {
    // -1 means that the food cannot burn, either because the machine takes no raw food or because
    // there is no formula for the burnt product.
    if (!IsProcessRawMachine() || FormulaOf(CookRegionConfig->PhaseFormulaId2_List) < 1) return -1;
    return SpecialPhaseTimes[1] > 0 ? SpecialPhaseTimes[1] : static_cast<float>(level->CopyConfig->FoodBurnTime);
}

void CookComponent::SetSpecialPhaseTime(int index, float seconds) {
    if (index >= 0 && index < 2) SpecialPhaseTimes[index] = seconds;
}

float CookComponent::GetWorkProgress() const { return IsWork() && CookTime() > 0 ? std::min(timeTick / CookTime(), 1.0f) : 0; }

float CookComponent::GetLeftWorkTime() const { return IsWork() ? std::max(CookTime() - timeTick, 0.0f) : 0; }

void CookComponent::Tick(float seconds) {
    if (!IsUnlock || IsPause) return;
    if (IsWork()) {
        bool instant = level->LevelResult->UseInstantBoost && CookRegionConfig->CanInstantCook;
        // The instant boost counts calls, not seconds. Six steps add up to CookTime and the test
        // below wants more, so the food is done at about the seventh.
        timeTick += instant ? CookTime() / 6 : seconds;
        if (timeTick > CookTime()) Finish();
        else ShowRing();
    } else if (phase == Phase::Done && !IsOverCooked) {
        float burns = BurnTime();
        // Deliver is tried again in each tick until there is room. For a type that it does not
        // handle it does nothing, and the food waits for a tap.
        if (burns < 0) return Deliver();
        // With the super boost the burn clock stands still, so finished food keeps without
        // burning.
        if (!level->LevelResult->UseSuperCookBoost) timeTick += seconds;
        if (timeTick > burns) Burn(true);
        else ShowRing();
    } else if (IsIdle() && CookRegionConfig->AutoStart == 1) {
        StartByItself();
    }
}

void CookComponent::StartByItself() {
    if (IsProcessRawMachine() || Blocked() || !CurrentFoodConfig) return;
    int product = Makes(FormulaOf(CookRegionConfig->PhaseFormulaId1_List));
    // A machine that fills another place starts only if its product is wanted there. One that
    // keeps its product needs no such test, as it has to be idle to get here.
    if (CookType == Type::E_NoInputMachine_FoodArea && !level->DeskCtr->IsLackLimitFood(product)) return;
    if (CookType == Type::E_NoInputMachine_PlateArea && !level->DeskCtr->HasRoomOnPlates(product)) return;
    StartWork();
}

bool CookComponent::Blocked() const {
    const ::CookRegionConfig& row = *CookRegionConfig;
    // Competition counts only at the upgrades listed in CompetitionLevel. There, another machine
    // of the group blocks this one until it is idle again, so finished food that nobody took
    // blocks it too.
    if (row.CompetitionGroupId < 1 || std::ranges::find(row.CompetitionLevel, upgrade) == row.CompetitionLevel.end()) return false;
    return std::ranges::any_of(level->DeskCtr->CookComponents, [&](const CookComponent* other) {
        return other != this && !other->IsIdle() && other->CookRegionConfig->CompetitionGroupId == row.CompetitionGroupId;
    });
}

void CookComponent::StartWork() {
    phase = Phase::Work;
    timeTick = 0;
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::AreaWorkStart, .ParamId = BaseAreaId});
    Sound& sound = Sound::Instance();
    if (!CookRegionConfig->AudioBegin.empty()) sound.PlayEffect(CookRegionConfig->AudioBegin);
    std::vector<std::string_view> works = Split(CookRegionConfig->AudioWork, ',');
    // One sound per upgrade, separated by commas; higher upgrades use the last. With "a,b",
    // upgrade 0 plays a and upgrade 3 plays b.
    std::string_view work = works[std::min(static_cast<size_t>(upgrade), works.size() - 1)];
    if (!work.empty()) workSound = sound.PlayEffect(std::string(work), true);
    ShowState();
}

void CookComponent::Finish() {
    phase = Phase::Done;
    timeTick = 0;
    StopSounds();
    if (!CookRegionConfig->AudioEnd.empty()) Sound::Instance().PlayEffect(CookRegionConfig->AudioEnd);
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::AreaWorkFinished, .ParamId = BaseAreaId});
    // The id is that of the food that went in, not of the product.
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::FoodDone, .ParamId = CurrentFoodConfig->Id});
    ShowState();
}

// Machines that fill something else hand on what they have made as soon as there is room.
void CookComponent::Deliver() {
    bool taken = false;
    if (CookType == Type::E_NoInputMachine_FoodArea) taken = level->DeskCtr->AddAndShowLimitFood(Product(), CookRegionConfig->AutoGatherCount);
    if (CookType == Type::E_NoInputMachine_PlateArea) taken = level->DeskCtr->AddProductionFoodToPlate(Product(), CookRegionConfig->AutoGatherCount);
    // Product is 0 outside the Done phase, so the reset has to wait until the food was taken.
    if (taken) Reset();
}

// The phase stays Done; IsOverCooked alone makes Product use the second formula list. Without
// `counts` the food only looks and behaves burnt, and neither the statistics nor the level's
// limits hear of it.
void CookComponent::Burn(bool counts) {
    IsOverCooked = true;
    timeTick = 0;
    if (!CookRegionConfig->AudioBurnt.empty()) burntSound = Sound::Instance().PlayEffect(CookRegionConfig->AudioBurnt);
    ShowState();
    if (!counts) return;
    ++level->LevelResult->FoodBurnCount;
    ++GameBIManager::Instance().LevelInfo.foodBurn;
    int food = CurrentFoodConfig->Id;
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::FoodBurn, .ParamId = food, .BurnFoodId = food, .BurnAreaId = BaseAreaId});
    level->DeskCtr->BreakLimit(GameFailedTypeEnum::E_Burnt, food, BaseAreaId);
}

// ---- Taps

bool CookComponent::StartProcessRawFoodWork(int foodId) {
    if (!IsUnlock || !IsIdle() || Blocked() || !GetOutputFood(foodId)) return false;
    // Has to come before StartWork: from here on the formula, the product and the events all
    // follow from this food.
    CurrentFoodConfig = level->MapConfigSet->GetFoodConfigByFoodId(foodId);
    StartWork();
    return true;
}

bool CookComponent::Precheck_OnBtnEvent() const { return IsUnlock && !IsWork(); }

bool CookComponent::OnBtnEvent() {
    // Linked machines go first and whatever the state of this one, even if it is locked or busy.
    // Their results are not passed on.
    for (Ref<CookComponent> linked : TriggerCookComponents)
        if (linked && linked->Precheck_OnBtnEvent()) linked->OnBtnEvent();
    if (!IsUnlock || IsWork()) return false;
    DeskController& desk = *level->DeskCtr;
    if (IsIdle()) {
        if (IsProcessRawMachine()) return desk.AddAndShowRawFood(*this);
        if (Blocked()) return false;
        StartWork();
        return true;
    }
    switch (CookType) {
        case Type::E_ProcessRawMachine_PlateArea: return desk.AddCookFoodToPlate(*this, Product());
        case Type::E_ProcessRawMachine_FoodArea:
            // Burnt food is not handed on; it stays until something resets the place.
            if (!IsOverCooked && desk.AddAndShowLimitFood(Product(), CookRegionConfig->AutoGatherCount)) Reset();
            return false;
        // The reset is handed over as a callback, so the machine is emptied when the desk reports
        // the food as added.
        case Type::E_NoInputMachine_SelfArea: return desk.AddChildFoodToPlate(Product(), [this] { Reset(); });
        default: return false;
    }
}

bool CookComponent::OnDoubleClick(bool scale) {
    // Called for the nod, which comes even if there is nothing to throw away.
    BaseComponent::OnDoubleClick(scale);
    if (!Precheck_OnDoubleClick()) return false;
    int food = CurrentFoodConfig->Id;
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::DropFood, .ParamId = food, .DropFoodId = food, .DropAreaId = BaseAreaId});
    Reset();
    level->DeskCtr->CountDrop(food, BaseAreaId, true);
    return true;
}

void CookComponent::RecoverDropFood(int) {
    if (!IsUnlock || !IsProcessRawMachine()) return;
    // Burn leaves the phase alone, so it is set to Done first. The food comes back burnt but is
    // not counted a second time.
    phase = Phase::Done;
    Burn(false);
}

// ---- Boosts and guides

void CookComponent::InstantWorkForGameGuide() {
    // Clears the clock and the sounds of any work under way; Finish then skips the cooking, so no
    // AreaWorkStart is raised.
    Reset();
    Finish();
}

void CookComponent::SwitchToSuperCookHalfway() {
    // Init ends in Reset, which would throw the progress away. It is saved here and put back once
    // the other model is chosen.
    auto state = std::tuple(phase, timeTick, IsOverCooked);
    Init(*CookRegionConfig, *level);
    std::tie(phase, timeTick, IsOverCooked) = state;
    ShowState();
}

void CookComponent::ResetByBoost(float burning) {
    if (!IsUnlock || !IsProcessRawMachine() || phase != Phase::Done) return;
    if (IsOverCooked) return Reset();
    // Sets the burn clock to `burning`: with a BurnTime of 10, a value of 0 fills the ring again
    // and 5 leaves half of it.
    timeTick = burning;
    ShowRing();
}

void CookComponent::Pause() {
    IsPause = true;
    // The id stays in workSound, so Resume can go on with the same track.
    if (Ref<Track> track = Sound::Instance().Effect(workSound)) track->Pause();
}

void CookComponent::Resume() {
    IsPause = false;
    if (Ref<Track> track = Sound::Instance().Effect(workSound)) track->Resume();
}

void CookComponent::StopSounds() {
    // The ids are forgotten at once, so a later Pause or Resume does not reach for a stopped
    // sound.
    Sound::Instance().StopEffect(std::exchange(workSound, -1));
    Sound::Instance().StopEffect(std::exchange(burntSound, -1));
}

// ---- Its look

void CookComponent::ShowState() {
    if (!look) return;
    auto show = [this](const char* part, bool shown) {
        if (Node* node = look->Find(part)) node->SetActive(shown);
    };
    show("Idle", IsIdle());
    // Work is the parent of both phase nodes, so it stays on for finished food as well and goes
    // off only when idle or burnt.
    show("Work", !IsIdle() && !IsOverCooked);
    show("Work/Phase0", IsWork());
    show("Work/Phase1", phase == Phase::Done);
    show("Overcooked", IsOverCooked);
    // After cooking the bar stays only for food that can burn.
    show("CookProgress", CookRegionConfig->ProgressBarStyle == 1 && !IsOverCooked && (IsWork() || (phase == Phase::Done && BurnTime() > 0)));
    ShowRing();
}

// Green while it cooks; then what is left until it burns, yellow and in the end red.
void CookComponent::ShowRing() {
    // With a BurnTime of 10, 5 seconds leave 0.5, which is yellow, and 7 leave 0.3, which is red.
    float done = IsWork() ? GetWorkProgress() : BurnTime() > 0 ? 1 - timeTick / BurnTime() : 0;
    size_t colour = IsWork() ? 0 : done > 0.4f ? 1 : 2;
    for (size_t i = 0; i < ring.size(); ++i) {
        if (!ring[i]) continue;
        ring[i]->Owner().Parent()->SetActive(i == colour);
        if (i == colour) ring[i]->SetFill(done);
    }
}
