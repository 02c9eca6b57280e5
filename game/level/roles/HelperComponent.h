// A helper: goes where the chef has started something, and looks busy there while it works. Helpers have no effect on the cooking.
#pragma once

#include "game/level/roles/RoleComponent.h"

class HelperComponent : public RoleComponent {
public:
    // `dress`: "0" is the house's own helper, empty is nobody, anything else says how a character is dressed. The hands are drawn a second
    // time, in front of the stoves, below `handRoot`.
    void SetDress(const std::string& dress, Node* handRoot);
    void AddWorkTask(BaseComponent& place);          // when work has started or ended there
    void MakeRoom(const RoleComponent& chef, float seconds);         // called each frame: a helper works beside a chef who stands still
    bool IsIdle() const override;
    void Pause() override;
    void Resume() override;
    void PlayActionTimes(int times, const std::string& action, int handCount, std::function<void()> done = {}) override;

protected:
    void HandleTask(Task task, bool reached) override;

private:
    std::string lastDress;
    float chefStands = 0;                            // for how many seconds
    Ref<BaseComponent> workingTask;
    Ref<Figure> handSkeletonFigure;
};
