#include "game/config/RoundRegion.h"

#include "game/config/LevelTables.h"
#include "game/core/TextUtils.h"

void RoundRegion::Init(std::vector<RoundConfig>& lst) {
    std::ranges::stable_sort(lst, {}, &RoundConfig::Id);
    regions.clear();
    for (const RoundConfig& round : lst) {
        Range& range = regions[round.Id];
        CommonUtils::GetStartAndEndValue(round.LevelRegion, range.start, range.end);
    }
}

Range RoundRegion::GetRange(int roundId) const {
    auto found = regions.find(roundId);
    return found == regions.end() ? Range() : found->second;
}

int RoundRegion::GetRoundIdFromLevel(int lvlId) const {
    for (auto [id, range] : regions)
        if (range.start <= lvlId && lvlId <= range.end) return id;
    return 0;
}

Range RoundRegion::GetRangeAndIdFromLevel(int lvlId, int& roundId) const {
    for (auto [id, range] : regions) {
        if (lvlId != 0 && (lvlId < range.start || lvlId > range.end)) continue;
        roundId = id;
        return range;
    }
    roundId = -1;
    return {};
}
