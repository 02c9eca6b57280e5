// A number over time.
#pragma once

#include <vector>

class Curve {
public:
    void Add(float time, float value) { keys.push_back({time, value, 0}); }   // in the order of time
    // Makes it smooth between its keys. One that ends at `length` as it began also goes on smoothly from there to its start.
    void Smooth(float length);

    float At(float time) const;        // held before the first key and after the last; without Smooth it changes at the keys
    float End() const { return keys.empty() ? 0 : keys.back().time; }

private:
    struct Key {
        float time, value, slope;
    };
    std::vector<Key> keys;
    bool smooth = false;
};
