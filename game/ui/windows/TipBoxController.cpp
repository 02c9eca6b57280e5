#include "game/ui/windows/TipBoxController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"

WINDOW(TipBoxController, "Common/TipBox")

void TipBoxController::ShowTipMsg(const std::string& text, const Node& at, Vec2 offset) {
    UIManager::Instance().OpenWindow<TipBoxController>("Common/TipBox", UIWindowType::PopupTip, [&](TipBoxController& tip) {
        Label& label = *tip.view.MessageText;
        label.SetText(text);
        // The panel is as wide as its text. A long one is wrapped, and its lines may then be shorter than they could be.
        Vec2 edge = tip.view.PanelTransform->Size() - label.Owner().Size();
        constexpr float least = 90, most = 420;
        float width = std::clamp(std::ceil(label.PreferredWidth()) + 1, least, most), height = std::ceil(label.PreferredHeight(width));
        tip.view.PanelTransform->SetSize(edge + Vec2{width, height});
        tip.view.PanelTransform->SetSize(edge + Vec2{std::clamp(std::ceil(label.Bounds().Size().x), least, width), height});
        tip.view.PanelTransform->Get<TipBubble>()->PointAt(at, offset);
    });
}

void TipBoxController::ShowOnTap(Button& button, const std::string& text) {
    TipBubble::ShowOnTap(button, [text, &button] { ShowTipMsg(text, button.Owner()); });
}
