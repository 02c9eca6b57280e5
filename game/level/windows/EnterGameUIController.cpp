#include "game/level/windows/EnterGameUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelPrize.h"
#include "game/level/windows/BubbleGroupController.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/level/windows/PlayerGroupController.h"
#include "game/level/windows/RovaSprintGroupController.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/schedule/ActivityModel.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"

WINDOW(EnterGameUIController, EnterGameUIController::Path)

EnterGameUIController* EnterGameUIController::Open(std::shared_ptr<LevelCollection> level, bool withStartGuide, bool retry) {
    retry |= GameStaticMemberManager::Instance().IsRetryUINow;   // opened again, it still offers that
    UIManager::Instance().CloseWindow(Path);
    return UIManager::Instance().OpenWindow<EnterGameUIController>(
        Path, UIWindowType::Fixed, [&](EnterGameUIController& window) { window.Init(std::move(level), withStartGuide, retry); });
}

void EnterGameUIController::PrivateAwake() {
    view.StartButtonButton->OnClick([this] { OnBtnPlay(); });
    view.UpgradeButtonButton->OnClick([this] { OnBtnUpgrade(); });
    view.HelpButtonButton->OnClick([this] { BubbleGroupController::Show(view.PropBubbleGroupView); });
    Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { OnReloadWindow(); }));
    Keep(EventDispatcher::Listen([this](const ActivityUpdateEvent&) { OnReloadWindow(); }));   // free boosts end with their season
}

void EnterGameUIController::Init(std::shared_ptr<LevelCollection> shown, bool withStartGuide, bool retry) {
    level = std::move(shown);
    GameStaticMemberManager::Instance().IsRetryUINow = retry;
    auto rules = std::make_shared<CopyConfig>(*level->CopyConfig);
    rules->LevelId = level->LevelId;                 // a later level has the rules of a designed one
    auto model = std::make_shared<LevelModel>(std::vector<LevelModel::Level>{std::move(rules)});
    levelStartModel = std::make_unique<LevelStartModel>(std::move(model), ActivityUtils::LevelsOf(*level));
    ShowLevel();
    targetCells = levelStartModel->ShowTargets(*view.TargetsTransform, level->WorldId);
    boosts = std::make_unique<BoostChoice>(*this, *levelStartModel, std::array{&view.Boost1View, &view.Boost2View, &view.Boost3View});
    ShowActivities();
    ReportFirstPop();
    Tween::Every(1, [this] { SetRedPointUI(); }).On(*this);
    helpers = view.PlayerGroupView.transform->Add<PlayerGroupController>();
    helpers->Init(*level);
    view.RovaSprintGroupView.transform->Get<RovaSprintGroupController>()->Init(level->WorldMapConfig->MapId);
    Run(StartGuider(withStartGuide));
}

// ---- What it shows

void EnterGameUIController::ShowLevel() {
    const CopyConfig& rules = *level->CopyConfig;
    int number = CommonUtils::GetLevelIndex(level->LevelId);
    bool hard = rules.Hard > 0;
    const char* term = hard ? "&key.UI_GameStart_HardLevel" : "&key.UI_GameStart_Level";
    if (hard) view.RibbonImage->SetSprite("UICommon/Frame:ribbon_hard");
    view.TitleTextText->SetText(Text(term, number == 999 ? "999+" : std::to_string(number)));
    view.HardTransform->SetActive(hard);
    view.KeyTransform->SetActive(rules.UnlockFragment > 0 && !CommonUtils::IsReunlockLevel(level->LevelId));   // keys are paid only once

    view.DiningTransform->SetActive(!level->IsMap99);
    view.UpgradeButtonTransform->SetActive(!level->IsMap99);
    const MapConfig* restaurant = GameConfigManager::Instance().GetMapconfig(ParseNumber<int>(rules.MapId).value_or(0));
    if (!restaurant) return;
    view.DiningNameText->SetText(Text(restaurant->MapName));
    view.DiningIconImage->SetSprite("UICommon:" + restaurant->MapICON);
}

// Tablets have no room beside the panel, so the events' signs hang on its edge.
void EnterGameUIController::Resized() {
    bool narrow = Owner().Size().x < 1200;
    view.ActivitiesTransform->SetScale(narrow ? 0.6f : 1);
    view.ActivitiesTransform->SetAnchored({narrow ? 2.0f : 84.0f, 0});
}

void EnterGameUIController::ShowActivities() {
    Resized();
    const CopyConfig& rules = *levelStartModel->TheLevelModel->StaticData();
    ActivityUtils::CreateSigns(rules, {&*view.Activity1Transform, &*view.Activity2Transform,
                                       &*view.Activity3Transform, &*view.Activity4Transform});
    LevelPrize prize = ActivityUtils::PrizeFor(rules);
    view.PrizeTransform->SetActive(prize.Count > 0);
    if (prize.Count > 0) view.PrizeImage->SetSprite(prize.Sprite);
}

void EnterGameUIController::SetRedPointUI() { view.ReminderTransform->SetActive(CommonUtils::GetRecommendCookerId(level->MapId) > 0); }

// Tells analytics when one of the first levels is offered, until it has been tried twice.
void EnterGameUIController::ReportFirstPop() {
    using enum GameEventType;
    static constexpr GameEventType events[] = {
        GameEventGuideLv4FirstLevelPops,  GameEventGuideLv5FirstLevelPops,  GameEventGuideLv6FirstLevelPops,  GameEventGuideLv7FirstLevelPops,
        GameEventGuideLv8FirstLevelPops,  GameEventGuideLv9FirstLevelPops,  GameEventGuideLv10FirstLevelPops, GameEventGuideLv11FirstLevelPops,
        GameEventGuideLv12FirstLevelPops, GameEventGuideLv13FirstLevelPops, GameEventGuideLv14FirstLevelPops};
    int index = level->LevelId - 1004;
    if (index < 0 || index >= static_cast<int>(std::size(events)) || GameHelper::GetLevelEnterTime(level->LevelId) > 1) return;
    ZIRA::Instance().SendGameEvent(events[index]);
}

// ---- Starting or leaving

void EnterGameUIController::OnBtnPlay() {
    if (!IsOpen() || IsClosing() || !EnterGamePreController::EnsureEnergy()) return;
    CheckChainModel::Instance().NoCheck21 = true;
    std::vector<BoostTypeEnum> chosen = boosts->Chosen();
    std::string helper = helpers->mCurHelperID() == "-1" ? "0" : helpers->mCurHelperID();
    std::shared_ptr<LevelCollection> begun = level;
    bool retry = GameStaticMemberManager::Instance().IsRetryUINow;
    UIWindow::Close();
    EnterGamePreController::Begin(*begun, std::move(chosen), std::move(helper), retry);
}

// A player who gives up the retry of an earlier level is offered their next new level again.
void EnterGameUIController::Close() {
    bool retry = IsOpen() && !IsClosing() && std::exchange(GameStaticMemberManager::Instance().IsRetryUINow, false);
    if (retry && CommonUtils::IsPassedLevel(level->LevelId)) GameEventDispatcher::Dispatch(GameRefreshEvent{});
    UIWindow::Close();
}

void EnterGameUIController::OnCloseWindow(bool) {
    GameStaticMemberManager::Instance().IsRetryUINow = false;
    WorldGuideManager::Instance().On_E_CollectFrag = false;
}

void EnterGameUIController::OnReloadWindow() {
    if (boosts) boosts->Refresh();
}

void EnterGameUIController::OnBtnUpgrade() {
    if (!UIManager::Instance().GetUIWindow("Common/NewUpGradeUI")) NewUpGradeUIController::Open();
}

// ---- Guides: each of them once, except the one for the start button

Routine EnterGameUIController::StartGuider(bool startButtonOnly) {
    co_await Seconds(0.2f);
    if (startButtonOnly) GamePlayBtnGuideNow();
    else if (GuideBegin() || GuideTarget()) co_return;
    else if (!WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_DoubleProfit) && ClientMgr::Instance().GetCurrLevelIdInCurMap() == 1008) {
        WorldGuideData guide;
        guide.step = GuideStepEnum::E_DoubleProfit;
        guide.target = *view.Boost3View.transform;
        guide.tutorialId = 13005;
        guide.radiusOffset = 15;
        guide.addpos = {-0.2f, 0};
        guide.showArrow = false;
        guide.callback = [this] {
            boosts->OnBtnBoost(2);
            GamePlayBtnGuideNow();
        };
        WorldGuideManager::Instance().TryShowGuide(guide);
    }
}

void EnterGameUIController::GamePlayBtnGuideNow() {
    WorldGuideData guide;
    guide.step = GuideStepEnum::E_StartGameCommon;
    guide.target = *view.StartButtonTransform;
    guide.isOval = true;                             // a circle would include the boosts above, which don't begin the level
    guide.showArrow = guide.isSave = false;
    guide.callback = [this] { OnBtnPlay(); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

// Until the player has once followed it to the end: explains the chef's boxes, then the targets, then the start button.
bool EnterGameUIController::GuideBegin() {
    if (WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_BeginLv)) return false;
    WorldGuideData strip;
    strip.step = GuideStepEnum::E_BeginLv;
    strip.subStep = 1;
    strip.target = *view.RovaSprintGroupView.transform;
    strip.tutorialId = 4001;
    strip.isOval = strip.fullClick = true;
    strip.radiusScale = 1.1f;
    strip.radiusOffset = 18;                         // to include the boxes, which are higher, and the numbers below
    strip.addpos = {0, -0.02f};
    strip.showArrow = strip.isSave = false;
    WorldGuideData all = strip, play;
    all.subStep = 2;
    all.target = *view.TargetsTransform;
    if (targetCells.size() == 1) {                   // it fills a quarter of their row
        all.target = targetCells[0];
        all.radiusScale = 1.3f;
        all.radiusOffset = 0;
        all.addpos = {};
    }
    all.tutorialId = 4003;
    play.step = GuideStepEnum::E_BeginLv;
    play.subStep = 3;
    play.target = *view.StartButtonTransform;
    play.isOval = true;                              // as in GamePlayBtnGuideNow
    play.tutorialId = 4002;
    play.callback = [this] { OnBtnPlay(); };
    all.callback = [play] { WorldGuideManager::Instance().TryShowGuide(play); };
    strip.callback = [all] { WorldGuideManager::Instance().TryShowGuide(all); };
    return WorldGuideManager::Instance().TryShowGuide(strip) || WorldGuideManager::Instance().TryShowGuide(all);   // there may be no boxes
}

// Explains each kind of target when it first comes up.
bool EnterGameUIController::GuideTarget() {
    struct Lesson {
        GuideStepEnum step;
        GoalKind kind;
        int goalId, tutorialId;
    };
    using enum GuideStepEnum;
    using enum GoalKind;
    static constexpr Lesson lessons[] = {{E_Target1, Win, 1, 4012},  {E_Target2, Win, 2, 4013},  {E_Target3, Lose, 1, 4016},
                                         {E_Target4, Lose, 2, 4017}, {E_Target5, Lose, 3, 4015}, {E_Target6, Lose, 4, 4014},
                                         {E_Target7, Lose, 5, 4018}, {E_TargetAll, Lose, 99, 4019}};
    for (const Lesson& lesson : lessons) {
        if (WorldGuideManager::Instance().IsFinished(lesson.step)) continue;
        for (size_t i = 0; i < targetCells.size(); ++i) {
            const GoaldataConfig& goal = *levelStartModel->Targets[i].StaticData;
            if (goal.GoalType != lesson.kind || goal.GoalID != lesson.goalId) continue;
            WorldGuideData guide;
            guide.step = lesson.step;
            guide.target = targetCells[i];
            guide.tutorialId = lesson.tutorialId;
            guide.isOval = guide.fullClick = true;
            guide.radiusScale = 1.3f;                // to include its text
            guide.showArrow = false;
            guide.callback = [this] {
                if (level->CopyConfig->Hard <= 0) GamePlayBtnGuideNow();   // in hard levels, the guide advises to take a boost along
            };
            return WorldGuideManager::Instance().TryShowGuide(guide);
        }
    }
    return false;
}
