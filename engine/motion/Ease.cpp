#include "engine/motion/Ease.h"

#include <numbers>

static float In(int kind, float t) {
    enum { Quad, Cubic, Sine, Back };   // in the order of Ease, which has each three times: In, Out, InOut
    constexpr float overshoot = 1.70158f;
    switch (kind) {
    case Quad: return t * t;
    case Cubic: return t * t * t;
    case Sine: return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    default: return t * t * ((overshoot + 1) * t - overshoot);
    }
}

float Eased(Ease ease, float t) {
    if (ease == Ease::Linear || t <= 0 || t >= 1) return t;
    int index = static_cast<int>(ease) - 1, kind = index / 3;
    switch (index % 3) {
    case 0: return In(kind, t);
    case 1: return 1 - In(kind, 1 - t);
    default: return t < 0.5f ? In(kind, 2 * t) / 2 : 1 - In(kind, 2 - 2 * t) / 2;
    }
}
