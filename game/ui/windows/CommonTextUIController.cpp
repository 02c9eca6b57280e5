#include "game/ui/windows/CommonTextUIController.h"

#include "engine/draw/Canvas.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/ui/windows/UIManager.h"

WINDOW(CommonTextUIController, "Common/CommonTextUI")

// It stays open after its first notice: only that one would sound, and the end of the scene, when nothing is left to see.
void CommonTextUIController::PrivateAwake() { isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false; }

void CommonTextUIController::Show(const std::string& key) {
    const std::string text = Text(key);
    // The same words again, as after quick taps, take the place of the first ones: both would lie over each other.
    for (Node* each : Owner().Children()) {
        if (!each->Active() || each->GetBelow<Label>()->Text() != text) continue;
        Tweens::Of(*each).Kill();
        each->SetActive(false);
        idle.push_back(*each);
    }
    if (idle.empty()) idle.push_back(view.NoticeTransform->Copy(&Owner()));
    Node& notice = *idle.back();
    idle.pop_back();
    notice.GetBelow<Label>()->SetText(text);
    notice.SetActive(true);
    notice.SetIndex(Owner().ChildCount());                  // above notices that are still rising
    notice.SetLocal({});
    CanvasGroup& all = notice.GetOrAdd<CanvasGroup>();
    all.Alpha = 1;
    Tween::Move(notice, {0, 214}, 1.5f).RealTime().OnComplete([this, &notice] {
        notice.SetActive(false);
        idle.push_back(notice);
    });
    Tween::Fade(all, 0, 1).Delay(0.5f).RealTime();
}

namespace CommonUtils {

CommonTextUIController* GetCommonTextWindow() {
    UIManager& windows = UIManager::Instance();
    if (auto* open = windows.GetUIWindow<CommonTextUIController>("Common/CommonTextUI")) return open;
    return windows.OpenWindow<CommonTextUIController>("Common/CommonTextUI", UIWindowType::Fixed);
}

void ShowCommonTip(const std::string& key) {
    if (CommonTextUIController* window = GetCommonTextWindow()) window->Show(key);
}

}  // namespace CommonUtils
