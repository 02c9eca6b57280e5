#include "game/economy/RovaSprintOpenBoxUIController.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/ui/windows/UIManager.h"

WINDOW(RovaSprintOpenBoxUIController, RovaSprintOpenBoxUIController::Path)

void RovaSprintOpenBoxUIController::Open(RewardList rewards, std::function<void()> done, BoxOpening opening) {
    OpenAs(Path, std::move(rewards), std::move(done), {}, opening);
}

void RovaSprintOpenBoxUIController::OpenAs(const std::string& box, RewardList rewards, std::function<void()> done,
                                           const std::function<void(Node&)>& prepare, BoxOpening opening) {
    for (auto& [reward, count] : RewardList(rewards))
        if (IsHidden(reward)) rewards.Erase(reward);
    UIManager& windows = UIManager::Instance();
    if (!rewards.Empty())
        windows.OpenWindow<RovaSprintOpenBoxUIController>(box, UIWindowType::PopupTip, [&](RovaSprintOpenBoxUIController& window) {
            if (prepare) prepare(window.Owner());
            window.OpenBox(rewards, opening);
        });
    if (done) windows.WhenClosed(box, windows, std::move(done));
}

void RovaSprintOpenBoxUIController::OpenBox(const RewardList& rewards, BoxOpening opening) {
    kept = Arriving(rewards);
    RewardStyle style{.sound = opening.opens, .times = opening.times, .atOnce = opening.atOnce, .countsLast = true};
    auto show = [this, rewards, style] { Show(Results(rewards.begin(), rewards.end()), {}, style); };
    if (!opening.shakes) return show();
    view.ButtonTransform->SetActive(false);
    Sound::Instance().PlayEffect(opening.shakes);
    Tween::After(2.5f, show).On(*this);
}
