#include "game/restaurant/ReputationInworldController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/economy/Arriving.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/ReputationModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIRoot.h"

void ReputationInworldController::Init(int mapId) {
    if (!view.FindChildren(Owner(), false)) return;
    shownMapId = mapId;
    view.ReputationButtonButton->OnClick([this] { Onclick(); });
    auto explain = [](Button& button, const Node& at) {
        TipBubble::ShowOnTap(button, [&at] { TipBoxController::ShowTipMsg(Text("UI_reputation_help"), at); });
    };
    explain(*view.NotActiveButtonButton, *view.NotActiveButtonTransform);
    explain(*view.ReputationBubbleButtonButton, Owner());   // above the whole plate, which has the restaurant's name too
    view.CurrencyIconImage->SetSprite(CommonUtils::GetCurWorldCoinImage());
    Refresh();
}

void ReputationInworldController::Refresh() {
    const ReputationModel* model = ReputationManager::Instance().GetModel(shownMapId);
    int number = 0;
    int stars = model ? model->Level : 0;
    for (Node* star : {view.Star1Transform, view.Star2Transform, view.Star3Transform, view.Star4Transform, view.Star5Transform})
        star->SetActive(++number <= stars);
    view.ReputationButtonTransform->SetActive(stars > 0);
    view.NotActiveButtonTransform->SetActive(model && stars == 0);
    if (model) view.CurrencyCountText->SetText(std::to_string(model->IdleIncome()));
    RefreshTime();
}

void ReputationInworldController::RefreshTime() {
    const ReputationModel* model = ReputationManager::Instance().GetModel(shownMapId);
    if (!model || !model->Earns()) return;
    view.ClaimGroupTransform->SetActive(model->IdleLeft() <= 0);
    if (model->IdleLeft() <= 0) return;
    auto left = [id = shownMapId] {
        const ReputationModel* now = ReputationManager::Instance().GetModel(id);
        return now ? now->IdleLeft() : 0;
    };
    auto hours = [](int64_t each) { return TimeSpanExtensions::GetTimeStringByHourMinSec(each / 1000); };   // also of a day and more
    CommonUtils::CountDown(*view.TimeText, left, [this] { RefreshTime(); }, hours);
}

void ReputationInworldController::Onclick() {
    ReputationModel* model = ReputationManager::Instance().GetModel(shownMapId);
    const int coins = model ? model->TakeIncome() : 0;
    if (coins == 0) return;
    RefreshTime();
    TopUIController* bar = TopUIController::InsUi();
    if (!bar) return;
    Sound::Instance().PlayEffect("sfx_ui_WorldMap_IdleIncome");
    EffectManager::Instance().FlyCoin(UIRoot::Instance().UIEffect(), view.ReputationButtonTransform->World(), bar->CoinPosition());
    Tween::After(2, [kept = Arriving(CommonUtils::GetCurWorldCoin(), coins)] {}).On(*this);
}
