// What made-up people do by chance, without storing it: a random number from 0 to 1, always the same for the same arguments.
//
//     if (Chance({member.uid, today}) < 0.5) ...
//
// If only the last argument differs, the results are related: one below 0.2 is never followed by another. Where that matters, end with a 0.
#pragma once

inline double Chance(std::initializer_list<uint64_t> what) {
    uint32_t mixed = 0;
    for (uint64_t number : what) {
        mixed = (mixed ^ static_cast<uint32_t>(number)) * 0x9E3779B1u;
        mixed ^= mixed >> 15;
    }
    return mixed / 4294967296.0;
}
