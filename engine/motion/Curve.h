// A number over time.
#pragma once

#include <vector>

class Curve {
public:
    void Add(float time, float value) { keys.push_back({time, value, 0}); }   // in the order of time
    // Makes it smooth between its keys. If its last key is at `length` and equals the first, it is also smooth when it is repeated.
    void Smooth(float length);

    float At(float time) const;        // constant before the first key and after the last; without Smooth, it jumps at each key
    float End() const { return keys.empty() ? 0 : keys.back().time; }

private:
    struct Key {
        float time, value, slope;
    };
    std::vector<Key> keys;
    bool smooth = false;
};
