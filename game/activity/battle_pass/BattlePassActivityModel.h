// The pass whose levels bring rewards.
#pragma once

#include "engine/core/Manager.h"

class BattlePassActivityModel : public Manager<BattlePassActivityModel> {
public:
    bool IsActivityOpened() const;
    bool IsActivityInReward() const;     // over, but its rewards can still be claimed
    bool goldenTicketActived() const;
    std::string atlasPath() const;
    std::string GetConst(int id) const;
    void AddCoin(int count);
    void CreatPoint(Node& parent);       // its hang tag
};
