#include "game/economy/RovaSprintOpenBoxUIController.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/ui/windows/UIManager.h"

WINDOW(RovaSprintOpenBoxUIController, RovaSprintOpenBoxUIController::Path)

void RovaSprintOpenBoxUIController::Open(const Arriving& rewards, std::function<void()> done, BoxOpening opening) {
    OpenAs(Path, rewards, std::move(done), {}, opening);
}

void RovaSprintOpenBoxUIController::OpenAs(const std::string& box, const Arriving& rewards, std::function<void()> done,
                                           const std::function<void(Node&)>& prepare, BoxOpening opening) {
    UIManager& windows = UIManager::Instance();
    if (!CellsOf(rewards).empty())
        windows.OpenWindow<RovaSprintOpenBoxUIController>(box, UIWindowType::PopupTip, [&](RovaSprintOpenBoxUIController& window) {
            if (prepare) prepare(window.Owner());
            window.OpenBox(rewards, opening);
        });
    if (done) windows.WhenClosed(box, windows, std::move(done));
}

void RovaSprintOpenBoxUIController::OpenBox(const Arriving& rewards, BoxOpening opening) {
    RewardStyle style{.sound = opening.opens, .times = opening.times, .atOnce = opening.atOnce, .countsLast = true};
    auto show = [this, rewards, style] { Show(rewards, {}, style); };
    if (!opening.shakes) return show();
    view.ButtonTransform->SetActive(false);
    Sound::Instance().PlayEffect(opening.shakes);
    Tween::After(2.5f, show).On(*this);
}
