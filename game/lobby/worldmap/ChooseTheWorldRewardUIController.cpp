#include "game/lobby/worldmap/ChooseTheWorldRewardUIController.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(ChooseTheWorldRewardUIController, ChooseTheWorldRewardUIController::Path)

ChooseTheWorldRewardUIController* ChooseTheWorldRewardUIController::Open(int step, const RewardList& rewards) {
    return UIManager::Instance().OpenWindow<ChooseTheWorldRewardUIController>(
        Path, UIWindowType::PopupTip, [&](ChooseTheWorldRewardUIController& window) { window.Show(step, rewards); });
}

void ChooseTheWorldRewardUIController::PrivateAwake() {
    view.ButtonButton->OnClick([this] { Close(); });
}

void ChooseTheWorldRewardUIController::Show(int step, const RewardList& rewards) {
    for (auto [star, node] : {std::pair{1, &view.Star1Transform}, {2, &view.Star2Transform}, {3, &view.Star3Transform}})
        (*node)->SetActive(star <= step);
    view.TitleTextText->SetTerm(step < 3 ? "UI_worldselect_star" : "UI_worldselect_complete");
    CommonUtils::DestroyAllChildren(*view.ContentTransform);
    for (auto& [id, count] : rewards) {
        RewardCellView cell;
        if (!cell.Make(view.ContentTransform)) continue;
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, id, count, -1, "");
        gifts[id] = count;
    }
    kept = Arriving(gifts);
    Sound::Instance().PlayEffect("sfx_open_keybox");
}

void ChooseTheWorldRewardUIController::Close() {
    WindowOf::Close();                                      // first: they fly into the bar that it has covered
    kept = {};
    for (size_t place = 0; auto& [id, count] : std::exchange(gifts, {}))
        EffectManager::Instance().FlyReward(id, count, view.ContentTransform->Children()[place++]->World(), 0.8f);
}
