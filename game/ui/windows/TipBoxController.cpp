#include "game/ui/windows/TipBoxController.h"

#include "engine/ui/Label.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"

WINDOW(TipBoxController, "Common/TipBox")

void TipBoxController::ShowTipMsg(const std::string& text, const Node& at, Vec2 offset) {
    UIManager::Instance().OpenWindow<TipBoxController>("Common/TipBox", UIWindowType::PopupTip, [&](TipBoxController& tip) {
        Label& label = *tip.view.MessageText;
        label.SetText(text);
        // The panel is as wide as its text; long texts are wrapped.
        Vec2 edge = tip.view.PanelTransform->Size() - label.Owner().Size();
        float width = std::clamp(std::ceil(label.PreferredWidth()) + 1, 90.0f, 420.0f);
        tip.view.PanelTransform->SetSize(edge + Vec2{width, std::ceil(label.PreferredHeight(width))});
        tip.view.PanelTransform->Get<TipBubble>()->PointAt(at, offset);
    });
}
