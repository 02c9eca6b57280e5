#include "game/level/story/PlotProgressUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/core/Ratio.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/level/story/StoryModel.h"
#include "game/services/ItemChange.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"

WINDOW(PlotProgressUIController, "Common/PlotProgressUI")

bool PlotProgressUIController::Open(int storyDataId, int progress) {
    const StoryDataConfig* row = StoryModel::Instance().FindStoryDataConfig(storyDataId);
    if (!row || row->Requirement < 1) return false;
    RewardList rewards;
    if (progress >= row->Requirement) rewards = StoryModel::RewardsOf(*row);
    CommonUtils::AddRewards(rewards, {ItemChangeReason::PassLevel, std::to_string(storyDataId)});
    auto open = [&](PlotProgressUIController& window) { window.Run(window.Show(std::min(progress, row->Requirement), row->Requirement, rewards)); };
    return UIManager::Instance().OpenWindow<PlotProgressUIController>("Common/PlotProgressUI", UIWindowType::Normal, open);
}

Routine PlotProgressUIController::Show(int progress, int needed, Arriving rewards) {
    constexpr float fillTime = 0.7f, restTime = 0.5f;
    float part = Ratio(progress, needed);
    Run(CommonUtils::DoNumberJump(view.ProgressText, 0, progress, 0.4f, fmt::format("/{}", needed)));
    int sound = Sound::Instance().PlayEffect("sfx_ui_Utility_ProcessBar", true);
    Tween::Value(0, part, fillTime, [this](float filled) { view.FillImage->SetFill(filled); }).On(*this);
    co_await Seconds(fillTime);
    Sound::Instance().StopEffect(sound);
    co_await Seconds(restTime);
    Close();
    RovaSprintOpenBoxUIController::Open(rewards);
}
