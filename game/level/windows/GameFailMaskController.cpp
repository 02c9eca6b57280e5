#include "game/level/windows/GameFailMaskController.h"

#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Glide.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/level/customers/Avatar.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/BaseComponent.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/OvalMask.h"
#include "game/ui/windows/BGComment.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"

WINDOW(GameFailMaskController, GameFailMaskController::Path)

GameFailMaskController* GameFailMaskController::Open(LevelCollection& level, std::function<void()> done) {
    auto* mask = UIManager::Instance().OpenWindow<GameFailMaskController>(
        Path, UIWindowType::PopupTip, [&level](GameFailMaskController& window) { window.Init(level); });
    if (mask) UIManager::Instance().WhenClosed(Path, UIManager::Instance(), std::move(done));
    else done();
    return mask;
}

// The next window may keep the kitchen dark, which would else flash up in between. Without one it brightens gently.
void GameFailMaskController::Close() {
    if (!IsOpen()) return;
    Node &dark = *view.HoleTransform, &card = *view.CardTransform;
    for (Node* part : {&dark, &card}) part->SetParent(&UIRoot::Instance().mGuideRoot());   // they outlast the window
    BGComment::StayDark();
    UIWindow::Close();
    auto fade = [](Node& part) {
        CanvasGroup& group = part.GetOrAdd<CanvasGroup>();
        group.BlocksTaps = false;
        Tween::Fade(group, 0, 0.16f).RealTime().OnComplete([&part] { part.Destroy(); });
    };
    fade(card);
    if (BGComment::IsDark()) dark.Destroy();
    else fade(dark);
}

void GameFailMaskController::PrivateAwake() {
    hole = view.HoleTransform->Get<OvalMask>();
    hole->OnTouchMaskEvent = [this, opened = Clock::Instance().Time()](GGTouchMaskEnum, Vec2) {
        constexpr double noticed = 0.5;              // seconds: a tap that comes sooner was meant for the kitchen
        if (Clock::Instance().Time() - opened >= noticed) Close();
    };
}

void GameFailMaskController::Init(LevelCollection& level) {
    Cause cause = FindCause(level);
    center = CommonUtils::WorldToCanvasPos(hole->Owner(), cause.at);
    halfSize = cause.halfSize;
    hole->SetHole(center, halfSize * 1.5f);
    float dark = hole->Tint().a;
    hole->SetAlpha(0);
    Tween::Fade(*hole, dark, 0.16f);                 // as fast as behind other windows
    FillCard(level);
    Sound::Instance().PlayEffect("sfx_ui_GameFail_FailShow");
    Run(Play(cause));
}

// A broken rule, or else what has run out before the goal was reached.
GameFailMaskController::Cause GameFailMaskController::FindCause(const LevelCollection& level) {
    const LevelResult& result = *level.LevelResult;
    const GameUIController* hud = level.GameUICtr.Get();
    if (!hud) return {};
    switch (result.TriggeredFailedType) {
        case GameFailedTypeEnum::E_Drop: {
            const BaseComponent* bin = level.DeskCtr->DustbinComponent;
            return {bin ? bin->Owner().World() : Vec2{}, {77, 77}, hud->GetLimitPos()};
        }
        case GameFailedTypeEnum::E_Burnt: return {level.DeskCtr->GetAreaWorldPosById(result.TriggeredFailedID), {88, 88}, hud->GetLimitPos()};
        case GameFailedTypeEnum::E_Leave:
        case GameFailedTypeEnum::E_Angry: {
            const Customer* guest = result.TriggeredFailedCustomer;
            bool seen = guest && guest->Avatar;
            return {seen ? guest->Avatar->Face() : Vec2{}, {120, 145}, hud->GetLimitPos()};
        }
        case GameFailedTypeEnum::E_VerySatisfied: return {hud->GetLimitAchievePos(), {140, 40}, hud->GetLimitAchievePos()};
        default: break;
    }
    switch (result.TriggeredEndType) {
        case GlobalLimitType::TimeOut: return {hud->GetTimerGroupPos(), {90, 60}, hud->GetMainTargetGroupPos()};
        case GlobalLimitType::PeopleNum: return {hud->GetResidualCustomerGroupPos(), {90, 60}, hud->GetMainTargetGroupPos()};
        default: return {};
    }
}

void GameFailMaskController::FillCard(const LevelCollection& level) {
    const LevelResult& result = *level.LevelResult;
    GameFailedTypeEnum failure = result.TriggeredFailedType;
    bool rule = failure != GameFailedTypeEnum::E_None && failure != GameFailedTypeEnum::E_All;
    bool satisfied = failure == GameFailedTypeEnum::E_VerySatisfied;
    int reached = satisfied ? static_cast<int>(level.CustomerMgr->SatisfiedSet.size()) : result.CurrentScore;
    int needed = satisfied ? level.CopyConfig->FailValue : result.NeedScore;

    view.ProgressbarTransform->SetActive(!rule || satisfied);
    view.ProgressText->SetText(fmt::format("{}/{}", Utils::FormatNumber(reached), Utils::FormatNumber(needed)));
    view.FillImage->SetFill(Ratio(reached, needed));
    const GameConfigManager& tables = GameConfigManager::Instance();
    const GoaldataConfig* goal = rule ? tables.GetGoaldataConfig(GoalKind::Lose, static_cast<int>(failure))
                                      : tables.GetGoaldataConfig(GoalKind::Win, static_cast<int>(result.PassType));
    if (!goal) return;
    view.IconImage->SetSprite(TargetModel::IconOf(*goal, level.WorldId, ActivityUtils::LevelsOf(level)));
    view.DescribeText->SetText(TargetModel::NameOf(*goal, rule && !satisfied));
}

void GameFailMaskController::Step() {
    Vec2 now = Glide(hole->HalfSize(), halfSize, velocity, 0.5f, Clock::Instance().Delta());
    hole->SetHole(center, now);
}

Routine GameFailMaskController::Play(Cause cause) {
    co_await Seconds(1);
    if (cause.halfSize.x > 0) {
        Node& card = *view.CardTransform;
        // Where the card doesn't cover the cause.
        Vec2 place{0, center.y > 0 ? -200.0f : 110.0f};
        card.SetActive(true);
        card.SetWorld(cause.sign);
        card.SetScale(0.3f);
        Tween::Move(card, place, 0.5f);
        Tween::Scale(card, 1, 0.5f);
        co_await Seconds(3.5f);
    }
    Close();
}
