/*
 * Switches the parts of a boost button on and off to match the boost's state, passing over parts
 * that a button doesn't have.
 */
#include "game/level/session/BoostHelper.h"

#include "engine/core/Node.h"
#include "engine/ui/Label.h"
#include "game/level/kitchen/GameHelper.h"

void BoostHelper::InitButton(Node& button, BoostTypeEnum boost, bool inUse, int lent) {
    auto show = [&button](const char* path, bool shown) {
        if (Node* part = button.Find(path)) part->SetActive(shown);
    };
    bool open = GameHelper::CheckIsBoostUnlock(boost);
    show("LockState", !open);
    show("UnLockState", open);
    if (!open) return;
    int count = GameHelper::GetBoostCount(boost) - lent;
    // With 3 owned and 2 lent, 1 is shown; with all 3 lent, the add group appears instead. A boost
    // in use hides both.
    show("UnLockState/AddGroup", count < 1 && !inUse);
    show("UnLockState/CountGroup", count > 0 && !inUse);
    show("UnLockState/UsedGroup", inUse);
    Node* text = button.Find("UnLockState/CountGroup/CountText");
    if (Label* label = text ? text->Get<Label>() : nullptr) label->SetText(std::to_string(count));
}
