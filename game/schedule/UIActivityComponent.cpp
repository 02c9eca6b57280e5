#include "game/schedule/UIActivityComponent.h"

#include "engine/draw/Canvas.h"
#include "engine/sound/Sound.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/schedule/ActivityModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"

void UIActivityComponent::AttachTo(Node& part, const ActivityEntity* activity) {
    part.SetActive(activity && activity->IsShown());
    if (!part.Active()) return;
    auto* own = part.Get<UIActivityComponent>();
    (own ? *own : part.Add<UIActivityComponent>()).activity = activity;
}

void UIActivityComponent::Created() {
    if (!Owner().Get<CanvasGroup>()) Owner().Add<CanvasGroup>();
    Keep(EventDispatcher::Listen([this](const ActivityUpdateEvent&) {
        if (activity) ShowHide(activity->IsShown());
    }));
}

void UIActivityComponent::ShowHide(bool show, bool sound) {
    if (std::exchange(shown, show) == show) return;
    motion.Complete();
    if (sound) Sound::Instance().PlayEffect(show ? "sfx_ui_Common_ShowUI" : "sfx_ui_Common_CloseUI");
    Owner().Get<CanvasGroup>()->Interactable = false;
    if (!show) {
        motion = CommonUtils::TweenClose(Owner(), [this] { Owner().SetActive(false); });
        return;
    }
    Owner().SetActive(true);
    motion = CommonUtils::TweenOpen(Owner(), [this] { Owner().Get<CanvasGroup>()->Interactable = true; });
}
