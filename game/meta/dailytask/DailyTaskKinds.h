// What a task can count.
#pragma once

#include "engine/core/Signal.h"

#include <functional>
#include <string>

// Calls `count` while the subscription lasts. For an unknown type nothing is ever counted.
[[nodiscard]] Subscription CountForTask(const std::string& type, std::function<void(int)> count);

// False if nothing counts for the task, or if it needs an upgrade that is not for sale, or that costs more than the player has and will
// soon earn.
bool CanBeDone(const std::string& type);

// Whether the player can get on with the task without playing, by buying an upgrade that they can pay.
bool CanBeBought(const std::string& type);
