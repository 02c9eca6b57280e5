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

// To draw an hour at which somebody is online: {7, 9, 20, 21}, pairs of hours from and to, are 7, 8 and 20.
inline std::vector<int> HoursOf(const std::vector<int>& online) {
    std::vector<int> hours;
    for (size_t i = 0; i + 1 < online.size(); i += 2)
        for (int each = online[i]; each < online[i + 1]; ++each) hours.push_back(each);
    return hours;
}
