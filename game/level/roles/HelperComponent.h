// A helper: goes where the chef has begun something and is busy there for as long as it works. He changes nothing.
#pragma once

#include "game/level/roles/RoleComponent.h"

class HelperComponent : public RoleComponent {
public:
    // "0" is the house's own helper, nothing nobody, anything else how a character is dressed. His hands are drawn in front of
    // the stoves, below `handRoot`.
    void SetDress(const std::string& dress, Node* handRoot);
    void AddWorkTask(BaseComponent& place);          // something was begun there, or has ended
    // Steps aside where he stands, from one gap between the seats to the next.
    void MakeRoom(const RoleComponent& chef, float seatDistance, float seconds);
    bool IsIdle() const override;
    void Pause() override;
    void Resume() override;
    void PlayActionTimes(int times, const std::string& action, int handCount, std::function<void()> done = {}) override;

protected:
    void HandleTask(Task task, bool reached) override;

private:
    std::string LastDress;
    float aside = 0;                                 // from his own place
    Ref<BaseComponent> WorkingTask;
    Ref<Figure> HandSkeletonFigure;
};
