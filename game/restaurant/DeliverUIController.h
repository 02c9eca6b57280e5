// Tells the player what the van has brought.
#pragma once

#include "game/restaurant/UpgradeEvents.h"
#include "game/ui/windows/UIWindow.h"
#include "views/DeliverUIView.h"

class DeliverUIController : public WindowOf<DeliverUIView> {
public:
    static constexpr const char* Path = "Common/DeliverUI";
    // `items`: upgrade items at their present levels. `done` is called once, when the window has closed; never if this returns null.
    static DeliverUIController* Open(int mapId, const std::vector<NeedUpAnim>& items, std::function<void()> done);

private:
    void PrivateAwake() override;
    void Init(int mapId, const std::vector<NeedUpAnim>& items);
};
