// Lengths of many things in a row, each of which may change. Finds where one begins, and which one is at a position, without
// going through them all.
#pragma once

#include <vector>

class Lengths {
public:
    int Count() const { return static_cast<int>(lengths.size()); }
    void Resize(int count, float each);        // new ones are `each` long, the others stay
    float Of(int index) const { return lengths[static_cast<size_t>(index)]; }
    bool Set(int index, float length);         // false if it had that length already
    float LengthBefore(int index) const;       // total length of those before it
    float Total() const { return LengthBefore(Count()); }
    int IndexAt(float position) const;         // the first or last one for a position beyond the ends; -1 if there are none

private:
    std::vector<float> lengths;
    std::vector<double> sums;                  // a Fenwick tree: entry i holds the sum of the last (i & -i) lengths up to i
};
