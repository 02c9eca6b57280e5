/*
 * Runs the guides of a level, one at a time. A game event goes to the running step or may start a
 * group, whose steps are copied and then carried out by one executor after another. Step() has to
 * be called regularly: it waits while play is covered, keeps mask and arrow on the target, and
 * moves on when the executor reports the end. The starting event is kept during the guide, since
 * its EndAction and the end of a lost level are put off until OnGuideEnded. The last methods tell
 * the kitchen what the guide allows.
 */
#include "game/level/guide/GameGuideManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/Screen.h"
#include "game/config/ItemTables.h"
#include "game/config/MapConfigSet.h"
#include "game/core/FindRow.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/tutorial/GuideArrow.h"
#include "game/guide/tutorial/GuideMask.h"
#include "game/guide/tutorial/GuideNpcSay.h"
#include "game/guide/tutorial/KnownLessons.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/level/guide/GGConfigManager.h"
#include "game/level/guide/GGStepExecutor.h"
#include "game/level/guide/GuideSkip.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelGoals.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/LevelUtils.h"

GameGuideManager::GameGuideManager() = default;
GameGuideManager::~GameGuideManager() = default;

void GameGuideManager::InitImmediately() {
    Keep(EventDispatcher::Listen([this](const GuideGameEvent& event) { OnGameEvent(event); }));
}

// ---- Starting a guide

void GameGuideManager::OnGameEvent(const GuideGameEvent& event) {
    bool losesLevel = event.GuideEventType == GGEventTypeEnum::LevelFailed;
    // A running guide takes events for its current step. Two kinds get past it and end it: a lost
    // level, and an event with an EndAction, which somebody is waiting for.
    if (running && !losesLevel && !event.EndAction) return guideStepExecutor->OnGameEvent(event.GuideEventType, event.ParamId);
    if (running) Reset();                                   // no guide may delay the end of a level
    if (const GGGroup* group = FindGroup(event)) {
        // Must be stored before the guide starts, because the executor and the actions of the
        // first step already read it.
        triggerEventData = event;
        InitNewGuide(group->Id);
        return;
    }
    // No guide took the event, so what it had put off happens now. Otherwise OnGuideEnded does
    // this after the last step.
    if (event.EndAction) event.EndAction();
    bool paused = LevelCollection && LevelCollection->SceneFsmGame && LevelCollection->SceneFsmGame->IsPause();
    if (losesLevel && !paused) GameEventDispatcher::Dispatch(GameEndEvent{});
}

const GGGroup* GameGuideManager::FindGroup(const GuideGameEvent& event) const {
    // The checks made here let Triggers use the level without testing it again.
    if (banned || !LevelCollection || !LevelCollection->DeskCtr || !LevelCollection->SceneFsmGame) return nullptr;
    // Once the game has ended, only the window about the loss can still bring up a guide.
    if (LevelCollection->SceneFsmGame->IsGameEnd() && event.GuideEventType != GGEventTypeEnum::PopLevelFailedUI) return nullptr;
    return FindRow(GGConfigManager::Instance().Tables().GuideGroups, [&](const GGGroup& group) { return Triggers(group, event); });
}

bool GameGuideManager::Triggers(const GGGroup& group, const GuideGameEvent& event) const {
    using enum GGEventTypeEnum;
    if (group.TriggerType != event.GuideEventType) return false;
    // Guides for a lost level skip this block, so neither the mode nor an earlier showing keeps
    // them away.
    if (event.GuideEventType != LevelFailed) {
        if (mode == GameGuideActionType::Ignore) return false;
        KnownLessons::MarkFinished();
        // Only the Normal mode asks whether the player has finished this group before; modes other
        // than Normal and Ignore show it again.
        if (mode == GameGuideActionType::Normal && GameHelper::GetGameGuideState(group.Id)) return false;
    }
    const ::CopyConfig& rules = *LevelCollection->CopyConfig;
    // A FailedType or PassType of 0 means that the group suits levels with any such rule.
    if (group.FailedType >= 1 && !IsLostBy(rules.LevelFailType, static_cast<GameFailedTypeEnum>(group.FailedType))) return false;
    if (group.PassType > 0 && rules.LevelPassType != group.PassType) return false;

    const std::vector<int>& values = group.TriggerValue1.values;
    switch (event.GuideEventType) {
        case LevelStart: {
            if (values.empty() || group.TriggerValue2.values.empty()) return false;
            // Chooses the comparison. If the first value is 5, then 0 accepts just 5, 1 accepts 6
            // and above, and -1 accepts 4 and below; 2 or more accepts nothing.
            int which = group.TriggerValue2.values[0];   // see GGGroup
            if (which == 0) return event.ParamId == values[0];
            if (which == 1) return event.ParamId > values[0];
            return which < 0 && event.ParamId < values[0];
        }
        case FoodBurn: {
            // With both of the chef's hands full, the guide would make the player throw away what the chef carries.
            const MasterComponent* chef = MasterComponent::Instance();
            // Where dropping or burning food loses the level, this guide stays away as well.
            return chef && chef->CurHandCount < 2 && !IsLostBy(rules.LevelFailType, GameFailedTypeEnum::E_Drop) &&
                   !IsLostBy(rules.LevelFailType, GameFailedTypeEnum::E_Burnt) && group.TriggerValue1.Allows(event.ParamId);
        }
        case LevelFailed:
        case AreaWorkStart:
        case DropFood:
        case GuideFinished:
        case PopLevelFailedUI: return group.TriggerValue1.Allows(event.ParamId);
        // Other events can end a step but not start a guide, even if a row names them as its
        // trigger.
        default: return false;
    }
}

void GameGuideManager::ResetSpecialGuide(int levelId) {
    const GGGroup* combo = FindRow(GGConfigManager::Instance().Tables().GuideGroups, ComboGuideGroupId, &GGGroup::Id);
    // Forgets that the combo guide was seen, so that it can come again in the levels its row
    // lists. Levels that are being unlocked again are left out.
    if (!combo || !combo->TriggerValue1.Contains(levelId) || CommonUtils::IsReunlockLevel(levelId)) return;
    if (GameHelper::GetGameGuideState(ComboGuideGroupId)) GameHelper::SaveGameGuide(ComboGuideGroupId, false);
}

// ---- Its steps

bool GameGuideManager::InitNewGuide(int groupId) {
    const GameGuideTables& tables = GGConfigManager::Instance().Tables();
    const GGGroup* group = FindRow(tables.GuideGroups, groupId, &GGGroup::Id);
    // The order matters: the widgets are made only once it is certain that there is a group and a
    // kitchen to show it in.
    bool shown = group && LevelCollection && LevelCollection->DeskCtr && widgets.Make([this](GGTouchMaskEnum touch) { OnTouchMask(touch); });
    if (!shown) return false;
    if (!skip) skip = GuideSkip::Create(UIRoot::Instance().mGuideRoot(), [this] { SkipGuide(); });
    Log::Info("StartNewGuide:{}", groupId);
    // Group and steps are copies, since ReadData may replace the tables during the guide. The
    // executor refers to an element of currentGuideSteps, so that list must not change while a
    // step runs.
    currentGuideGroup = *group;
    currentGuideSteps.clear();
    std::ranges::copy_if(tables.GuideSteps, std::back_inserter(currentGuideSteps), [groupId](const GGStep& step) { return step.GroupId == groupId; });
    // This is an index into the copied steps, not a StepId from the table.
    currentStepId = 0;
    running = true;
    // A group without steps ends right here, through OnGuideEnded, and still counts as started.
    RunStep();
    return true;
}

const GGStep* GameGuideManager::CurrentStep() const {
    // Null also means that the last step is over, which is how RunStep notices the end.
    return running && currentStepId < currentGuideSteps.size() ? &currentGuideSteps[currentStepId] : nullptr;
}

bool GameGuideManager::BlocksPlay() const {
    const GGStep* step = CurrentStep();
    return step && !step->FreeClick;
}

bool GameGuideManager::HasToWait() const {
    const SceneFsmGame* scene = LevelCollection->SceneFsmGame;
    // Only a step that leaves the kitchen free waits for a pause or a window to end. A blocking
    // step carries on regardless.
    return !BlocksPlay() && ((scene && scene->IsPause()) || GameUIController::IsCovered());
}

void GameGuideManager::RunStep() {
    const GGStep* step = CurrentStep();
    if (!step) return OnGuideEnded();
    // Replaces the previous executor and starts the clock of the new step.
    guideStepExecutor = std::make_unique<GGStepExecutor>(*step, *LevelCollection, triggerEventData);
    if (step->FinishType == GGEventTypeEnum::TouchBigFoodButton) GiveCandy();
    widgets.Hide();
    Explain();
    PointAtTarget();
    // Even a step that finishes immediately gets this far, because IsFinished is not asked before
    // the next Step().
    actions.Do(*step, *LevelCollection, triggerEventData);
}

void GameGuideManager::Explain() {
    const GGStep& step = *CurrentStep();
    if (skip) skip->Show();
    if (step.DialogKey.empty()) return;
    Vec2 place{static_cast<float>(step.DialogPos[0]), static_cast<float>(step.DialogPos[1])};
    // The button's event comes back through OnGameEvent and ends the step if its FinishType is
    // ClickNpcBtn.
    widgets.Say->NpcSay({step.DialogKey, place, step.DialogType, step.DialogContinue, step.DialogButton},
                        [] { EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::ClickNpcBtn}); });
}

// Without a candy, the guide would lead the player to the shop.
void GameGuideManager::GiveCandy() const {
    if (GameHelper::GetBoostCount(BoostTypeEnum::E_Candy) > 0) return;
    CommonUtils::AddReward(static_cast<int>(BoostTypeEnum::E_Candy), 1, {ItemChangeReason::Fte});
    if (LevelCollection->GameUICtr) LevelCollection->GameUICtr->RefreshFoodBoostUI();
}

// While the target is missing there is nothing to tap, so the whole kitchen can be used until it is back.
void GameGuideManager::PointAtTarget() {
    const GGStep& step = *CurrentStep();
    bool lost = guideStepExecutor->HasLostTarget(), masked = step.HasMask && !lost;
    if (skip && !skip->Owner().Active()) Explain();              // again, after a pause
    // In all other steps the desk ignores direct taps, and only those in the hole reach it, by way
    // of OnTouchMask.
    LevelCollection->DeskCtr->AllowClickDesk = step.FreeClick || lost;
    if (!masked) widgets.Mask->Leave();
    if (lost) return widgets.Arrow->Hide();
    // The margin is added to the target's place: a margin of (0, 40) and a target at (200, 100)
    // give (200, 140). For a step without a target, the margin itself is the position.
    Vec2 center = step.HoleMarginPos ? Vec2{static_cast<float>((*step.HoleMarginPos)[0]), static_cast<float>((*step.HoleMarginPos)[1])} : Vec2{};
    if (std::optional<Vec2> target = guideStepExecutor->Target()) center += CommonUtils::WorldToCanvasPos(UIRoot::Instance().mGuideRoot(), *target);
    Vec2 half{step.HoleRadius, step.HoleRadius};
    // The mask is set up once for a target; after that it only follows, so MaskDelayTime isn't
    // applied again each time.
    if (masked && !widgets.Mask->HasTarget()) {
        widgets.Mask->ChangeTarget(center, half, step.IsTransparentMask, step.MaskDelayTime);
        widgets.Mask->SetCircleVisible(step.HasArrow);
    } else if (masked) {
        widgets.Mask->Follow(center, half);
    }
    if (step.HoleRadius > 0) widgets.Say->KeepClearOf(center, half);
    if (skip) skip->KeepClearOf({center - half, center + half});
    if (step.HasArrow) widgets.Arrow->PointTo(center, step.HoleRadius, step.ArrowType);
}

void GameGuideManager::Step() {
    if (!running) return;
    // The kitchen has gone, so the guide is dropped without being saved as finished.
    if (!LevelCollection || !LevelCollection->DeskCtr) return Reset();
    if (HasToWait()) {
        widgets.Hide();
        if (skip) skip->Hide();
        // Moves the start of the step along with the clock. If it began at 10 and waits for 3
        // seconds, a DelayEndTime of 5 runs out at 18.
        return guideStepExecutor->Wait(Clock::Instance().Delta());
    }
    if (!guideStepExecutor->IsFinished()) return PointAtTarget();
    // Has to come before the index moves on, or it would report the next step, or read a null one
    // after the last.
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventIngameguideStepFinish, std::to_string(CurrentStep()->StepId));
    ++currentStepId;
    RunStep();
}

// Passes taps in the hole on to the kitchen or a boost's button, except in steps that any tap ends.
void GameGuideManager::OnTouchMask(GGTouchMaskEnum touch) {
    const GGStep* step = CurrentStep();
    if (!step) return;
    // The executor hears of the tap first, whether or not it is passed on below.
    guideStepExecutor->OnTouchMaskEvent(touch);
    if (touch == GGTouchMaskEnum::Outside || step->FinishType == GGEventTypeEnum::TouchAny) return;
    DeskController& desk = *LevelCollection->DeskCtr;
    int hole = static_cast<int>(step->HoleBindType);
    // Read before the click is passed on: the click may raise events that end the guide, and then
    // the step and its executor are gone.
    bool boost = guideStepExecutor->EndsWithTap();
    Vec2 pixel = Screen::Instance().FromNode(widgets.Mask->Owner(), widgets.Mask->Center());
    if (Vec2 point; desk.ResponseRoot && Screen::Instance().ToNode(*desk.ResponseRoot, pixel, point)) desk.CheckClickEvent(point, true);
    // The level is tested again because the click above may have ended it.
    if (boost && LevelCollection && LevelCollection->GameUICtr) LevelCollection->GameUICtr->CheckGuideClickHole(hole);
}

// ---- Ending it

void GameGuideManager::Stop() {
    // Cleared first, so that whatever the cleanup sets off finds no guide running.
    running = false;
    guideStepExecutor.reset();
    widgets.Hide();
    if (skip) skip->Hide();
    if (LevelCollection && LevelCollection->DeskCtr) {
        LevelCollection->DeskCtr->AllowClickDesk = true;
        actions.UndoAll();
    } else {
        // Without a desk there is nothing left to restore, so the actions are only forgotten.
        actions.Forget();
    }
}

// Breaks a guide off: nothing is saved or reported, and the EndAction of its trigger is discarded
// without being called. OnGuideEnded is the way to end one properly.
void GameGuideManager::Reset() {
    if (running) Stop();
    triggerEventData = {};
}

// Stops the guide first, because what follows may start the next one or end the level.
void GameGuideManager::OnGuideEnded() {
    if (!running) return;
    // Holds on to the level, since the EndAction or a listener may make the manager let go of it.
    std::shared_ptr<::LevelCollection> level = LevelCollection;
    if (!level || !level->DeskCtr) return Reset();
    Stop();
    // Empties the member before anything else runs, so that a guide started from here can store
    // its own trigger. The group's values are copied below for the same reason.
    GuideGameEvent trigger = std::exchange(triggerEventData, {});
    int group = currentGuideGroup.Id;
    bool restartsTime = currentGuideGroup.IsNeedResetTime, losesLevel = trigger.GuideEventType == GGEventTypeEnum::LevelFailed;
    // The number of steps completed: 2 if the guide is ended during its third step.
    std::string reached = std::to_string(currentStepId);
    if (trigger.EndAction) trigger.EndAction();
    // Saved before GuideFinished is raised, so that a listener already finds this group done.
    // Guides for a lost level aren't saved and can come again.
    if (!losesLevel) GameHelper::SaveGameGuide(group, true);
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::GuideFinished, .ParamId = group});
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventFteGame, std::to_string(group), reached);
    if (restartsTime && level->SceneFsmGame) level->SceneFsmGame->SceneTotalElapseTime = 0;
    // Sends the end of the level that was held back when the guide took the LevelFailed event.
    if (losesLevel && level->SceneFsmGame && !level->SceneFsmGame->IsPause()) GameEventDispatcher::Dispatch(GameEndEvent{});
}

void GameGuideManager::BlockAllGuide() {
    // Set before the running guide ends, or its GuideFinished event could start the next one.
    banned = true;
    OnGuideEnded();
}

// ---- What it allows

int GameGuideManager::OnlyFoodAt(int areaId) const {
    const GGGroup& group = currentGuideGroup;
    size_t place = static_cast<size_t>(std::ranges::find(group.AreaList, areaId) - group.AreaList.begin());
    // The two lists belong together by position: with areas {3, 7} and foods {101, 102}, area 7
    // gives 102. An area that isn't listed, or has no food at its position, gives 0, which means
    // no limit.
    return running && place < group.AreaList.size() && place < group.FoodList.size() ? group.FoodList[place] : 0;
}

bool GameGuideManager::CheckIfCanProvideFood(int areaId, int foodId) const {
    int only = OnlyFoodAt(areaId);
    return !only || only == foodId;
}

bool GameGuideManager::CheckIfCanAddChildFood(int areaId, int foodId) const {
    int only = OnlyFoodAt(areaId);
    const FoodConfig* dish = only ? LevelCollection->MapConfigSet->GetFoodConfigByFoodId(only) : nullptr;
    // The limit names the finished dish, so its ingredients must be let through here. If that dish
    // is unknown or has none, everything is refused.
    return !only || (dish && dish->Ingredients && std::ranges::count(*dish->Ingredients, foodId) > 0);
}

bool GameGuideManager::IsAreaIdInBlackList(int areaId) const {
    const GGStep* step = CurrentStep();
    // While a step waits for a touch on one fixed area, each other area is barred.
    return step && step->HoleBindType == GGHoleBindTypeEnum::FixedArea && step->FinishType == GGEventTypeEnum::TouchArea &&
           step->HoleBindValue != areaId;
}
