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

// The helper works at the free point nearest to their own. A chef who walks, or only stops for a moment, passes by.
void HelperComponent::MakeRoom(const RoleComponent& chef, float seconds) {
    constexpr float width = 150, moment = 0.3f;      // of a figure; in seconds
    chefStands = chef.IsWork() ? 0 : chefStands + seconds;
    if (chef.IsWork() || (!IsWork() && chefStands < moment)) return;
    Ref<BaseComponent> place = current ? current->place : CurComponent;
    std::vector<int> way = place ? FindWay(*place) : std::vector<int>();
    if (way.empty()) return;

    auto at = [this](int point) { return points[point].place->Local().x; };
    const float own = at(way.back()), here = Owner().Local().x, taken = chef.Owner().Local().x;
    int goal = path.empty() ? curIndex : path.back(), best = goal;
    std::pair<float, float> least{INFINITY, 0};      // from their own point; from where they are now
    for (int point = 0; point < static_cast<int>(points.size()); ++point) {
        if (!points[point].place || std::abs(at(point) - taken) < width) continue;
        std::pair distance{std::abs(at(point) - own), std::abs(at(point) - here)};
        if (distance >= least) continue;
        least = distance;
        best = point;
    }
    if (at(best) != at(goal)) GoTo(best);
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
