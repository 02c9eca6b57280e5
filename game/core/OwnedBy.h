#pragma once

#include "engine/core/Ref.h"

#include <functional>
#include <utility>

// The same function, but not called any more once its owner is gone: who asks, owns the answer.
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
