#pragma once

#include <algorithm>

// a / b, but 0 if b is 0: an empty target or timer has no progress.
template <class A, class B>
constexpr float Ratio(A a, B b) {
    return b == B() ? 0.0f : static_cast<float>(static_cast<double>(a) / static_cast<double>(b));
}

// How full a progress bar is drawn: even a small beginning can be seen.
constexpr float Filled(float part) { return part > 0 ? std::clamp(part, 0.07f, 1.0f) : 0; }
