#include "game/level/windows/GameUIController.h"

#include "engine/Engine.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Clip.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "engine/ui/WindowClosing.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/core/TimeUtils.h"
#include "game/guide/tutorial/GuideArrow.h"
#include "game/guide/tutorial/GuideMask.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/events/ActivityGameUIInterface.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/CollectionGameUI.h"
#include "game/level/guide/GGConfigManager.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/level/windows/PauseController.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/ChooseProgressController.h"

WINDOW(GameUIController, "Common/GameUI")

GameUIController* GameUIController::Open(::LevelCollection& level) {
    return UIManager::Instance().OpenWindow<GameUIController>("Common/GameUI", UIWindowType::Fixed, [&level](GameUIController& hud) {
        level.GameUICtr = &hud;
        hud.Init(level);
    });
}

// A guide's lesson covers all windows, but needs a running kitchen.
bool GameUIController::IsCovered() {
    static const std::vector<std::string> beside{"Common/GameUI", "Common/GameTargetShowUI", "Common/CommonTextUI", "Common/TipBox"};
    return !GameGuideManager::Instance().BlocksPlay() && UIManager::Instance().Front(beside);
}

void GameUIController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    boosts = Owner().Add<BoostButtons>();
    boosts->Bind(*this);
    flights = Owner().Add<ScoreFlights>();
    flights->hud = this;
    view.PauseButtonButton->OnClick([this] { OnClickPauseBtn(); });
    Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { RefreshFoodBoostUI(); }));
    Keep(Input::Instance().Back.Add([this] { BackButtonCallBack(); }));
    Keep(WindowClosing::Instance().Asked.Add([this](bool& closes) { closes = !AskBeforeQuitting(); }));
    guideArrow = GuideArrow::Create(Owner());
    StopGuideShow();
}

// ---- The level

void GameUIController::Init(::LevelCollection& level) {
    LevelCollection = &level;
    isPause = false;
    shownSeconds = shownGuests = -1;
    ResetComboUI();
    boosts->InitBoosts();
    Resized();
    PrivateInit();
    InitActivity();
    RefreshRemainCount();
}

void GameUIController::Resized() {
    if (!view.transform) return;
    float size = CommonUtils::GetUISizeScale();
    for (int i = 0; Node* group = view.TopGameUITransform->Child(i); ++i) group->SetScale(size);
    view.BoostTransform->SetScale(size);
    view.BoostTransform->SetAnchored({-14, size < 1 ? -86.0f : -234.0f});   // a tall screen has room above the guests' bubbles
}

void GameUIController::ResetByGame() {
    if (LevelCollection) Init(*LevelCollection);
}

void GameUIController::PrivateInit() {
    const CopyConfig& config = *LevelCollection->CopyConfig;
    auto limit = static_cast<GameFailedTypeEnum>(config.LevelFailType);
    bool satisfied = limit == GameFailedTypeEnum::E_VerySatisfied;
    view.LimitAchieveTransform->SetActive(satisfied);
    view.LimitAchieveCountText->SetText(fmt::format("0/{}", config.FailValue));
    view.LimitAchieveFillImage->SetFill(0);
    view.LimitTransform->SetActive(limit != GameFailedTypeEnum::E_None && !satisfied);

    ActivityLevelInterface& levels = ActivityUtils::LevelsOf(*LevelCollection);
    auto show = [&](Image& icon, const GoaldataConfig* goal) {
        icon.Owner().SetActive(goal);
        if (goal) icon.SetSprite(TargetModel::IconOf(*goal, LevelCollection->WorldId, levels));
    };
    const GameConfigManager& tables = GameConfigManager::Instance();
    show(*view.GoalIconImage, tables.GetGoaldataConfig(GoalKind::Win, config.LevelPassType));
    show(*view.LimitIconImage, satisfied ? nullptr : tables.GetGoaldataConfig(GoalKind::Lose, config.LevelFailType));
    progress.Kill();
    limitProgress.Kill();
    view.FinishMarkTransform->SetActive(false);
    view.LimitFinishMarkTransform->SetActive(false);
    view.ProgressFillImage->SetFill(0);
    view.ProgressText->SetText("0/" + Utils::FormatNumber(config.LevelPassValue));
    shownScore = 0;
    if (goalBar) goalBar->Owner().Destroy();
    goalBar = levels.MakeGoalBar(*LevelCollection, *view.MainTargetGroupTransform);
    view.ProgressbarTransform->SetActive(!goalBar);
}

void GameUIController::Tick(float seconds) {
    if (isPause) return;
    RefreshRemainCount();
    boosts->RefreshBoosts(seconds);
    // Pauses the level if the player is in another window for more than a moment.
    constexpr float moment = 1;
    unfocusedTime = Engine::Current().Focused() ? 0 : unfocusedTime + seconds;
    if (unfocusedTime > moment) OnClickPauseBtn();
}

void GameUIController::ForceRefresh() {
    RefreshRemainCount();
    boosts->RefreshBoosts(0);
}

void GameUIController::Pause() {
    isPause = true;
    SwitchTimeSound(false);
}

void GameUIController::Resume() {
    isPause = false;
    SwitchTimeSound(clockWarning);
}

void GameUIController::OnCloseWindow(bool) {
    SwitchTimeSound(false);
    GameItemPool::Instance().HideAll();
}

// ---- Time and guests

void GameUIController::RefreshRemainCount() {
    const SceneFsmGame& scene = *LevelCollection->SceneFsmGame;
    const CopyConfig& config = *LevelCollection->CopyConfig;
    const CustomerManager& guests = *LevelCollection->CustomerMgr;
    float total = scene.AdditionalTime + static_cast<float>(config.TimeOut);
    ShowTime(std::max(total - scene.SceneTotalElapseTime, 0.0f), total);
    int waiting = config.LoopFlag ? -2 : guests.GetLeftCustomerCount() - guests.GetOrderingCustomerCount();
    if (std::exchange(shownGuests, waiting) != waiting) view.CustomerCountText->SetText(config.LoopFlag ? "∞" : std::to_string(waiting));
    if (WhatRanOut() != GlobalLimitType::None) Run(CheckEnd());
}

void GameUIController::ShowTime(float remaining, float total) {
    bool limited = LevelCollection->CopyConfig->TimeOut != 0;
    int64_t seconds = limited ? static_cast<int64_t>(remaining) : -2;
    if (std::exchange(shownSeconds, seconds) != seconds) view.TimeText->SetText(limited ? CommonUtils::FormatTime(seconds, "m:ss") : "∞");
    // Both ends of the bar lie under other things.
    constexpr float empty = 0.114f, full = 0.891f;
    view.TimeLeftImage->SetFill(limited ? std::lerp(empty, full, Ratio(remaining, total)) : full);
    bool warning = limited && remaining > 0 && remaining <= 15;
    if (std::exchange(clockWarning, warning) != warning) {
        if (warning) view.TimerGroupAnimation->Play();
        else view.TimerGroupAnimation->Stop();
    }
    SwitchTimeSound(warning && !isPause);
}

void GameUIController::SwitchTimeSound(bool on) {
    if (on == (soundId != -1)) return;
    if (on) soundId = Sound::Instance().PlayEffect("sfx_common_ClockAnimation", true);
    else Sound::Instance().StopEffect(std::exchange(soundId, -1));
}

GlobalLimitType GameUIController::WhatRanOut() const {
    const SceneFsmGame& scene = *LevelCollection->SceneFsmGame;
    const CopyConfig& config = *LevelCollection->CopyConfig;
    if (config.TimeOut && scene.SceneTotalElapseTime >= scene.AdditionalTime + static_cast<float>(config.TimeOut)) return GlobalLimitType::TimeOut;
    if (!config.LoopFlag && LevelCollection->CustomerMgr->GetLeftCustomerCount() <= 0) return GlobalLimitType::PeopleNum;
    return GlobalLimitType::None;
}

// Waits for the end of the frame: until then a window may still open, or a broken limit may end the level.
Routine GameUIController::CheckEnd() {
    co_await EndOfFrame();
    const SceneFsmGame& scene = *LevelCollection->SceneFsmGame;
    GlobalLimitType reason = WhatRanOut();
    if (!scene.IsStart() || scene.IsPause() || IsCovered() || reason == GlobalLimitType::None) co_return;
    GameGuideManager::Instance().OnGuideEnded();
    LevelCollection->LevelResult->TriggeredEndType = reason;
    GameEventDispatcher::Dispatch(GameEndEvent{});
}

// ---- The goal and the combo

Tween GameUIController::AnimateFill(Image& bar, float part) {
    return Tween::Value([&bar] { return bar.Fill(); }, std::min(part, 1.0f), 0.5f, [&bar](float now) { bar.SetFill(now); }).On(bar);
}

void GameUIController::ActionWhenCustomerWalkIn(int count) {
    if (goalBar) goalBar->ActionWhenCustomerWalkIn(count);
}

void GameUIController::SetProgressValue(int value) {
    if (goalBar) return goalBar->SetProgressValue(value);
    int goal = LevelCollection->CopyConfig->LevelPassValue, limit = LevelCollection->CopyConfig->FailValue;
    progress.Kill();
    progress = AnimateFill(*view.ProgressFillImage, Ratio(value, goal)).OnComplete([this, value, goal] {
        view.ProgressText->SetText(fmt::format("{}/{}", Utils::FormatNumber(value), Utils::FormatNumber(goal)));
        bool before = view.FinishMarkTransform->Active(), reached = value >= goal;
        view.FinishMarkTransform->SetActive(reached);
        bool gained = value > std::exchange(shownScore, value);
        if (reached && gained) Sound::Instance().PlayEffect("sfx_common_GoalComplete");
        if (reached && !before) ShowGoalReachedTip();
    });
    if (!view.LimitAchieveTransform->Active()) return;
    int satisfied = static_cast<int>(LevelCollection->CustomerMgr->SatisfiedSet.size());
    limitProgress.Kill();
    limitProgress = AnimateFill(*view.LimitAchieveFillImage, Ratio(satisfied, limit)).OnComplete([this, satisfied, limit] {
        view.LimitAchieveCountText->SetText(fmt::format("{}/{}", satisfied, limit));
        view.LimitFinishMarkTransform->SetActive(satisfied >= limit);
    });
}

// If a limit can still lose the level, the tip says so. There is none when only the last guest is left, or satisfied guests are missing.
void GameUIController::ShowGoalReachedTip() const {
    const CustomerManager& guests = *LevelCollection->CustomerMgr;
    const CopyConfig& config = *LevelCollection->CopyConfig;
    auto limit = static_cast<GameFailedTypeEnum>(config.LevelFailType);
    bool quota = limit == GameFailedTypeEnum::E_VerySatisfied;
    if (guests.GetLeftCustomerCount() < 2 || (quota && std::ssize(guests.SatisfiedSet) < config.FailValue)) return;
    CommonUtils::ShowCommonTip(limit == GameFailedTypeEnum::E_None || quota ? "UI_goal_reached" : "UI_goal_reached_careful");
}

void GameUIController::SetComboCount(int count) {
    for (Node* mark : view.ComboMarksTransform->Children()) CommonUtils::SetVisible(mark->Child(0), mark->Index() < count);
}

void GameUIController::SetComboProgressValue(float value) { view.ComboProgressBarImage->SetFill(1 - value); }

void GameUIController::ResetComboUI() {
    SetComboCount(0);
    SetComboProgressValue(0);
}

void GameUIController::SlideOut() {
    Owner().GetOrAdd<CanvasGroup>().Interactable = false;
    auto leave = [](Node& part, Vec2 by) { return Tween::MoveAnchored(part, part.Anchored() + by, 0.2f).Ease(Ease::InSine); };
    leave(*view.BoostTransform, {90, 0});
    leave(*view.TopGameUITransform, {0, 80}).OnComplete([this] { CloseWindowWithinUIMgr(); }).On(*this);
    if (Node* coins = LevelCollection->DeskCtr->Owner().Find("FlyCoinRoot")) {   // some may still be on their way to the counters
        CanvasGroup& all = coins->GetOrAdd<CanvasGroup>();
        Tween::Fade(all, 0, 0.2f).OnComplete([&all] { all.Alpha = 1; });   // for the next level
    }
}

// ---- The way to the pause window

// While the goal is shown, the level stands still already, and continues by itself. A lesson that blocks play goes on.
bool GameUIController::MayPause() const { return !LevelCollection->SceneFsmGame->IsPause() && !GameGuideManager::Instance().BlocksPlay(); }

// Below a window, too, the level stands still and continues by itself.
void GameUIController::OnClickPauseBtn() {
    if (!MayPause() || IsCovered()) return;
    if (!ActivityUtils::LevelsOf(*LevelCollection).OnClickPause(*LevelCollection)) PauseController::Open(*LevelCollection);
}

// The player would lose this try. They may have closed the game by mistake, instead of a window in it. The second time, they mean it,
// and a minimised game couldn't show the question. Either way they have left an event's game, and a tournament's score counts.
bool GameUIController::AskBeforeQuitting() {
    auto* pause = UIManager::Instance().GetUIWindow<PauseController>("Common/Pause");
    if (Engine::Current().Paused() || (pause ? pause->AsksToLeave() : !MayPause())) {
        const SceneFsmGame& scene = *LevelCollection->SceneFsmGame;
        bool lost = scene.WaitsForRevive(), left = pause || !scene.IsPause();
        if (!LevelCollection->IsOrdinary() && (lost || left)) ActivityUtils::OnLevelLost(*LevelCollection, !lost);
        return false;
    }
    pause = PauseController::Open(*LevelCollection);
    if (pause) pause->OnClickExit(true);
    return pause;
}

void GameUIController::OnPause(bool paused) {
    if (paused && LevelCollection) OnClickPauseBtn();
}

void GameUIController::BackButtonCallBack() {
    if (ChooseProgressController::IsOpenWindow() || NoticeController::IsLockSystemBack() || WaitingManager::Instance().IsOpening() ||
        WorldGuideManager::Instance().IsRunning())
        return;
    if (!UIManager::Instance().GoBack({"Common/GameUI"})) OnPause(true);
}

// ---- The hint of early levels

Vec2 GameUIController::GuidePoint(int areaId, Customer* customer) const {
    constexpr int bubble = 1;
    Vec2 world;
    const DeskController& desk = *LevelCollection->DeskCtr;
    if (areaId == bubble && customer && customer->OrderController) world = customer->OrderController->Owner().World();
    else if (desk.HaveArea(areaId)) world = desk.GetAreaWorldPosById(areaId);
    else if (MasterComponent* chef = MasterComponent::Instance()) world = chef->GetHandPlatePosByAreaId(areaId);
    return CommonUtils::WorldToCanvasPos(Owner(), world) + GGConfigManager::Instance().GetSoftGuidePointOffset(areaId);
}

void GameUIController::ShowGuideArrow(int areaId, Customer* customer) {
    if (guideArrow) guideArrow->PointTo(GuidePoint(areaId, customer), 60, GuideArrowType::Finger);
}

void GameUIController::ShowGuideMask(int areaId, Customer* customer) {
    constexpr Vec2 half{70, 70};
    GuideMask& mask = *view.GuideMaskTransform->Get<GuideMask>();
    if (mask.HasTarget()) return mask.Follow(GuidePoint(areaId, customer), half);
    mask.ChangeTarget(GuidePoint(areaId, customer), half, false, 0);
    mask.SetCircleVisible(true);
}

void GameUIController::StopGuideShow() {
    if (guideArrow) guideArrow->Hide();
    view.GuideMaskTransform->Get<GuideMask>()->Leave();
}

// ---- Events

void GameUIController::InitActivity() {
    Node& counters = *view.ActivitiesTransform;
    while (counters.ChildCount() > 0) counters.Child(0)->Destroy();
    FlySmileTargetTS = nullptr;
    CollectionRankCount = nullptr;
    ActivityGameUIs = CollectionGameUI::Create(*LevelCollection, counters);
    counters.SetScale(counters.ChildCount() > 4 ? 0.5f : 0.72f);         // more than four need three lines
}

std::string GameUIController::GetCollectionCustomersForDebug() const {
    std::string text;
    for (const auto& [activity, guests] : LevelCollection->ShapeShiftingCustomers) {
        text += activity + " customer index : ";
        for (const auto& [index, value] : guests) text += std::to_string(index) + "  ";
        text += "\n";
    }
    return text;
}
