// What a task can count.
#pragma once

#include "engine/core/Signal.h"

#include <functional>
#include <string>

// Calls `count` for as long as the subscription lasts. Of an unknown kind nothing is ever counted.
[[nodiscard]] Subscription CountForTask(const std::string& type, std::function<void(int)> count);

// False while what is to be bought for it is not for sale, or costs more than he has and soon earns.
bool CanBeDone(const std::string& type);

// He need not play for it: an upgrade that he can pay does it.
bool CanBeBought(const std::string& type);
