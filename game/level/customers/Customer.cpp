/*
 * Runs one guest as a state machine. Tick leads it from waiting for a seat through walking in,
 * reading and waiting for dishes to walking out. PatientTime drives the waiting: Wait lowers it,
 * RefreshPatience turns it into a bar, a pose and a count of angry guests, and below 0 the guest
 * leaves. ProvideFood ends the wait by way of FinishOrder. Seat, table, bubble and figure exist
 * only once InitAvatarAndOrder has succeeded, so most steps after it use them unchecked.
 */
#include "game/level/customers/Customer.h"

#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/config/LevelTables.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/FindRow.h"
#include "game/core/Ratio.h"
#include "game/core/TextUtils.h"
#include "game/level/customers/Avatar.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"

namespace {

constexpr float readingTime = 2, happyEffectTime = 1.5f, comboEffectTime = 2, signTime = 1.6f;   // seconds
constexpr float revivePatience = 0.7f, cheeredUpBy = 0.2f;                      // parts of the full patience
constexpr Vec2 overTheHead{60, 230}, belowTheOrder{0, -285};

// The pattern is known only at run time, so fmt::runtime is needed, and fmt checks it only when
// the sound is played.
void PlaySound(std::string_view pattern, const std::string& avatar) { Sound::Instance().PlayEffect(fmt::format(fmt::runtime(pattern), avatar)); }

}  // namespace

std::shared_ptr<Customer> Customer::Make(LevelCollection& level, int index, TimelineCustomerInfo order) {
    // A type of 0 or less counts as type 1.
    order.CustomerType = std::max(order.CustomerType, 1);
    auto* kind = FindRow(*level.CustomerTypeConfigs, static_cast<CustomerTypeEnum>(order.CustomerType), &::CustomerTypeConfig::CustomerId);
    // One known food is enough; the order is refused only if none of them exists.
    bool canHave = std::any_of(order.NewFoods.begin(), order.NewFoods.end(),
                               [&](int food) { return level.MapConfigSet->GetFoodConfigByFoodId(food); });
    // The stage and speed lookups read entries 0 to 2 of both lists without a check, so shorter
    // lists are refused here.
    if (kind && kind->PatientSteps.size() >= 3 && kind->DecPatienceSpeed.size() >= 3 && canHave)
        return std::make_shared<Customer>(level, index, std::move(order), *kind);
    Log::Error("guest {} of level {} cannot come: {}", index, level.LevelId, canHave ? "unknown or incomplete CustomerType" : "unknown food");
    return nullptr;
}

Customer::Customer(LevelCollection& level, int index, TimelineCustomerInfo order, const ::CustomerTypeConfig& kind)
    : CustomerIndex(index), TimelineInfo(std::move(order)), CustomerTypeConfig(&kind), level(level) {
    TimelineInfo.Time *= GapTimeRatio();
    // The maximum must be known before ResetPatientTime, which fills the patience up from it.
    MaxPatientTime = DynamicPatient();
    ResetPatientTime();
}

// ---- Settings from the level

int Customer::Wave() const {
    // PromptLocation holds the first guest of each later wave, in rising order. With {3, 7}, guest
    // 2 is in wave 0, guest 3 in wave 1 and guest 7 in wave 2.
    const std::vector<int>& starts = level.CopyConfig->PromptLocation;
    return static_cast<int>(std::find_if(starts.begin(), starts.end(), [this](int start) { return start > CustomerIndex; }) - starts.begin());
}

float Customer::DynamicPatient() const {
    const std::vector<int>& times = level.CopyConfig->PatientTime;
    if (times.empty()) return static_cast<float>(level.CopyConfig->OverlappedDefaultPatience);
    // Waves beyond the end of the list use its last time: with {30, 20}, wave 3 gets 20 seconds.
    return static_cast<float>(times[std::min(static_cast<size_t>(Wave()), times.size() - 1)]);
}

float Customer::GapTimeRatio() const {
    const std::vector<float>& ratios = level.CopyConfig->CustomerGapTime;
    if (ratios.empty()) return 1;
    int wave = Wave();
    constexpr int together = 3;   // a wave's first guest and this many more come without a gap
    // If a wave starts at guest 5, guests 5 to 8 get 0 and guest 9 gets the wave's ratio. The
    // first wave has no entry in PromptLocation, hence the check for wave > 0.
    if (wave > 0 && CustomerIndex <= level.CopyConfig->PromptLocation[wave - 1] + together) return 0;
    return ratios[std::min(static_cast<size_t>(wave), ratios.size() - 1)];
}

// ---- From the entrance to the exit

void Customer::Tick(float seconds) {
    if (PausePatienceNow) return;
    switch (State) {
        case CustomerStateEnum::E_Enter:
            // Repeated while the guest queues, so it sits down with unspent patience and with the
            // bonus that applies at that time.
            ResetPatientTime();
            if (level.DeskCtr->GetEmptySeatCount() < 1) return;
            State = CustomerStateEnum::E_ReadyWalkIn;
            [[fallthrough]];
        case CustomerStateEnum::E_ReadyWalkIn:
            // Without a free seat the state stays E_ReadyWalkIn and the next tick tries again. A
            // guest that can't come is already in E_Exit.
            if (!InitAvatarAndOrder()) return;
            Avatar->TryFlipX();
            Avatar->WalkWithEmotion(EmotionConst::C_Normal);
            State = CustomerStateEnum::E_WalkIn;
            return;
        case CustomerStateEnum::E_WalkIn:
            if (Avatar->IsWalking) return;
            PlaySound("sfx_guest_{}_Order", ActivityUtils::GetOriginalAvatarName(AvatarName));
            Avatar->RunStandAction();
            OrderController->ShowBook();
            // Patience doesn't fall during these seconds, because Wait is not called until they
            // are over.
            stateTimeLeft = readingTime;
            State = CustomerStateEnum::E_Waiting;
            return;
        case CustomerStateEnum::E_Waiting:
            stateTimeLeft -= seconds;
            if (stateTimeLeft > 0) return;
            State = CustomerStateEnum::E_WaitFinishing;
            [[fallthrough]];
        case CustomerStateEnum::E_WaitFinishing: return Wait(seconds);
        // Here the state means that the guest is cheering. A guest that hasn't come yet must not
        // be ticked in it, since BeginWalkOut needs a figure.
        case CustomerStateEnum::E_None:
            stateTimeLeft -= seconds;
            if (stateTimeLeft > 0) return;
            [[fallthrough]];
        // Wait sets this state and the walk starts only on a later tick. In between, ResetPatience
        // and OnRevive can still keep the guest.
        case CustomerStateEnum::E_ReadyWalkOut: return BeginWalkOut();
        case CustomerStateEnum::E_WalkOut:
            if (Avatar->IsWalking) return;
            State = CustomerStateEnum::E_Exit;
            Avatar->Hide();
            return;
        case CustomerStateEnum::E_Exit: return;
    }
}

void Customer::Wait(float seconds) {
    // The first call only puts the dishes on display; patience starts to fall with the next one.
    if (!OrderController->IsShowFood()) {
        OrderController->ShowFood();
        return RefreshPatience();
    }
    if (!IsBigFoodNow) PatientTime -= seconds * GetCurrentPatienceDecSpeed();
    RefreshPatience();
    OrderController->Tick(seconds);
    // Exactly 0 still counts as waiting. The state is checked again because the calls above may
    // have changed it.
    if (PatientTime >= 0 || State != CustomerStateEnum::E_WaitFinishing) return;
    State = CustomerStateEnum::E_ReadyWalkOut;
    Sound::Instance().PlayEffect("sfx_guest_Leave");
    if (Node* sign = MakeEffect(GamePrefabEnum::Leaves)) Tween::After(signTime, [sign] { sign->SetActive(false); }).On(*sign);
    ++level.LevelResult->CustomerLeaveCount;
    // Comes last, so that the state and the leave count are already right when a lost level is
    // reported.
    ReportFailure(GameFailedTypeEnum::E_Leave, true);
}

// Returns false if no seat is free, or if the guest can't come at all; only in the second case is the state E_Exit.
bool Customer::InitAvatarAndOrder() {
    DeskController& desk = *level.DeskCtr;
    Node* seat = desk.GetEmptySeat();
    if (!seat) return false;
    SeatNode = seat;
    // "Seat3" belongs to the third table.
    size_t number = static_cast<size_t>(
        std::max(0, CommonUtils::StringToInt(std::string_view(seat->Name()).substr(std::min<size_t>(4, seat->Name().size())))));
    size_t tables = desk.TableComponents.size();
    // Tables in the upper half use the last entrance, the others the first: of 4 tables, 1 and 2
    // use the first and 3 and 4 the last. For 5 tables the change comes at table 3, as 6 > 5.
    Node* entrance = desk.Entrances.empty() ? nullptr : desk.Entrances[number * 2 > tables ? desk.Entrances.size() - 1 : 0];
    OrderController = seat->GetBelow<OrderFrameController>();
    AvatarName = ChooseAvatar();
    // The number must be within 1 and the count of tables, because number - 1 is used as an index
    // below.
    if (number >= 1 && number <= tables && entrance && OrderController)
        Avatar = Avatar::Make(AvatarName, *seat, *entrance, CustomerTypeConfig->CustomerWalkSpeed);
    if (!Avatar) {
        Log::Error("guest {} has no figure, or {} has no table, entrance or bubble", AvatarName, seat->Name());
        // Gives the seat back, since this guest will never sit on it.
        desk.ResetSeatByName(seat->Name());
        State = CustomerStateEnum::E_Exit;
        return false;
    }
    ActivityUtils::OnInitAvatarAndOrder(AvatarName);
    TableComponent = desk.TableComponents[number - 1];
    TableComponent->Customer = this;
    if (const NPCAttrConfig* const* looks = level.NPCAttrConfigs.Find(ActivityUtils::GetOriginalAvatarName(AvatarName)))
        Avatar->Figure().SetScale((*looks)->NPCZoom);
    else Log::Error("npcattrconfig has no row for guest {}", AvatarName);
    desk.TopSeats();
    // Must follow the scaling above: a figure 200 high with a zoom of 1.5 puts the bubble at 300.
    OrderController->Owner().SetLocal({0, Avatar->Figure().Size().y * Avatar->Figure().Scale().y});   // above the guest's head
    OrderController->Init(TimelineInfo, level, *this, entrance->Local().x > seat->Local().x);
    return true;
}

std::string Customer::ChooseAvatar() const {
    // A type bound to one figure skips the draw and the black list.
    if (!CustomerTypeConfig->BindCustomerName.empty()) return CustomerTypeConfig->BindCustomerName;
    std::vector<std::string> blackList;
    if (level.WorldMapConfig)
        for (std::string_view name : Split(level.WorldMapConfig->CustomerBlackList, '#'))
            if (!name.empty()) blackList.emplace_back(name);
    // Figures bound to a type are reserved for it, so an ordinary guest doesn't take one.
    for (const ::CustomerTypeConfig& kind : *level.CustomerTypeConfigs)
        if (!kind.BindCustomerName.empty()) blackList.push_back(kind.BindCustomerName);
    // No figure is present twice while there are others to choose from, except those of an event.
    for (std::string& name : level.CustomerMgr->GetShowedAvatarNames())
        if (blackList.size() + 1 < AvatarConfig::Instance().Names.size()) blackList.push_back(std::move(name));
    // Guests already present were added only while the list was shorter than Names.size() - 1.
    // With 18 names they stop at 17 entries, so that they alone can't block every figure.
    return AvatarConfig::Instance().RandomGetName(blackList, level, CustomerIndex);
}

void Customer::SwitchToForce() {
    // Must precede InitAvatarAndOrder, which hands TimelineInfo to the bubble.
    TimelineInfo.NewFoods = TimelineInfo.Foods;
    if (!InitAvatarAndOrder()) return;
    State = CustomerStateEnum::E_WaitFinishing;
    Avatar->ForceSetStandPosition();
    Avatar->TryFlipX();
    // Zero seconds shows the dishes and the patience bar at once without costing any patience.
    Wait(0);
}

void Customer::BeginWalkOut() {
    // Turns the figure before the walk starts, so it doesn't leave backwards.
    Avatar->TryRevertFlipX();
    IsBigFoodNow = false;
    SetBigFoodEffectVisible(false);
    while (!happyEffectQueue.empty()) SetHappyEffectVisible(false);
    State = CustomerStateEnum::E_WalkOut;
    EmotionConst emotion = EmotionConst::C_Normal;
    // A guest that was served doesn't leave angry or upset, however late the last dish came;
    // unless it is happy it walks out normally.
    if (PatienceStage == PatienceStageEnum::E_Happy) emotion = EmotionConst::C_Happy;
    else if (!finished && PatienceStage == PatienceStageEnum::E_Angry) emotion = EmotionConst::C_Angry;
    else if (!finished && PatienceStage == PatienceStageEnum::E_Upset) emotion = EmotionConst::C_Upset;
    Avatar->WalkWithEmotion(emotion);
}

void Customer::LeaveLevel() {
    State = CustomerStateEnum::E_Exit;
    // The table may already belong to another guest, whose link must stay.
    if (TableComponent && TableComponent->Customer == this) TableComponent->Customer = nullptr;
    if (OrderController) OrderController->Hide();    // even if the table no longer refers to this guest
    if (Avatar) Avatar->Hide();
    SetBigFoodEffectVisible(false);
    while (!happyEffectQueue.empty()) SetHappyEffectVisible(false);
}

// ---- The order

bool Customer::IsOrdering() const {
    return !finished && (State == CustomerStateEnum::E_Waiting || State == CustomerStateEnum::E_WaitFinishing);
}

void Customer::ProvideFood(int foodId, int index) {
    OrderController->ProvideFood(foodId, index);
    GameEventDispatcher::Dispatch(ProvideFoodEvent{foodId, this});
    // An order that is already finished must not run FinishOrder again, or its patience would be
    // added to the total twice.
    if (finished) return;
    if (OrderController->IsProvideAll()) return FinishOrder();
    // A dish gives back some seconds, up to the full patience: with 28 of 30 left and a
    // ServingPatience of 5, the guest has 30, not 33.
    PatientTime = std::min(PatientTime + static_cast<float>(CustomerTypeConfig->ServingPatience), MaxPatience());
    RefreshPatience();
    Sound::Instance().PlayEffect("sfx_order_FinishOne");
}

void Customer::FinishOrder() {
    // Set first: from here on IsOrdering is false and RefreshPatience leaves the cheering pose
    // alone.
    finished = true;
    level.LevelResult->TotalPatience += CurrentProcess;
    if (GetCurrentPatienceStage() == PatienceStageEnum::E_Happy) level.CustomerMgr->SatisfiedSet.insert(CustomerIndex);
    State = CustomerStateEnum::E_None;
    // A ProgressCount of 5 or more earns the showtime pose, with its own duration.
    bool delighted = OrderController->ProgressCount > 4;
    stateTimeLeft = delighted ? GameCommonConst::C_CustomerShowtimeDuration : GameCommonConst::C_CustomerHappyDuration;
    Avatar->StandWithEmotion(delighted ? EmotionConst::C_Showtime : EmotionConst::C_Happy);
    Sound::Instance().PlayEffect("sfx_order_FinishAll");
    PlaySound("sfx_guest_{}_Complete", ActivityUtils::GetOriginalAvatarName(AvatarName));
    if (CustomerTypeConfig->CustomerId == CustomerTypeEnum::E_Happy) CheerUpOthers();
    // Sent last, so that listeners find the guest's state, the totals and the satisfied guests up
    // to date.
    GameEventDispatcher::Dispatch(OrderFinishEvent{this});
}

void Customer::CheerUpOthers() {
    for (const std::shared_ptr<Customer>& other : level.CustomerMgr->CustomerBornList) {
        // Only guests waiting for dishes are cheered up, not those still walking in, reading or
        // already served.
        if (other.get() == this || !other->CanProvideFood()) continue;
        // With a full patience of 30 seconds this adds 6, up to 30. The bar and pose follow when
        // that guest is next refreshed.
        other->PatientTime = std::min(other->PatientTime + cheeredUpBy * other->MaxPatience(), other->MaxPatience());
        other->SetHappyEffectVisible(true);
        // The other guest may be gone by then. If it has walked out, its queue is already empty
        // and hiding one more effect does nothing.
        Tween::After(happyEffectTime, [other = Ref<Customer>(*other)] {
            if (other) other->SetHappyEffectVisible(false);
        }).On(*other->OrderController);
    }
}

// ---- Patience

void Customer::ResetPatientTime() {
    // The bonus is part of MaxPatience, so it must be read before the patience is filled up.
    AddMaxPatientTime = AdvertisingBuffManager::Instance().GetPatienceTime();
    PatientTime = MaxPatience();
    // With 30 seconds and a bonus of 6, an angry type starts at 18 of 36, a ratio of 0.5.
    if (CustomerTypeConfig->CustomerId == CustomerTypeEnum::E_Angry) PatientTime /= 2;
}

float Customer::GetCurrentPatienceRatio() const { return Ratio(PatientTime, MaxPatience()); }

PatienceStageEnum Customer::GetCurrentPatienceStage() const {
    // The steps must rise, and a ratio equal to a step belongs to the lower stage. With {0.3, 0.6,
    // 0.8}, 0.8 is normal, 0.5 upset and 0.3 angry.
    const std::vector<float>& steps = CustomerTypeConfig->PatientSteps;
    float ratio = GetCurrentPatienceRatio();
    if (ratio > steps[2]) return PatienceStageEnum::E_Happy;
    if (ratio > steps[1]) return PatienceStageEnum::E_Normal;
    return ratio > steps[0] ? PatienceStageEnum::E_Upset : PatienceStageEnum::E_Angry;
}

CustomerLeaveStage Customer::GetLeaveStage() const {
    // Exactly 0 is not yet a failure, in line with Wait, which lets the guest go only below 0.
    if (PatientTime < 0) return CustomerLeaveStage::NotFinish;
    switch (GetCurrentPatienceStage()) {
        case PatienceStageEnum::E_Happy: return CustomerLeaveStage::Happy;
        case PatienceStageEnum::E_Angry: return CustomerLeaveStage::Angry;
        default: return CustomerLeaveStage::Satisfaction;
    }
}

// The speeds are listed from happy to angry, the reverse of PatientSteps, and the normal stage has
// none: it loses one second per second.
float Customer::GetCurrentPatienceDecSpeed() const {
    switch (GetCurrentPatienceStage()) {
        case PatienceStageEnum::E_Happy: return CustomerTypeConfig->DecPatienceSpeed[0];
        case PatienceStageEnum::E_Upset: return CustomerTypeConfig->DecPatienceSpeed[1];
        case PatienceStageEnum::E_Angry: return CustomerTypeConfig->DecPatienceSpeed[2];
        default: return 1;
    }
}

void Customer::RefreshPatience() {
    if (!OrderController || !Avatar) return;   // not seated yet
    CurrentProcess = GetCurrentPatienceRatio();
    OrderController->SetProgress(CurrentProcess, true);
    PatienceStageEnum stage = GetCurrentPatienceStage();
    // Pose, sound and angry count belong to a change of stage, not to each tick. A guest that
    // recovers and gets angry again is counted again.
    if (stage == PatienceStage) return;
    PatienceStage = stage;
    if (!finished)
        Avatar->StandWithEmotion(stage == PatienceStageEnum::E_Angry   ? EmotionConst::C_Angry
                                 : stage == PatienceStageEnum::E_Upset ? EmotionConst::C_Upset
                                                                       : EmotionConst::C_Normal);
    if (stage != PatienceStageEnum::E_Angry) return;
    Sound::Instance().PlayEffect("sfx_guest_Angry");
    ++level.LevelResult->CustomerAngryCount;
    // An angry guest stays seated; its order is closed only if this loses the level.
    ReportFailure(GameFailedTypeEnum::E_Angry, false);
}

// If this loses the level, a guide may speak first; the order is closed after that.
void Customer::ReportFailure(GameFailedTypeEnum mistake, bool leaves) {
    // A guide can run this much later, so it holds a reference that tells whether the guest still
    // exists.
    auto end = [self = Ref<Customer>(*this), leaves] {
        if (!self) return;
        self->OrderController->Close();
        if (leaves) GameEventDispatcher::Dispatch(OrderHalfDoneEvent{self.Get()});
    };
    if (IsLostBy(level.CopyConfig->LevelFailType, mistake)) {
        // Recorded before the guide is told, so that the cause is already known when it reacts.
        level.LevelResult->TriggeredFailedType = mistake;
        level.LevelResult->TriggeredFailedCustomer = this;
        GameGuideManager::Instance().OnGameEvent({.GuideEventType = GGEventTypeEnum::LevelFailed,
                                                  .ParamId = static_cast<int>(mistake),
                                                  .LeaveCustomer = this,
                                                  .EndAction = end});
    } else if (leaves) {
        // The level goes on, so there is nothing to wait for. A guest that is merely angry keeps
        // its order open.
        end();
    }
}

void Customer::SetCustomerPatience(int stage) {
    const std::vector<float>& steps = CustomerTypeConfig->PatientSteps;
    if (stage < 1 || stage > static_cast<int>(steps.size())) return;
    // Sets the ratio to the step that closes the stage: with {0.3, 0.6, 0.8} and 30 seconds, stage
    // 2 leaves 18 seconds, which still counts as upset.
    PatientTime = MaxPatience() * steps[stage - 1];
    RefreshPatience();
}

// The level ended as this guest was leaving hungry, but the player may go on with it: undoes the leaving.
void Customer::UndoLeaving() {
    // Both counts must include this guest already; Wait raised the first one.
    --level.LevelResult->CustomerLeaveCount;
    --level.LevelResult->ServeCustomerCntMap[CustomerLeaveStage::NotFinish];
    // The guest takes its old seat and table again, so SeatNode and TableComponent must still be
    // set.
    level.DeskCtr->TakeSeat(*SeatNode);
    TableComponent->Customer = this;
}

void Customer::ResetPatience(float gap) {
    // Must come before the state changes, because IsLeavingHungry reads the state.
    if (IsLeavingHungry()) UndoLeaving();
    State = CustomerStateEnum::E_WaitFinishing;
    PatientTime = MaxPatience() - gap;
    RefreshPatience();
}

void Customer::OnRevive() {
    if (GetCurrentPatienceRatio() >= revivePatience) return;
    // Of 30 seconds the gap is 9, which leaves 21, the same 0.7 that other guests get below. Going
    // through ResetPatience also takes back the seat and the counts.
    if (IsLeavingHungry()) return ResetPatience(MaxPatience() * (1 - revivePatience));
    PatientTime = MaxPatience() * revivePatience;
    RefreshPatience();
}

void Customer::UseSmallFood() {
    // A guest on its way in or out gets nothing. The bar isn't redrawn here but at the next
    // refresh.
    if (Avatar && !Avatar->IsWalking) PatientTime = MaxPatience();
}

// ---- Effects above the guest

Node* Customer::MakeEffect(GamePrefabEnum kind) const {
    Node* effect = Avatar ? GameItemPool::Instance().GetClone(kind) : nullptr;
    if (!effect) return nullptr;
    // The figure's origin is converted to the space of the effect's parent first, because the
    // effect is placed there and not under the figure.
    effect->SetLocal(Avatar->Figure().Map({}, *effect->Parent()) + overTheHead);
    effect->SetActive(true);
    return effect;
}

void Customer::SetBigFoodEffectVisible(bool visible) {
    if (visible) {
        // A repeated call keeps the one effect, but still refills the patience. IsBigFoodNow,
        // which stops the patience from falling, is not changed here.
        if (!bigFoodEffect) bigFoodEffect = MakeEffect(GamePrefabEnum::Happy);
        PatientTime = MaxPatience();
    } else {
        if (bigFoodEffect) bigFoodEffect->SetActive(false);
        bigFoodEffect = nullptr;
    }
}

void Customer::SetHappyEffectVisible(bool visible) {
    if (visible) {
        if (Node* effect = MakeEffect(GamePrefabEnum::Happy)) happyEffectQueue.push_back(effect);
    } else if (!happyEffectQueue.empty()) {
        // The node may be gone by now; its entry is removed all the same, so the queue keeps
        // moving.
        if (Ref<Node> oldest = happyEffectQueue.front()) oldest->SetActive(false);
        happyEffectQueue.pop_front();
    }
}

void Customer::AddComboEffect(int count) {
    const ComboConfig* combo = FindRow(*level.ComboConfigs, count, &ComboConfig::Id);
    if (!combo) return;
    constexpr GamePrefabEnum kinds[] = {GamePrefabEnum::Combo3, GamePrefabEnum::Combo4, GamePrefabEnum::Combo5};
    // The range check protects kinds[count - 3], which has entries for 3, 4 and 5 only.
    bool shown = combo->Display && count >= 3 && count <= 5 && OrderController && OrderController->LastProvideFoodTs;
    if (Node* effect = shown ? GameItemPool::Instance().GetClone(kinds[count - 3]) : nullptr) {
        // Read before the old effect is completed, because that effect's callback sets comboEffect
        // to null. If +10 still shows and the new reward is 15, the label says +25.
        int before = comboEffect ? comboCoins : 0;   // replaces an effect that still shows, and adds its coins
        // The old effect has to end before comboEffect is replaced, or its callback would later
        // clear the reference to the new one.
        if (comboEffect) Tweens::Of(*comboEffect).Complete();
        comboCoins = before + GameHelper::GetComboReward(level, count);
        comboEffect = effect;
        effect->SetActive(true);
        if (Node* number = effect->FindBelow("Number"))
            if (Label* label = number->Get<Label>()) label->SetText(fmt::format("+{}", comboCoins));
        effect->SetLocal(OrderController->LastProvideFoodTs->Map(belowTheOrder, *effect->Parent()));
        OrderController->SetFoodCheckedDelayTime(comboEffectTime);
        // The timer hangs on the effect itself, while the guest may leave earlier and is therefore
        // held by a checked reference.
        Tween::After(comboEffectTime, [effect, guest = Ref<Customer>(*this)] {
            effect->SetActive(false);
            if (guest) guest->comboEffect = nullptr;
        }).On(*effect);
    }
    // The sound depends only on the combo's row, so it plays even if no effect is shown.
    if (!combo->Audio.empty()) Sound::Instance().PlayEffect(combo->Audio);
}
