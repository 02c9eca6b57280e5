#include "game/lobby/RovaSprintGroupController.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/world/ClientMgr.h"
#include "game/core/Ratio.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipRewardController.h"
#include "game/world/LevelUtils.h"
#include "views/MilestoneView.h"

COMPONENT(RovaSprintGroupController)

void RovaSprintGroupController::Init(int mapId) {
    if (!view.transform && !view.FindChildren(Owner(), false)) return;
    mLevelid = ClientMgr::Instance().GetCurrLevelIdInCurMap();
    model.Init1(mapId, mLevelid);
    Owner().SetActive(!model.mAllCfgs.empty());
    bool finished = model.mCurCfgs.empty();
    view.UnfinishStateTransform->SetActive(!finished);
    view.FinishStateTransform->SetActive(finished);
    CommonUtils::DestroyAllChildren(*view.BoxesTransform);
    if (finished) return;

    int begin = CommonUtils::GetLevelIndex(model.PreLevel), way = CommonUtils::GetLevelIndex(model.mCurCfgs.back()->LevelId) - begin;
    view.ProgressImage->SetFill(std::clamp(Ratio(CommonUtils::GetLevelIndex(mLevelid) - begin, way), 0.0f, 1.0f));
    for (const StageRewardConfig* box : model.mCurCfgs) AddBox(*box, Ratio(CommonUtils::GetLevelIndex(box->LevelId) - begin, way));
}

void RovaSprintGroupController::AddBox(const StageRewardConfig& box, float part) {
    MilestoneView shown;
    if (!shown.Make(view.BoxesTransform)) return;
    const Node& bar = *view.BoxesTransform;
    shown.transform->SetLocal({bar.Size().x * (part - 0.5f), 0});
    shown.IconImage->SetSprite(box.RewardBoxType == 1 ? "UICommon:icon_chest" : "UICommon:icon_gift");
    shown.PointsText->SetText(std::to_string(CommonUtils::GetLevelIndex(box.LevelId) - 1));
    shown.TickTransform->SetActive(mLevelid >= box.LevelId);
    if (box.Stage == model.NeedAnimStage) Tween::Scale(*shown.transform, 1.05f, 0.6f).Ease(Ease::InOutSine).BackAndForth();

    RewardList rewards;
    for (auto [id, count] : {std::pair{box.Reward1_ID, box.Reward1_Number}, {box.Reward2_ID, box.Reward2_Number}, {box.Reward3_ID, box.Reward3_Number}})
        if (id != 0 && count > 0) rewards[id] += count;
    shown.Button->OnClick([rewards, at = Ref<Node>(*shown.transform)] { TipRewardController::ShowTipMsg(rewards, *at); });
}
