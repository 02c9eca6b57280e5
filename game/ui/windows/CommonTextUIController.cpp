#include "game/ui/windows/CommonTextUIController.h"

#include "engine/draw/Canvas.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/ui/windows/UIManager.h"

WINDOW(CommonTextUIController, "Common/CommonTextUI")

void CommonTextUIController::PrivateAwake() { isPlayDefaultOpenAudio = false; }

void CommonTextUIController::Show(const std::string& key) {
    if (idle.empty()) idle.push_back(view.NoticeTransform->Copy(&Owner()));
    Node& notice = *idle.back();
    idle.pop_back();
    std::string words = Text(key);
    notice.GetBelow<Label>()->SetText(words);
    notice.SetActive(true);
    notice.SetIndex(Owner().ChildCount());                  // above those that rise already
    notice.SetLocal({});
    CanvasGroup& all = notice.GetOrAdd<CanvasGroup>();
    all.Alpha = 1;
    float reading = std::max(0.0f, 0.04f * static_cast<float>(words.size()) - 1);   // seconds before it rises; none for a few words
    Tween::Move(notice, {0, 214}, 1.5f).Delay(reading).RealTime().OnComplete([this, &notice] {
        notice.SetActive(false);
        idle.push_back(notice);
    });
    Tween::Fade(all, 0, 1).Delay(reading + 0.5f).RealTime();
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
