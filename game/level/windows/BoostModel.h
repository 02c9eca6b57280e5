// A boost that is offered before a level.
#pragma once

struct BoostConfig;
struct CopyConfig;
enum class BoostTypeEnum;

enum class BoostState { Locked, Enough, NeedBuy, Unlimited };

class BoostModel {
public:
    explicit BoostModel(const BoostConfig& config);

    void Refresh(bool takesFreeBoosts);              // `takesFreeBoosts`: those from a winning streak count in this level
    static BoostTypeEnum GetRecommendBoost(const CopyConfig& level);

    const BoostConfig* StaticData;
    BoostState TheBoostState = BoostState::Locked;
    int Count = 0;                                   // how many the player has
};
