/*
 * Keeps a running tree of partial sums beside the lengths, so that changing one length and both
 * lookups take a number of steps that grows with the logarithm of the count.
 */
#include "game/ui/widgets/Lengths.h"

#include <bit>

void Lengths::Resize(int count, float each) {
    lengths.resize(static_cast<size_t>(count), each);
    sums.assign(lengths.size() + 1, 0);
    for (size_t i = 1; i < sums.size(); ++i) {
        sums[i] += lengths[i - 1];
        // Passes each finished sum on to the next entry that covers it, so one pass builds the
        // tree: three lengths of 10 give 10, 20, 10.
        if (size_t next = i + (i & -i); next < sums.size()) sums[next] += sums[i];
    }
}

bool Lengths::Set(int index, float length) {
    auto i = static_cast<size_t>(index);
    double more = static_cast<double>(length) - lengths[i];
    if (more == 0) return false;
    lengths[i] = length;
    for (++i; i < sums.size(); i += i & -i) sums[i] += more;
    return true;
}

float Lengths::LengthBefore(int index) const {
    double sum = 0;
    for (auto i = static_cast<size_t>(index); i > 0; i -= i & -i) sum += sums[i];
    return static_cast<float>(sum);
}

int Lengths::IndexAt(float position) const {
    size_t found = 0;
    double left = position;
    for (size_t step = std::bit_floor(lengths.size()); step > 0; step /= 2) {
        // A position exactly where a thing begins belongs to that thing: with three lengths of 10,
        // position 20 gives index 2.
        if (found + step > lengths.size() || sums[found + step] > left) continue;
        found += step;
        left -= sums[found];
    }
    return std::min(static_cast<int>(found), Count() - 1);
}
