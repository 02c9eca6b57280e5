/*
 * Each tap of the button shows the next text from `terms` in the bubble for 3.5 s, starting over
 * after the last.
 */
#include "game/ui/effects/Remarks.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/core/TextUtils.h"

COMPONENT(Remarks)
COLUMNS(Remarks, terms)

void Remarks::Started() {
    if (Button* button = Owner().Get<Button>()) button->OnClick([this] { Say(); });
}

void Remarks::Say() {
    Node *bubble = Owner().Find("Bubble"), *text = Owner().Find("Bubble/Text");
    std::vector<std::string_view> all = Split(terms, '&');
    if (!text || all.empty()) return;
    text->Get<Label>()->SetText(Text(std::string(all[next++ % all.size()])));
    bubble->SetActive(true);
    Sound::Instance().PlayEffect("sfx_cow");
    // Otherwise the timer of an earlier tap would hide the new remark too soon.
    hideTimer.Kill();
    hideTimer = Tween::After(3.5f, [bubble] { bubble->SetActive(false); }).On(*bubble);
}
