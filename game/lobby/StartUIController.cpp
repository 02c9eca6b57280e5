#include "game/lobby/StartUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/activity/framework/ActivityUtils.h"
#include "game/config/ItemTables.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/story/PlotManager.h"
#include "game/guide/tutorial/UpgradeGuider.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"

WINDOW(StartUIController, StartUIController::Path)

StartUIController* StartUIController::Open(std::shared_ptr<LevelModel> level) {
    if (!level || !level->StaticData()) return nullptr;
    return UIManager::Instance().OpenWindow<StartUIController>(Path, UIWindowType::Normal,
                                                               [&](StartUIController& window) { window.Init(std::move(level)); });
}

void StartUIController::Init(std::shared_ptr<LevelModel> level) {
    const CopyConfig& rules = *level->StaticData();
    int mapId = CommonUtils::GetMapIdByLevelId(rules.LevelId);
    view.TitleTextText->SetText(Text("&key.UI_levelstart_level_empty") + std::to_string(CommonUtils::GetLevelIndex(rules.LevelId)));
    bool again = level->LevelState == LevelState::Reunlock, won = level->LevelState >= LevelState::Star1 && !again;
    view.ExtraTransform->SetActive(again);
    view.HatTransform->SetActive(!again);
    view.HatStarImage->SetSprite(won ? "UICommon:icon_star" : "UICommon:icon_star_empty");
    view.KeyTransform->SetActive(!won && rules.UnlockFragment > 0);
    view.TimeLimitTransform->SetActive(rules.TimeOut > 0);
    view.TimeText->SetText(CommonUtils::FormatTime(rules.TimeOut, "m:ss"));
    view.RemindTransform->SetActive(CommonUtils::GetRecommendCookerId(mapId) > 0);
    ActivityUtils::CreateSigns(rules, {&*view.Sign1Transform, &*view.Sign2Transform, &*view.Sign3Transform, &*view.Sign4Transform});
    TheLevelStartModel = std::make_unique<LevelStartModel>(std::move(level));
    TheLevelStartModel->Suggested = {static_cast<int>(BoostModel::GetRecommendBoost(rules.LevelId))};
    boosts = std::make_unique<BoostChoice>(*this, *TheLevelStartModel, std::array{&view.Boost1View, &view.Boost2View, &view.Boost3View});
    boosts->Explains = true;
    TargetModel::ShowAll(TheLevelStartModel->Targets, *view.TargetsTransform, CommonUtils::GetWorldIdByMapId(mapId));
    view.StartButtonButton->OnClick([this] { OnBtnPlay(); });
    view.UpgradeButtonButton->OnClick([this] { OnBtnUpgrade(); });
    Run(StartGuider());
}

// The restaurant is entered first, and the level begins there.
void StartUIController::OnBtnPlay() {
    if (!IsOpen() || IsClosing() || !EnterGamePreController::HasEnergy()) return;
    int id = TheLevelStartModel->LevelIdx;
    CloseWindowWithinUIMgr();
    ClientMgr::Instance().EnterGameScene(CommonUtils::GetWorldIdByLevelId(id), id, [chosen = boosts->Chosen()](LevelCollection& level) {
        PlotManager::Instance().TellFirst(OwnedBy(*level.MapRoot, [&level, chosen] { EnterGamePreController::Begin(level, chosen, "0"); }));
    });
}

void StartUIController::OnBtnUpgrade() { NewUpGradeUIController::OpenOf(CommonUtils::GetMapIdByLevelId(TheLevelStartModel->LevelIdx)); }

void StartUIController::Close() {
    if (IsOpen() && !IsClosing()) GameStaticMemberManager::Instance().IsRetryUINow = false;
    UIWindow::Close();
}

void StartUIController::OnReloadWindow() {
    if (boosts) boosts->Refresh();
}

// ---- Lessons

Routine StartUIController::StartGuider() {
    co_await Seconds(0.2f);
    const WorldGuideManager& guides = WorldGuideManager::Instance();
    if (!guides.IsFinished(GuideStepEnum::E_BeginLv)) GuidePlay({.step = GuideStepEnum::E_BeginLv, .tutorialId = 4002});
    else if (guides.On_E_CollectFrag) GuidePlay({.step = GuideStepEnum::E_CollectFrag, .tutorialId = 502, .hasCircle = true});
    else if (!GuideBoost()) GuideUpgrade();
}

void StartUIController::GuidePlay(WorldGuideData guide) {
    guide.target = *view.StartButtonTransform;
    guide.callback = [this] { OnBtnPlay(); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}

// Each when he first has it. Some are a present, which he then takes along.
bool StartUIController::GuideBoost() {
    struct Lesson {
        GuideStepEnum step;
        BoostTypeEnum boost;
        int tutorialId, gift;
    };
    static constexpr Lesson lessons[] = {{GuideStepEnum::E_SuperBoost, BoostTypeEnum::E_SuperCook, 40, 0},
                                         {GuideStepEnum::E_DoubleProfit, BoostTypeEnum::E_DoubleProfit, 41, 1},
                                         {GuideStepEnum::E_InstantBoost, BoostTypeEnum::E_InstantCook, 42, 0}};
    bool burns = std::ranges::count(TheLevelStartModel->Suggested, static_cast<int>(BoostTypeEnum::E_SuperCook)) > 0;
    for (const Lesson& lesson : lessons) {
        BoostSlotView* slot = boosts->Find(lesson.boost);
        bool has = lesson.gift > 0 || GameHelper::GetBoostCount(lesson.boost) > 0;
        if (!slot || !has || WorldGuideManager::Instance().IsFinished(lesson.step)) continue;
        if (lesson.boost == BoostTypeEnum::E_SuperCook && !burns) continue;   // he had better keep his pans
        WorldGuideData guide{.step = lesson.step, .target = *slot->transform, .tutorialId = lesson.tutorialId, .hasCircle = true};
        guide.callback = [this, lesson] {
            boosts->TakeAlong(lesson.boost);
            if (lesson.gift > 0) GuidePlay({.step = lesson.step, .subStep = 2});
        };
        if (lesson.gift > 0) {
            if (!GameHelper::GetBoostsGuideGiveState(lesson.boost)) {
                int reward = static_cast<int>(lesson.boost);
                PlayerSave().BoostsGuideGiveData.Set(std::to_string(reward), true);
                CommonUtils::AddReward(reward, lesson.gift, {ItemChangeReason::Tutorial});
            }
            boosts->ShowGift(lesson.boost);
            guide.subStep = 1;
            guide.isSave = false;
        }
        WorldGuideManager::Instance().TryShowGuide(guide);
        return true;
    }
    return false;
}

void StartUIController::GuideUpgrade() {
    const UpgradeGuider& lessons = UpgradeGuider::Instance();
    if (CommonUtils::GetMapIdByLevelId(TheLevelStartModel->LevelIdx) != UpgradeGuider::MAP_ID || !lessons.CanShowUpgradeFoodGuider()) return;
    bool grill = !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_UpgradeCooker) && lessons.CanShowSteakGrillGuider();
    GuideStepEnum step = grill ? GuideStepEnum::E_UpgradeCooker : GuideStepEnum::E_UpgradeTray;
    WorldGuideData guide{.step = step, .subStep = 1, .target = *view.UpgradeButtonTransform, .tutorialId = 17, .isSave = false, .hasCircle = true};
    guide.callback = [this] { OnBtnUpgrade(); };
    WorldGuideManager::Instance().TryShowGuide(guide);
}
