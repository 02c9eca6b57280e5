#include "game/scenes/UiLoadingController.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Template.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/UiUtils.h"

COMPONENT(UiLoadingController)

static PerRun<std::string> CurrLoadingTemplate;

void UiLoadingController::SetLoadingTemplate(const std::string& name) { *CurrLoadingTemplate = name; }

void UiLoadingController::Created() { static_cast<void>(view.FindChildren(Owner(), false)); }

void UiLoadingController::OnEnabled() {
    if (!SceneFsm::Instance().ClientInited) return;
    int worldId = *NextWorldId;
    std::string own = std::exchange(*CurrLoadingTemplate, {});
    std::string path = "UI/" + own;
    if (own.empty() || !Templates::Instance().Has(path)) path = fmt::format("UI/Common/World{}Loading", worldId);
    if (!Templates::Instance().Has(path)) return;       // the last picture stays
    CommonUtils::DestroyAllChildren(*view.BgNodeTransform);
    Templates::Instance().Make(path, view.BgNodeTransform);
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (!world) return;
    auto dress = [](Image& image, const std::string& sprite) {
        if (!sprite.empty()) image.SetSprite("UICommon:" + sprite);
    };
    dress(*view.ProgressBgImage, world->LoadingBottomColor);
    dress(*view.ProgressBarImage, world->LoadingTopColor);
}

void UiLoadingController::ShowProgress(float percent) {
    float room = view.ProgressBarTransform->Parent()->Size().x, least = view.ProgressBarTransform->Size().y;
    view.ProgressBarTransform->SetWidth(least + (room - least) * percent / 100);
    view.ProgressText->SetText(Text("UI_loading_progress_text", Utils::FormatNumber(percent, "F1")));
}

void UiLoadingController::ShowTip(const std::string& text) { view.TipsText->SetText(text); }

void UiLoadingController::SpeedUpLoadingAnimation(float scale) {
    constexpr float fastest = 3;                        // beyond it a figure that runs would only flicker
    for (Figure* figure : view.BgNodeTransform->GetAllBelow<Figure>()) figure->SetSpeed(std::min(scale, fastest));
    for (Animator* animator : view.BgNodeTransform->GetAllBelow<Animator>()) animator->SetSpeed(scale);
}
