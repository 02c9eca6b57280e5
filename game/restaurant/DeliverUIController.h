// Tells the player what the van has brought.
#pragma once

#include "game/restaurant/UpgradeEvents.h"
#include "game/ui/windows/UIWindow.h"
#include "views/DeliverUIView.h"

class DeliverUIController : public WindowOf<DeliverUIView> {
public:
    static constexpr const char* Path = "Common/DeliverUI";
    // The upgrade items of a restaurant, at the levels that they have now. `done` comes once, when it has closed; never when the
    // answer is null.
    static DeliverUIController* Open(int mapId, const std::vector<NeedUpAnim>& items, std::function<void()> done);

private:
    void PrivateAwake() override;
    void Init(int mapId, const std::vector<NeedUpAnim>& items);
};
