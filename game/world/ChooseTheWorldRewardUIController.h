// The box of a world's stars opens. What is in it is the player's already.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/ChooseTheWorldRewardUIView.h"

class ChooseTheWorldRewardUIController : public WindowOf<ChooseTheWorldRewardUIView> {
public:
    static constexpr const char* Path = "ChooseTheWorld/ChooseTheWorldRewardUI";
    static ChooseTheWorldRewardUIController* Open(int step, const RewardList& rewards);

private:
    void PrivateAwake() override;
    void Show(int step, const RewardList& rewards);
};
