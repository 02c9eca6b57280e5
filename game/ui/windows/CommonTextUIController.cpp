#include "game/ui/windows/CommonTextUIController.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "game/config/LocalizationManager.h"
#include "game/ui/windows/UIManager.h"

WINDOW(CommonTextUIController, "Common/CommonTextUI")

void CommonTextUIController::PrivateAwake() { isPlayDefaultOpenAudio = false; }

void CommonTextUIController::ShowWarning(const std::string& key) { Rise(*view.WarningText, _warningPool, key); }
void CommonTextUIController::ShowTip(const std::string& key) { Rise(*view.TipText, _tipPool, key); }

void CommonTextUIController::Rise(Label& kind, std::vector<Ref<Label>>& idle, const std::string& key) {
    if (idle.empty()) idle.push_back(kind.Owner().Copy(&Owner()).Get<Label>());
    Ref<Label> text = idle.back();
    idle.pop_back();
    text->SetText(LocalizationManager::Instance().GetLocalizedString(key));
    text->SetAlpha(1);
    Node& node = text->Owner();
    node.SetActive(true);
    node.SetLocal({});
    Tween::Move(node, {0, 214}, 1.5f).OnComplete([text, &idle] {
        text->Owner().SetActive(false);
        idle.push_back(text);
    });
    Tween::Fade(*text, 0, 1).Delay(0.5f);
}

namespace CommonUtils {

CommonTextUIController* GetCommonTextWindow() {
    UIManager& windows = UIManager::Instance();
    if (auto* open = windows.GetUIWindow<CommonTextUIController>("Common/CommonTextUI")) return open;
    return windows.OpenWindow<CommonTextUIController>("Common/CommonTextUI", UIWindowType::Fixed);
}

void ShowCommonWarning(const std::string& key) {
    if (CommonTextUIController* window = GetCommonTextWindow()) window->ShowWarning(key);
}

void ShowCommonTip(const std::string& key) {
    if (CommonTextUIController* window = GetCommonTextWindow()) window->ShowTip(key);
}

}  // namespace CommonUtils
