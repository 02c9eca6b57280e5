#pragma once

// a / b as a part of one; 0 when b is 0, as an empty target or timer has no progress.
template <class A, class B>
constexpr float Ratio(A a, B b) {
    return b == B() ? 0.0f : static_cast<float>(static_cast<double>(a) / static_cast<double>(b));
}
