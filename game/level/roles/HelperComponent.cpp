#include "game/level/roles/HelperComponent.h"

#include "engine/core/Node.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Template.h"
#include "game/character/role/RoleManager.h"
#include "game/level/kitchen/BaseComponent.h"
#include "game/ui/UiUtils.h"

void HelperComponent::SetDress(const std::string& dress, Node* handRoot) {
    if (dress == LastDress) return;
    LastDress = dress;
    if (Node* model = Model()) CommonUtils::DestroyAllChildren(*model);
    if (HandSkeletonFigure) HandSkeletonFigure->Owner().Destroy();

    Node* made = nullptr;
    if (dress == "0") made = Templates::Instance().Make("Character/assistant", Model());
    else if (!dress.empty()) made = RoleManager::Instance().CreateTempRole(dress);
    if (made && Model() && made->Parent() != Model()) Model()->AddChild(*made);
    SetSkeletonFigure(made ? made->GetBelow<Figure>() : nullptr);
    Node* hands = handRoot ? handRoot->Find("Model") : nullptr;
    if (!SkeletonFigure || !hands) return;
    Node& copy = made->Copy(hands);
    copy.SetShown(false);
    HandSkeletonFigure = copy.GetBelow<Figure>();
}

// A helper whose stove still works isn't idle, and so keeps the pose.
bool HelperComponent::IsIdle() const { return RoleComponent::IsIdle() && !(WorkingTask && WorkingTask->IsWork()); }

void HelperComponent::Pause() {
    RoleComponent::Pause();
    if (HandSkeletonFigure) HandSkeletonFigure->SetSpeed(0);
}

void HelperComponent::Resume() {
    RoleComponent::Resume();
    if (HandSkeletonFigure) HandSkeletonFigure->SetSpeed(1);
}

void HelperComponent::AddWorkTask(BaseComponent& place) {
    if (!CanReach(place)) return;
    bool isCurrent = WorkingTask == &place;
    if (!place.IsWork()) {
        if (isCurrent) WorkingTask = {};
    } else if (isCurrent || IsIdle()) {
        WorkingTask = place;
        AddTask(place);
    }
}

// The helper steps to the side they are already on. A chef who is walking only passes by.
void HelperComponent::MakeRoom(const RoleComponent& chef, float seatDistance, float seconds) {
    constexpr float speed = 420;
    float way = Position().x - chef.Owner().Local().x, wanted = 0;
    if (!IsWork() && chef.IsWork()) wanted = aside;
    else if (!IsWork() && std::abs(way) < seatDistance) wanted = std::copysign(seatDistance, way) - way;
    float step = speed * seconds;
    aside += std::clamp(wanted - aside, -step, step);
    Owner().SetLocal(Position() + Vec2{aside, 0});
    if (HandSkeletonFigure) HandSkeletonFigure->Owner().Parent()->SetLocal(Owner().Local());
}

void HelperComponent::HandleTask(Task task, bool reached) {
    if (reached && task.place && task.place == WorkingTask) {
        PlayAction("cookdish-b", 0);
        if (Node* model = Model()) model->SetMirrored(false);
        if (HandSkeletonFigure) HandSkeletonFigure->Play("cookdish-f", 0, true, 0);
    }
    RoleComponent::HandleTask(std::move(task), reached);
}

void HelperComponent::PlayActionTimes(int times, const std::string& action, int handCount, std::function<void()> done) {
    RoleComponent::PlayActionTimes(times, action, handCount, std::move(done));
    if (!HandSkeletonFigure) return;
    bool cooks = action == "cookdish-b";
    HandSkeletonFigure->Owner().SetShown(cooks);
    if (cooks) HandSkeletonFigure->Owner().Parent()->SetLocal(Owner().Local());
}
