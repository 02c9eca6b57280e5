/*
 * Queues a tapped place with the chef, if there is one, and remembers in doScale whether a later
 * Nod may scale it.
 */
#include "game/level/voziver/BaseComponent.h"

#include "engine/core/Node.h"
#include "engine/sound/Sound.h"
#include "game/level/roles/MasterComponent.h"
#include "game/ui/UiUtils.h"

bool BaseComponent::OnBtnClick(bool scale) {
    Sound::Instance().PlayEffect("sfx_common_ClickArea");
    doScale = scale;
    MasterComponent* chef = MasterComponent::Instance();
    if (chef) chef->AddTask(*this);
    return chef;
}

bool BaseComponent::OnDoubleClick(bool scale) {
    doScale = scale;
    Nod();
    return false;
}

void BaseComponent::Nod() const {
    if (doScale) CommonUtils::DoScale(Owner(), true);
}

void BaseComponent::Focus() {
    if (!FocusNode || FocusNode->Parent() != Owner().Parent()) return;
    int place = FocusNode->Index();
    // Leaving a lower index moves the neighbour down by one: from 2, with the neighbour at 5, the
    // target is 4.
    Owner().SetIndex(Owner().Index() < place ? place - 1 : place);
}
