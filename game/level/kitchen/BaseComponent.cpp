/*
 * Queues a tapped place with the chef and gives it visible feedback, and also moves food pictures
 * between places and sorts the drawing order. A tap stores `doScale`, and Nod reads it later, so
 * the nod follows the latest tap. Sink and Nod share the tween `sinking`, and each completes it
 * before moving the same parts.
 */
#include "game/level/kitchen/BaseComponent.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/roles/MasterComponent.h"
#include "game/ui/UiUtils.h"

bool BaseComponent::OnBtnClick(bool scale) {
    Sound::Instance().PlayEffect("sfx_common_ClickArea");
    doScale = scale;
    if (scale) Sink();
    MasterComponent* chef = MasterComponent::Instance();
    if (chef) chef->AddTask(*this);
    return chef;
}

bool BaseComponent::OnDoubleClick(bool scale) {
    doScale = scale;
    Nod();
    return false;
}

// The place answers at once, as a pressed button does: the chef may still be far away.
void BaseComponent::Sink() {
    sinking.Complete();
    // The parts are held as Ref and tested in each step, because a node may go away during the
    // 0.28 seconds of the movement.
    std::vector<Ref<Node>> parts;
    for (Node* each : MovingParts()) parts.emplace_back(each);
    auto press = [parts = std::move(parts)](float factor) {
        for (const Ref<Node>& each : parts)
            if (each) each->SetPressFactor(factor);
    };
    constexpr float sunk = 0.93f;
    sinking = Sequence().Append(Tween::Value(1.0f, sunk, 0.06f, press)).Append(Tween::Value(sunk, 1.0f, 0.22f, press).Ease(Ease::OutBack)).On(*this);
}

void BaseComponent::Nod() const {
    if (!doScale) return;
    sinking.Complete();                              // or hardly anything would move: one grows as the other shrinks
    for (Node* each : MovingParts()) CommonUtils::DoScale(*each);
}

std::vector<Node*> BaseComponent::MovingParts() const { return CommonUtils::FindDoScaleChildren(Owner()); }

Node* BaseComponent::Fly(const BaseComponent* from, const Node& picture, int upgrade, std::function<void()> landed) const {
    Node* start = from ? from->GetAnchorNode() : nullptr;
    Node* end = GetAnchorNode();
    if (!start || !end) return nullptr;
    bool shows = start->ChildCount() > 0;
    Node& copy = (shows ? *start : picture).Copy(&Owner());
    if (shows)
        for (Node* part : copy.Children()) FoodHelper::ShowLevel(*part, upgrade);
    start->SetActive(false);
    copy.SetActive(true);
    copy.SetWorld(start->World());
    Tween::MoveWorld(copy, end->World(), 0.25f).OnComplete(std::move(landed));
    return &copy;
}

void BaseComponent::Focus() {
    if (!FocusNode || FocusNode->Parent() != Owner().Parent()) return;
    int place = FocusNode->Index();
    // Taking the place out from in front of FocusNode moves FocusNode down by one. From 2 with
    // FocusNode at 5 it goes to 4; from 7 it goes to 5 and pushes FocusNode to 6.
    Owner().SetIndex(Owner().Index() < place ? place - 1 : place);
}
