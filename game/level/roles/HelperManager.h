// The helpers beside the chef.
#pragma once

#include "engine/core/Manager.h"

class RoleComponent;

class HelperManager : public Manager<HelperManager> {
public:
    void Enter(const std::string& helperId);         // "0": the house's own; "-1": nobody; else a guild member
    void Exit();
    void AddTask(Component& place);                  // the chef was there
    void Reset();
    RoleComponent* Main() const;                     // null when nobody helps
};
