// Shows what was in the box for a world's stars. The rewards are booked already.
#pragma once

#include "game/economy/Arriving.h"
#include "game/ui/windows/UIWindow.h"
#include "views/ChooseTheWorldRewardUIView.h"

class ChooseTheWorldRewardUIController : public WindowOf<ChooseTheWorldRewardUIView> {
public:
    static constexpr const char* Path = "ChooseTheWorld/ChooseTheWorldRewardUI";
    static ChooseTheWorldRewardUIController* Open(int step, const RewardList& rewards);

private:
    void PrivateAwake() override;
    void Show(int step, const RewardList& rewards);
    void Close() override;                           // the rewards fly to the bar

    RewardList gifts;                                // one for each cell
    Arriving kept;                                   // until they fly
};
