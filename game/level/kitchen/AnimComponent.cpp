/*
 * Animates a kitchen tool that stoves can share: it either stays and plays while one of them
 * works, or travels between them. Stoves register through TryInit, which must come before anything
 * plays. When a stove starts, the moving kinds plan how long a visit may take; TryStartAnim then
 * picks a stove, Visit goes there, and Tick counts down to the next pick. playedList holds the
 * stoves already visited. When none is left to visit, Reset brings the tool home.
 */
#include "game/level/kitchen/AnimComponent.h"

#include "engine/core/Node.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "game/config/MapTables.h"
#include "game/level/kitchen/CookComponent.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"

static constexpr float jumpTime = 0.2f;              // seconds that a jump takes

AnimComponent& AnimComponent::AddTo(Node& node, CookAnimType type) {
    switch (type) {
        case CookAnimType::Bottle: return node.Add<BottleAnimComponent>();
        case CookAnimType::Spoon: return node.Add<SpoonAnimComponent>();
        case CookAnimType::BottleAndCup: return node.Add<BottleAndCupAnimComponent>();
        case CookAnimType::Sandwich: return node.Add<SandwichAnimComponent>();
        default: return node.Add<StaticAnimComponent>();
    }
}

void AnimComponent::TryInit(CookComponent& cook, const LevelCollection& level, int upgrade) {
    if (std::ranges::find(Cooks, &cook) == Cooks.end()) Cooks.push_back(cook);
    // Later calls only add their stove; the level, the look and the start position are set up
    // once.
    if (levelCollection) return;
    levelCollection = &level;
    upgradeLevel = upgrade;
    animator = Owner().Get<Animator>();
    if (Node* look = FoodHelper::ShowLook(level, Owner(), upgrade)) Begin(*look);
}

bool AnimComponent::StaysIdle() const { return !levelCollection || levelCollection->LevelResult->UseInstantBoost; }

void AnimComponent::Play(const std::string& step) const {
    if (animator) animator->PlayFrom(fmt::format("Map{}_drink_{}", levelCollection->MapId, step), 0);
}

// ---- One that stays

void StaticAnimComponent::CheckAnim() {
    if (StaysIdle()) return;
    bool works = std::ranges::any_of(Cooks, [](const Ref<CookComponent>& cook) { return cook && cook->IsWork(); });
    if (works != std::exchange(working, works)) Play(works ? "work" : "idle");
}

void StaticAnimComponent::Reset() {
    working = false;
    if (levelCollection) Play("idle");
}

// ---- One that goes from stove to stove

void MovingAnimComponent::Begin(Node&) { defaultPos = Owner().World(); }

void MovingAnimComponent::CookStartWorkEvent(CookComponent& cook) {
    if (StaysIdle()) return;
    std::erase(playedList, &cook);                   // it has started again and needs a new visit
    int count = 0;
    float longest = 0;
    for (const Ref<CookComponent>& each : Cooks) {
        float time = each ? each->GetLeftWorkTime() : 0;
        count += time > 0;
        longest = std::max(longest, time);
    }
    // Only stoves with time left count: with 4, 0 and 10 seconds, Plan gets 2 stoves and 10
    // seconds. The count is at least 1 here, so Plan can divide by it.
    if (longest > 0) Plan(count, longest);
}

void MovingAnimComponent::CookEndWorkEvent() {
    if (!StaysIdle()) std::erase_if(playedList, [](const Ref<CookComponent>& cook) { return !cook || cook->GetLeftWorkTime() <= 0; });
}

void MovingAnimComponent::TryStartAnim() {
    CookComponent* next = nullptr;
    // The stove that finishes soonest goes first, and one already in playedList is passed over.
    // With 4 and 10 seconds left, the first visit goes to the one with 4.
    for (const Ref<CookComponent>& cook : Cooks) {
        float time = cook ? cook->GetLeftWorkTime() : 0;
        if (time > 0 && (!next || time < next->GetLeftWorkTime()) && std::ranges::find(playedList, cook) == playedList.end()) next = cook.Get();
    }
    if (!next) return Reset();
    playedList.push_back(next);
    Visit(*next);
}

void MovingAnimComponent::Reset() {
    playedList.clear();
    if (levelCollection) Owner().SetWorld(defaultPos);
}

// ---- The bottle

void BottleAnimComponent::Plan(int count, float longest) {
    // Shares the longest time equally. A lone stove with 10 seconds gets a visit of 10; if a
    // second starts 2 seconds later with 12, the share is 12 / 2 = 6, and the current visit is cut
    // from 8 to 6. A running visit is never lengthened.
    currentGapAnimTime = longest / static_cast<float>(count);
    if (workAnimTime <= 0) TryStartAnim();
    else workAnimTime = std::min(workAnimTime, currentGapAnimTime);
}

void BottleAnimComponent::Visit(CookComponent& cook) {
    Owner().SetWorld(cook.GetAnimNodePos());
    workAnimTime = currentGapAnimTime;
    Show("move");
    Tween::After(jumpTime, [this] {
        // Reset may have ended the visit during the jump, and the idle clip must then stay.
        if (workAnimTime > 0) Show("work");
    }).On(*this);
}

void BottleAnimComponent::Tick(float seconds) {
    if (isPause || workAnimTime <= 0) return;
    float before = std::exchange(workAnimTime, workAnimTime - seconds);
    // Comparing the time before and after finds the one tick that crosses jumpTime, so move2
    // starts once. A visit of 0.2 seconds or less never crosses it and skips that clip.
    if (before > jumpTime && workAnimTime <= jumpTime) Show("move2");
    if (workAnimTime <= 0) TryStartAnim();
}

void BottleAnimComponent::Reset() {
    workAnimTime = currentGapAnimTime = 0;
    MovingAnimComponent::Reset();
    if (levelCollection) Show("idle");
}

// ---- With cups

void BottleAndCupAnimComponent::Visit(CookComponent& cook) {
    for (const Ref<CookComponent>& other : Cooks)
        if (Animator* cup = other && other != &cook ? other->GetCupAnimator() : nullptr)
            cup->PlayFrom(fmt::format("Map{}_drink_water_idle", levelCollection->MapId), 0);
    // Set before the base's Visit, whose Show already plays the move clip on this cup.
    currentCupAnimator = cook.GetCupAnimator();
    BottleAnimComponent::Visit(cook);
}

void BottleAndCupAnimComponent::Show(const std::string& step) {
    Play(step);
    if (currentCupAnimator) currentCupAnimator->PlayFrom(fmt::format("Map{}_drink_water_{}", levelCollection->MapId, step), 0);
}

// ---- The sandwich

void SandwichAnimComponent::Begin(Node& look) {
    BottleAnimComponent::Begin(look);
    oriParent = Owner().Parent();
}

void SandwichAnimComponent::Visit(CookComponent& cook) {
    // The parent changes first, so that the world position set by the base's Visit is the final
    // one.
    if (Node* place = cook.GetAnimNodeParentNode()) place->AddChild(Owner());
    BottleAnimComponent::Visit(cook);
}

void SandwichAnimComponent::Reset() {
    if (oriParent && Owner().Parent() != oriParent) oriParent->AddChild(Owner());
    BottleAnimComponent::Reset();
}

// ---- The spoon

void SpoonAnimComponent::Begin(Node& look) {
    MovingAnimComponent::Begin(look);
    animator = look.Get<Animator>();
    auto length = [this](const char* step) { return animator ? animator->LengthOf(fmt::format("Map{}_drink_{}", levelCollection->MapId, step)) : 1; };
    dropTime = length("move2");
    liftTime = length("move3");
    readyTime = length("ready") * (upgradeLevel == 2 ? 0.75f : 1);
}

float SpoonAnimComponent::TimeOf(SpoonAnimState state) const {
    switch (state) {
        case SpoonAnimState::Ready: return readyTime;
        case SpoonAnimState::Drop: return dropTime;
        case SpoonAnimState::Lift: return liftTime;
        case SpoonAnimState::Fly: case SpoonAnimState::Work: return visitTime;
        default: return 0;
    }
}

float SpoonAnimComponent::CurrentLeftTime() const {
    // Adds the states still to come, which relies on their order in the enum: during Drop the sum
    // is left + visitTime + liftTime.
    float sum = left;
    for (int state = static_cast<int>(spoonAnimState) + 1; state <= static_cast<int>(SpoonAnimState::Lift); ++state)
        sum += TimeOf(static_cast<SpoonAnimState>(state));
    return sum;
}

// All visits together should last as long as the last stove works.
void SpoonAnimComponent::Plan(int count, float longest) {
    // Takes out the fixed drop and lift and halves the rest between flying and working. With 0.5
    // seconds each for drop and lift, 10 seconds for 2 visits give (10 - 2) / 2 / 2 = 2, so a
    // visit lasts 2 + 0.5 + 2 + 0.5 = 5. If the time is too short, the result is 0.
    auto timeFor = [this](float time, int visits) {
        return std::max((time - (dropTime + liftTime) * static_cast<float>(visits)) / static_cast<float>(visits) / 2, 0.0f);
    };
    bool idle = spoonAnimState == SpoonAnimState::Idle;
    float ready = idle ? readyTime : spoonAnimState == SpoonAnimState::Ready ? left : 0;
    flyTime = timeFor(longest - ready, count);
    if (idle) return TryStartAnim();
    float whole = ready + flyTime + dropTime + flyTime + liftTime;
    if (CurrentLeftTime() > whole) {                 // this visit would last too long now
        // Flying and working start anew with the shorter time, and a drop goes straight to work.
        // Ready runs on, and the states after it take the new visitTime.
        visitTime = flyTime;
        if (spoonAnimState != SpoonAnimState::Ready && spoonAnimState != SpoonAnimState::Lift)
            Enter(spoonAnimState == SpoonAnimState::Drop ? SpoonAnimState::Work : spoonAnimState);
    } else if (count > 1) {
        // The current visit keeps its length, and the others share what remains. If the spoon is
        // working and its visit has 2.5 seconds to go, 12.5 seconds for 2 stoves leave 10 for the
        // other; with the drop and lift above, flyTime becomes 4.5.
        flyTime = timeFor(longest - ready - CurrentLeftTime(), count - 1);
    }
}

void SpoonAnimComponent::Visit(CookComponent& cook) {
    visited = cook;
    visitTime = flyTime;
    Enter(spoonAnimState == SpoonAnimState::Idle ? SpoonAnimState::Ready : SpoonAnimState::Fly);
}

void SpoonAnimComponent::Enter(SpoonAnimState state) {
    static constexpr const char* steps[] = {"idle", "ready", "move", "move2", "work", "move3"};
    spoonAnimState = state;
    left = TimeOf(state);
    Play(steps[static_cast<size_t>(state)]);
    // Stops an unfinished flight, which would otherwise pull against a new one.
    Tweens::Of(*this).Kill();
    if (!visited) return;
    if (state == SpoonAnimState::Fly) Tween::MoveWorld(Owner(), visited->GetAnimNodePos(), left).On(*this);
    visited->SwitchWorkSound(state == SpoonAnimState::Work);
}

void SpoonAnimComponent::Tick(float seconds) {
    if (isPause || spoonAnimState == SpoonAnimState::Idle) return;
    left -= seconds;
    if (left > 0) return;
    if (spoonAnimState == SpoonAnimState::Lift) TryStartAnim();
    else Enter(static_cast<SpoonAnimState>(static_cast<int>(spoonAnimState) + 1));
}

void SpoonAnimComponent::Reset() {
    MovingAnimComponent::Reset();
    for (const Ref<CookComponent>& cook : Cooks)
        if (cook) cook->SwitchWorkSound(false);
    visited = {};
    if (levelCollection) Enter(SpoonAnimState::Idle);
}

// The countdown, the clip and the flight must stop together, or the spoon would arrive before or
// after its state changes.
void SpoonAnimComponent::Pause() {
    isPause = true;
    if (animator) animator->SetSpeed(0);
    Tweens::Of(*this).Pause();
}

void SpoonAnimComponent::Resume() {
    isPause = false;
    if (animator) animator->SetSpeed(1);
    Tweens::Of(*this).Play();
    if (visited) visited->SwitchWorkSound(spoonAnimState == SpoonAnimState::Work);
}
