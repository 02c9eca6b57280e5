/*
 * Creates the three parts of a guide's display on first use, keeps them for later guides and hides
 * them together.
 */
#include "game/guide/tutorial/GuideWidgets.h"

#include "game/guide/tutorial/GuideArrow.h"
#include "game/guide/tutorial/GuideMask.h"
#include "game/guide/tutorial/GuideNpcSay.h"
#include "game/ui/windows/UIRoot.h"

bool GuideWidgets::Make(std::function<void(GGTouchMaskEnum)> touched) {
    if (!Mask || !Say || !Arrow) {
        Node& root = UIRoot::Instance().mGuideRoot();   // later ones lie in front
        Mask = GuideMask::Create(root);
        Say = GuideNpcSay::Create(root);
        Arrow = GuideArrow::Create(root);
        // The mask keeps the `touched` it was created with; a call that finds all three parts
        // ignores its own.
        if (Mask) Mask->OnTouchMaskEvent = [touched = std::move(touched)](GGTouchMaskEnum touch, Vec2) { touched(touch); };
    }
    return Mask && Say && Arrow;
}

void GuideWidgets::Hide() {
    if (Mask) Mask->Leave();
    if (Say) Say->Hide();
    if (Arrow) Arrow->Hide();
}
