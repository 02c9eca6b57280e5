#include "game/level/windows/LevelFailedUINewController.h"

#include "engine/core/PerRun.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/MusicUtils.h"
#include "game/economy/CoinModel.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/GuideArrow.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/offers/BoostRecommendModel.h"
#include "game/level/offers/BoostSpecialOfferModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

WINDOW(LevelFailedUINewController, "Common/LevelFailedUINew")

LevelFailedUINewController* LevelFailedUINewController::Open(LevelCollection& level) {
    return UIManager::Instance().OpenWindow<LevelFailedUINewController>(
        "Common/LevelFailedUINew", UIWindowType::Fixed, [&level](LevelFailedUINewController& window) { window.Init(level); });
}

void LevelFailedUINewController::PrivateAwake() {
    view.RetryButtonButton->OnClick([this] { ClickOnRetry(); });
    view.UpgradeButtonButton->OnClick([this] { ClickOnUpdate(); });
}

void LevelFailedUINewController::Init(LevelCollection& lost) {
    level = &lost;
    view.TitleTextText->SetText(ActivityUtils::LevelName(*level));
    ShowTargets(*level, view.Target1View, view.Target2View);
    if (std::string note = ActivityUtils::LevelsOf(*level).LeavingNote(); !note.empty()) view.WordsTextMesh->SetText(note);
    bool ordinary = level->IsOrdinary();             // an event's kitchen can't be upgraded
    view.RemindTransform->SetActive(ordinary && CommonUtils::GetRecommendCookerId(level->MapId) > 0);
    view.UpgradeButtonTransform->SetActive(ordinary && !level->IsMap99);
    IgnoreTapsBriefly();                             // a tap just now was meant for the kitchen

    if (level->GameUICtr) level->GameUICtr->ResetComboUI();
    CommonUtils::StopMusic();
    Sound::Instance().PlayEffect("sfx_ui_GameFail_Begin");
    BoostSpecialOfferModel::Instance().TrySetBoostSpecialOffer(*level->LevelResult);
    Tween::After(1, [this] { StartUpgradeGuide(); }).On(*this);
}

// ---- What was missing

static void Show(LevelTargetCellView& cell, const LevelCollection& level, GoalKind kind, int goalId, int value, bool reached,
                 const std::string& score) {
    cell.CheckedTransform->SetActive(reached);
    cell.LoseTransform->SetActive(!reached);
    const GoaldataConfig* goal = GameConfigManager::Instance().GetGoaldataConfig(kind, goalId);
    std::string line = score.empty() && goal ? TargetModel::NameOf(*goal, !reached) : score;
    size_t red = score.empty() ? line.size() : score.find('/');   // not the goal itself
    cell.ScoreText->SetText(reached ? line : "<color=#d9432f>" + line.substr(0, red) + "</color>" + line.substr(red));
    if (!goal) return;
    cell.IconImage->SetSprite(TargetModel::IconOf(*goal, level.WorldId, ActivityUtils::LevelsOf(level)));
    TipBoxController::ShowOnTap(*cell.Button, Text(goal->Description, value));
}

void LevelFailedUINewController::ShowTargets(const LevelCollection& level, LevelTargetCellView& goal, LevelTargetCellView& limit) {
    const LevelResult& result = *level.LevelResult;
    Show(goal, level, GoalKind::Win, static_cast<int>(result.PassType), result.NeedScore, result.CurrentScore >= result.NeedScore,
         fmt::format("{}/{}", Utils::FormatNumber(result.CurrentScore), Utils::FormatNumber(result.NeedScore)));
    if (result.PassType == GamePassTypeEnum::E_ComboCoin) goal.IconImage->SetSprite(CoinModel::Instance().GetComboCoinSprite(level.WorldId));

    const CopyConfig& rules = *level.CopyConfig;
    limit.transform->SetActive(rules.LevelFailType != 0);
    if (rules.LevelFailType == 0) return;
    bool kept = result.TriggeredFailedType == GameFailedTypeEnum::E_None;
    std::string score;
    if (rules.LevelFailType == static_cast<int>(GameFailedTypeEnum::E_VerySatisfied)) {
        int satisfied = static_cast<int>(level.CustomerMgr->SatisfiedSet.size());
        kept = satisfied >= rules.FailValue;
        score = fmt::format("{}/{}", satisfied, rules.FailValue);
    }
    Show(limit, level, GoalKind::Lose, rules.LevelFailType, rules.FailValue, kept, score);
}

// ---- What comes next

void LevelFailedUINewController::Leave(GameEventType choice) {
    level->LevelResult->SendEvent(false);
    GameGuideManager::Instance().Reset();
    ClientMgr::Instance().IsLastLevelSuccess = false;
    ZIRA::Instance().SendGameEvent(choice, std::to_string(level->LevelId));
    UIWindow::Close();
}

void LevelFailedUINewController::Close() {
    if (!IsOpen() || IsClosing()) return;
    AdLogicManager& adverts = AdLogicManager::Instance();
    if (adverts.ShouldShowInterstitial(InterstitialEnumeration::E_ReturnChooseScene)) adverts.ReturnChooseSceneState = true;
    Leave(GameEventType::GameEventTapFailExitButton);
    ClientMgr::Instance().IsFinishLevelJustNow = true;
    level->MapRoot->Leave();
}

void LevelFailedUINewController::ClickOnRetry() {
    if (!level->IsOrdinary()) return RetryEvent();
    if (!EnterGamePreController::CanRetry(*level)) return;
    ClientMgr::Instance().IsRetryFromFail = true;
    const BoostConfig* advice = BoostRecommendModel::Instance().Recommend(*level);   // while it is known how the level was lost
    Leave(GameEventType::GameEventTapFailRetryButton);
    EnterGamePreController::Retry(*level);
    if (advice) BoostRecommendModel::Instance().OpenBoostRecommendNotice(*advice);
}

// The window stays open if the player can't pay for the next try.
void LevelFailedUINewController::RetryEvent() {
    ActivityLevelInterface& levels = ActivityUtils::LevelsOf(*level);
    if (levels.PaysBeforeRetry() && !levels.CanPay()) return;
    Leave(GameEventType::GameEventTapFailRetryButton);
    if (!levels.OnClickRetry(*level) && !ActivityUtils::PlayLevel(level->ActivityType, level->ActivityLevelId)) level->MapRoot->Leave();
}

void LevelFailedUINewController::ClickOnUpdate() {
    CheckChainModel::Instance().NoCheck21 = true;
    ClientMgr::Instance().FailLevelID.clear();
    ClientMgr::Instance().IsUpgradeFromFail = true;
    Leave(GameEventType::GameEventTapFailUpgradeButton);
    level->MapRoot->Leave();
    if (!UIManager::Instance().GetUIWindow("Common/NewUpGradeUI")) NewUpGradeUIController::Open();
}

// In the first restaurant, an arrow points at the upgrade button the first time since the program started, and then less often the further
// the player is.
void LevelFailedUINewController::StartUpgradeGuide() {
    static PerRun<int> skipped{[] { return std::numeric_limits<int>::max(); }};
    if (ClientMgr::Instance().CurrMapId() != 1 || !view.UpgradeButtonTransform->Active()) return;
    if (*skipped < (CommonUtils::GetUnlockedLevel() - 1000) / 10) {
        ++*skipped;
        return;
    }
    *skipped = 0;
    Node& button = *view.UpgradeButtonTransform;
    GuideArrow* arrow = GuideArrow::Create(Owner());
    if (arrow) arrow->WorldPointTo(CommonUtils::GetRectTransformWorldPoint(button), button.Size().y / 2, {}, GuideArrowType::BottomArrow);
}
