#include "engine/motion/Curve.h"

void Curve::Smooth(float length) {
    smooth = true;
    size_t last = keys.empty() ? 0 : keys.size() - 1;
    if (last == 0) return;
    auto rise = [this](size_t i) {   // from key i to the next
        float time = keys[i + 1].time - keys[i].time;
        return time > 0 ? (keys[i + 1].value - keys[i].value) / time : 0;
    };
    // Flat at peaks and valleys, and never so steep that the curve goes beyond a key.
    auto slope = [](float before, float after) { return before * after > 0 ? 2 * before * after / (before + after) : 0; };
    for (size_t i = 1; i < last; ++i) keys[i].slope = slope(rise(i - 1), rise(i));
    if (keys[0].time == 0 && keys[last].time == length && keys[0].value == keys[last].value)
        keys[0].slope = keys[last].slope = slope(rise(last - 1), rise(0));
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    size_t i = 1;
    while (keys[i].time <= time) ++i;
    const Key &a = keys[i - 1], &b = keys[i];
    if (!smooth) return a.value;
    float span = b.time - a.time, t = (time - a.time) / span, u = 1 - t;
    return u * u * ((1 + 2 * t) * a.value + t * span * a.slope) + t * t * ((1 + 2 * u) * b.value - u * span * b.slope);
}
