// Rewards that belong to a later area, such as boosts. Each kind registers itself beside what it gives:
//
//     static const RewardKind coins(RewardType::BattlePass, {.Give = BuyCoins});
//
// What players can also spend has the other two functions. A new RewardType is also named in the switches of RewardUtils.cpp.
#pragma once

#include "game/config/ItemTables.h"

#include <functional>
#include <string>

class ActivityEntity;
struct ItemChangeReasonArgs;

struct RewardKind {
    struct Ways {
        std::function<void(const RewardsConfig& reward, int count, const ItemChangeReasonArgs& reason, bool isIpa)> Give;
        std::function<int(const RewardsConfig& reward)> Held = {};
        std::function<void(const RewardsConfig& reward, int count, const ItemChangeReasonArgs& reason)> Cost = {};
    };
    RewardKind(RewardType type, Ways ways);
    static const Ways& Of(RewardType type);
};

inline constexpr int PassCoinReward = 801;

namespace CommonUtils {

const ActivityEntity& PassSeason();                  // the battle pass, whose colours cells and coins have
void SetBoostPicture(BoostTypeEnum boost, const std::string& sprite);   // in place of the table's; empty: the table's again

}  // namespace CommonUtils
