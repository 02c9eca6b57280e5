#include "game/economy/Notice4Controller.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIManager.h"

WINDOW(Notice4Controller, Notice4Controller::Path)

Notice4Controller* Notice4Controller::Open(int reward, int count, const std::string& title) {
    return UIManager::Instance().OpenWindow<Notice4Controller>(
        Path, UIWindowType::PopupTip, [&](Notice4Controller& window) { window.SetData(reward, count, title); });
}

void Notice4Controller::PrivateAwake() {
    view.OkButtonButton->OnClick([this] {
        Close();                                     // first: it flies into what the window has covered
        if (shownId) EffectManager::Instance().FlyReward(shownId, shownCount, view.IconTransform->World(), 1.2f);
    });
}

void Notice4Controller::SetData(int reward, int count, const std::string& title) {
    shownId = reward;
    shownCount = count;
    view.TitleTextText->SetText(title);
    view.IconImage->SetSprite(CommonUtils::GetRewardImage(reward));
    view.NumberText->SetText(fmt::format("X{}", count));
}
