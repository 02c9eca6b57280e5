#include "game/level/roles/HelperComponent.h"

#include "engine/core/Node.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Template.h"
#include "game/character/role/RoleManager.h"
#include "game/level/kitchen/BaseComponent.h"
#include "game/ui/UiUtils.h"

void HelperComponent::SetDress(const std::string& dress, Node* handRoot) {
    if (dress == lastDress) return;
    lastDress = dress;
    if (Node* model = Model()) CommonUtils::DestroyAllChildren(*model);
    if (handSkeletonFigure) handSkeletonFigure->Owner().Destroy();

    Node* made = nullptr;
    if (dress == "0") made = Templates::Instance().Make("Character/assistant", Model());
    else if (!dress.empty()) made = RoleManager::Instance().CreateTempRole(dress);
    if (made && Model() && made->Parent() != Model()) Model()->AddChild(*made);
    SetSkeletonFigure(made ? made->GetBelow<Figure>() : nullptr);
    Node* hands = handRoot ? handRoot->Find("Model") : nullptr;
    if (!SkeletonFigure || !hands) return;
    Node& copy = made->Copy(hands);
    copy.SetShown(false);
    handSkeletonFigure = copy.GetBelow<Figure>();
}

// A helper whose stove still works isn't idle, and so keeps the pose.
bool HelperComponent::IsIdle() const { return RoleComponent::IsIdle() && !(workingTask && workingTask->IsWork()); }

void HelperComponent::Pause() {
    RoleComponent::Pause();
    if (handSkeletonFigure) handSkeletonFigure->SetSpeed(0);
}

void HelperComponent::Resume() {
    RoleComponent::Resume();
    if (handSkeletonFigure) handSkeletonFigure->SetSpeed(1);
}

void HelperComponent::AddWorkTask(BaseComponent& place) {
    if (!CanReach(place)) return;
    bool isCurrent = workingTask == &place;
    if (!place.IsWork()) {
        if (isCurrent) workingTask = {};
    } else if (isCurrent || IsIdle()) {
        workingTask = place;
        AddTask(place);
    }
}

// The helper keeps to the side they are already on, if there is room. A chef who is walking only passes by.
void HelperComponent::MakeRoom(const RoleComponent& chef, float seatDistance, float seconds) {
    constexpr float stepping = 420, stopping = 2000;             // units a second; the second is faster than anybody walks
    constexpr float edge = 600;                                  // of the kitchen that can be seen
    float at = Position().x, cook = chef.Owner().Local().x, own = Goal().x, wanted = 0;
    if (chef.IsWork()) {
        if (!IsWork()) wanted = aside;
    } else if (std::abs(own - cook) < seatDistance) {
        float side = std::copysign(seatDistance, at + aside - cook);
        float beside = std::abs(cook + side) < edge ? cook + side : cook - side;
        if ((at - own) * (at - beside) <= 0) wanted = beside - at;
    }
    float step = (IsWork() && wanted != 0 ? stopping : stepping) * seconds;
    aside += std::clamp(wanted - aside, -step, step);
    Owner().SetLocal(Position() + Vec2{aside, 0});
    if (handSkeletonFigure) handSkeletonFigure->Owner().Parent()->SetLocal(Owner().Local());
}

void HelperComponent::HandleTask(Task task, bool reached) {
    if (reached && task.place && task.place == workingTask) {
        PlayAction("cookdish-b", 0);
        if (Node* model = Model()) model->SetMirrored(false);
        if (handSkeletonFigure) handSkeletonFigure->Play("cookdish-f", 0, true, 0);
    }
    RoleComponent::HandleTask(std::move(task), reached);
}

void HelperComponent::PlayActionTimes(int times, const std::string& action, int handCount, std::function<void()> done) {
    RoleComponent::PlayActionTimes(times, action, handCount, std::move(done));
    if (!handSkeletonFigure) return;
    bool cooks = action == "cookdish-b";
    handSkeletonFigure->Owner().SetShown(cooks);
    if (cooks) handSkeletonFigure->Owner().Parent()->SetLocal(Owner().Local());
}
