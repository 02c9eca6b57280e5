#include "game/save/StorageCurrency.h"

#include "engine/core/Random.h"

COLUMNS(SplitBalance, _vc0, _vc1)

int SplitBalance::GetValue() const {
    double sum = std::nearbyint(_vc1 + _vc0 * 8.0);
    return static_cast<int>(std::clamp<double>(sum, 0, INT32_MAX));
}

void SplitBalance::SetValue(int value) {
    value = std::max(value, 0);
    if (GetValue() == value) return;
    // A float holds whole numbers exactly up to 2^24, so the other part takes what is above that.
    int least = std::max(0, value - (1 << 24));
    float part = std::floor(Random::Instance().Between(0.0f, 1.0f) * static_cast<float>(value));
    _vc1 = static_cast<int>(std::clamp<double>(part, least, value));
    _vc0 = static_cast<float>(value - _vc1) * 0.125f;
    SaveReport::Changed(Save::Now);
}
