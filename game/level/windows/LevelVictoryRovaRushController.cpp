#include "game/level/windows/LevelVictoryRovaRushController.h"

#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/motion/Animator.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/world/ClientMgr.h"
#include "game/config/MapTables.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/economy/KeyModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/windows/RovaSprintOpenBoxUIController.h"
#include "game/services/ItemChange.h"
#include "game/ui/UiUtils.h"

COMPONENT(LevelVictoryRovaRushController)

void LevelVictoryRovaRushController::Check(LevelCollection& level, std::function<void()> done) {
    mAction = std::move(done);
    mModel.Init1(ClientMgr::Instance().CurrMapId(), 1);
    if (mModel.Isfinish || mModel.mCurCfgs.empty()) return Disappear();
    RefrehPos();
    Owner().SetActive(true);
    Run(CheckAnimation(level.LevelId));
}

// The last box stands at the end, the others where their levels are on the way there.
void LevelVictoryRovaRushController::RefrehPos() {
    const auto& boxes = mModel.mCurCfgs;
    if (boxes.size() == 2) return;
    if (boxes.size() != 3) return Log::Error("a strip has 2 or 3 boxes, not {}", boxes.size());
    Node* first = Owner().Find("UnfinishState/BoxGroup/FirstBox");
    Node* second = Owner().Find("UnfinishState/BoxGroup/SecondBox");
    const Node* back = Owner().Find("UIBG");
    if (!first || !second || !back) return;
    float end = first->Local().x;
    auto place = [&](Node& box, const StageRewardConfig& stage) {
        float part = Ratio(stage.LevelId - mModel.PreLevel, boxes[2]->LevelId - mModel.PreLevel);
        box.SetLocal({end - back->Size().x * 0.9f * (1 - part), box.Local().y});
    };
    place(*second, *boxes[1]);
    place(*first, *boxes[0]);
}

Routine LevelVictoryRovaRushController::CheckAnimation(int levelId) {
    int keys = KeyModel::Instance().KeyCount(), last = mModel.mCurCfgs.back()->LevelId;
    if (Node* bar = Owner().Find("UnfinishState/Progressbar")) {
        if (Label* text = bar->GetBelow<Label>()) Run(CommonUtils::DoNumberJump(text, keys, keys + 1, 0.7f));
        if (Slider* slider = bar->Get<Slider>()) Run(CommonUtils::DoProgressJump(slider, Ratio(keys, last), Ratio(keys + 1, last), 1.2f));
    }
    Sound::Instance().PlayEffect("sfx_ui_Utility_ProcessBar");
    co_await Seconds(1.2f);
    if (!mNeedGet) {
        co_await Seconds(0.3f);
        Disappear();
        co_return;
    }
    RewardList rewards;
    const StageRewardConfig& box = *mNeedGet;
    const std::pair<int, int> all[] = {{box.Reward1_ID, box.Reward1_Number}, {box.Reward2_ID, box.Reward2_Number}, {box.Reward3_ID, box.Reward3_Number}};
    for (auto [id, count] : all)
        if (count > 0) rewards[id] += count;
    const ItemChangeReasonArgs reason{ItemChangeReason::PassLevel, std::to_string(levelId)};
    for (auto& [id, count] : rewards) CommonUtils::AddReward(id, count, reason);
    RovaSprintOpenBoxUIController::Open(rewards, OwnedBy(*this, std::function<void()>([this] { Disappear(); })));
}

void LevelVictoryRovaRushController::Disappear() {
    Animator::PlayThen(&Owner(), "RovaSprintGroup_disappear", OwnedBy(*this, std::function<void()>([this] {
        Owner().SetActive(false);
        if (auto done = std::exchange(mAction, nullptr)) done();
    })));
}
