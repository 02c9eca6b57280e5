// A boost that is offered before a level.
#pragma once

struct BoostConfig;
enum class BoostTypeEnum;
class LevelStartModel;

enum class BoostState { Locked, Enough, NeedBuy, Unlimited };

class BoostModel {
public:
    void Refresh(bool isActivityLevel);
    static bool IsRecommend(BoostTypeEnum boost, const LevelStartModel& level);

    const BoostConfig* StaticData = nullptr;
    BoostTypeEnum TheBoostType{};
    BoostState TheBoostState = BoostState::Locked;
    int Count = 0;
};
