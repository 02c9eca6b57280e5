#pragma once

#include "engine/core/Ref.h"

#include <functional>
#include <utility>

// Wraps a callback so that it does nothing once `owner` is destroyed. Usually that is the object that asked.
template <class... Args>
std::function<void(Args...)> OwnedBy(Object& owner, std::function<void(Args...)> function) {
    return [owner = Ref<Object>(owner), function = std::move(function)](Args... args) {
        if (owner && function) function(std::forward<Args>(args)...);
    };
}

template <class Lambda>
auto OwnedBy(Object& owner, Lambda function) {
    return OwnedBy(owner, std::function(std::move(function)));
}
