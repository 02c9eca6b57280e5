#include "game/level/windows/RovaSprintGroupController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/core/Ratio.h"
#include "game/economy/TipRewardController.h"
#include "game/ui/UiUtils.h"
#include "game/ui/effects/Breathing.h"
#include "game/ui/windows/TipBubble.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "views/MilestoneView.h"

COMPONENT(RovaSprintGroupController)

void RovaSprintGroupController::Init(int mapId) { Init(mapId, ClientMgr::Instance().GetCurrLevelIdInCurMap()); }

void RovaSprintGroupController::Init(int mapId, int levelId) {
    if (!view.transform && !view.FindChildren(Owner(), false)) return;
    shownLevelId = levelId;
    model.Init1(mapId, shownLevelId);
    Owner().SetActive(!model.mAllCfgs.empty());
    bool finished = model.mCurCfgs.empty();
    view.UnfinishedStateTransform->SetActive(!finished);
    view.FinishStateTransform->SetActive(finished);
    CommonUtils::DestroyAllChildren(*view.BoxesTransform);
    view.ShineTransform->SetActive(false);
    if (finished) return;

    view.ProgressImage->SetFill(ProgressAt(shownLevelId));
    for (const StageRewardConfig* box : model.mCurCfgs) AddBox(*box);
}

void RovaSprintGroupController::Advance(float seconds) {
    if (model.mCurCfgs.empty()) return;
    Tween::Value(ProgressAt(shownLevelId), ProgressAt(shownLevelId + 1), seconds, [this](float part) {
        view.ProgressImage->SetFill(part);
    }).On(*this);
}

float RovaSprintGroupController::ProgressAt(int levelId) const {
    int begin = CommonUtils::GetLevelIndex(model.PreLevel), end = CommonUtils::GetLevelIndex(model.mCurCfgs.back()->LevelId);
    return std::clamp(Ratio(CommonUtils::GetLevelIndex(levelId) - begin, end - begin), 0.0f, 1.0f);
}

void RovaSprintGroupController::AddBox(const StageRewardConfig& box) {
    MilestoneView shown;
    if (!shown.Make(view.BoxesTransform)) return;
    const Node& bar = *view.BoxesTransform;
    shown.transform->SetLocal({bar.Size().x * (ProgressAt(box.LevelId) - 0.5f), 0});
    shown.IconImage->SetSprite(box.RewardBoxType == 1 ? "UICommon:icon_chest" : "UICommon:icon_gift");
    shown.PointsText->SetText(std::to_string(CommonUtils::GetLevelIndex(box.LevelId) - 1));
    shown.TickTransform->SetActive(shownLevelId >= box.LevelId);
    if (box.Stage == model.NeedAnimStage) {
        Breathing::Set(*shown.transform, true);
        view.ShineTransform->SetLocal(shown.transform->Local());
        view.ShineTransform->SetActive(true);
    }

    TipBubble::ShowOnTap(*shown.Button, [rewards = StageRewardModel::RewardsOf(box), at = Ref<Node>(*shown.transform)] {
        TipRewardController::ShowTipMsg(rewards, *at, {}, true);
    });
}
