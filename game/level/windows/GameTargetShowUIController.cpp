#include "game/level/windows/GameTargetShowUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/LevelTables.h"
#include "game/config/MapTables.h"
#include "game/economy/FlyTransformEffect.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"

WINDOW(GameTargetShowUIController, "Common/GameTargetShowUI")

static constexpr float shownFor = 1.5f, flight = 0.9f;

GameTargetShowUIController* GameTargetShowUIController::Open(LevelCollection& level, std::function<void()> done) {
    const char* path = "Common/GameTargetShowUI";
    UIManager::Instance().CloseWindow(path);         // still open if the last try was given up at once
    auto* window = UIManager::Instance().OpenWindow<GameTargetShowUIController>(
        path, UIWindowType::Fixed, [&](GameTargetShowUIController& intro) { intro.Init(level, done); });
    if (!window && done) done();
    return window;
}

void GameTargetShowUIController::Init(LevelCollection& level, std::function<void()> done) {
    levelCollection = &level;
    action = std::move(done);
    for (const TargetModel& target : TargetModel::Of(*level.CopyConfig)) AddTarget(target);
    CommonUtils::TweenOpen(*view.RootTransform);
    Sound::Instance().PlayEffect("sfx_ui_GameStart_StartShow");
    Tween::After(shownFor, [this] { OnClickClose(); }).On(*this);
}

void GameTargetShowUIController::AddTarget(const TargetModel& target) {
    const GoaldataConfig* goal = target.StaticData;
    TargetCellView cell;
    if (!cell.Make(view.RootTransform)) return;
    cell.IconImage->SetSprite(TargetModel::IconOf(*goal, levelCollection->WorldId, ActivityUtils::LevelsOf(*levelCollection)));
    cell.NeverTransform->SetActive(target.IsForbidden());
    cell.TitleText->SetText(TargetModel::NameOf(*goal, false));
    cell.CountText->SetText(target.HasNumber() ? fmt::format("x{}", target.Count) : "");
    targets.push_back({goal, cell});
}

Vec2 GameTargetShowUIController::PlaceInHud(const GameUIController& hud, const GoaldataConfig& goal) {
    if (goal.GoalType == GoalKind::Win) return hud.GetMainTargetGroupIconPos();
    return goal.GoalID == static_cast<int>(GameFailedTypeEnum::E_VerySatisfied) ? hud.GetLimitAchieveIconPos() : hud.GetLimitPos();
}

void GameTargetShowUIController::OnClickClose() {
    GameUIController* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
    if (!hud || !hud->IsOpen()) hud = GameUIController::Open(*levelCollection);
    for (const Target& target : targets) {
        if (!hud) break;
        Node& sign = target.cell.IconTransform->Copy(&Owner());
        sign.Child(0)->SetActive(false);             // its number
        FlyTransformEffect::DoBezier(sign, target.cell.IconTransform->World(), PlaceInHud(*hud, *target.StaticData), flight);
        Tween::Scale(sign, 0.6f, flight);
    }
    view.RootTransform->SetActive(false);
    Tween::After(flight, [this] { Begin(); }).On(*this);
}

void GameTargetShowUIController::Begin() {
    GrantAdBuffs();
    auto done = std::exchange(action, nullptr);
    CloseWindowWithinUIMgr();
    if (done) done();
}

void GameTargetShowUIController::GrantAdBuffs() {
    const AdvertisingBuffManager& buffs = AdvertisingBuffManager::Instance();
    int seconds = static_cast<int>(buffs.GetLevelTime()), guests = static_cast<int>(buffs.GetCustomer());
    if (seconds <= 0 && guests <= 0) return;
    if (seconds > 0) {
        levelCollection->SceneFsmGame->AdditionalTime += static_cast<float>(seconds);
        GameBIManager::Instance().LevelInfo.preLevelAdvertising += static_cast<uint32_t>(seconds);
    }
    if (guests > 0) levelCollection->CustomerMgr->AddMoreCustomer(guests, true);
    if (levelCollection->GameUICtr) levelCollection->GameUICtr->ForceRefresh();
    AdLogicManager::ReportReward(RewardedVideoPositionEnum::E_LevelStartOrRetry);
}
