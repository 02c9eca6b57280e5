// Lengths of many things in a row, each of which may change: where one begins, and which one lies at a place. Neither needs to
// go through them all.
#pragma once

#include <vector>

class Lengths {
public:
    int Count() const { return static_cast<int>(lengths.size()); }
    void Resize(int count, float each);        // new ones are `each` long, the others stay
    float Of(int which) const { return lengths[static_cast<size_t>(which)]; }
    bool Set(int which, float length);         // false when it was that long
    float Before(int which) const;             // of all before it
    float Total() const { return Before(Count()); }
    int At(float place) const;                 // the first or the last one for a place beyond them; -1 when there is none

private:
    std::vector<float> lengths;
    std::vector<double> sums;                  // a Fenwick tree: entry i holds the sum of the last (i & -i) lengths up to i
};
