#include "game/economy/RovaSprintOpenBoxUIController.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/ui/windows/UIManager.h"

WINDOW(RovaSprintOpenBoxUIController, RovaSprintOpenBoxUIController::Path)

void RovaSprintOpenBoxUIController::Open(const Arriving& rewards, std::function<void()> done, const RewardStyle& style) {
    OpenAs(Path, rewards, std::move(done), {}, style);
}

void RovaSprintOpenBoxUIController::OpenAs(const std::string& box, const Arriving& rewards, std::function<void()> done,
                                           const std::function<void(Node&)>& prepare, const RewardStyle& style) {
    UIManager& windows = UIManager::Instance();
    if (!CellsOf(rewards).empty())
        windows.OpenWindow<RovaSprintOpenBoxUIController>(box, UIWindowType::PopupTip, [&](RovaSprintOpenBoxUIController& window) {
            if (prepare) prepare(window.Owner());
            window.OpenBox(rewards, style);
        });
    if (done) windows.WhenClosed(box, windows, std::move(done));
}

void RovaSprintOpenBoxUIController::OpenBox(const Arriving& rewards, RewardStyle how) {
    how.countsLast = true;
    auto show = [this, rewards, how] { Show(rewards, {}, how); };
    if (!how.shakes) return show();
    view.ButtonTransform->SetActive(false);
    Sound::Instance().PlayEffect(how.shakes);
    Tween::After(2.5f, show).On(*this);
}
