// Sells one more of something, for what a row of "utilityitemstore" says. A running level stands still meanwhile.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/PropPurchaseUIView.h"

struct UtilityItemStore;

class PropPurchaseUIController : public WindowOf<PropPurchaseUIView> {
public:
    static PropPurchaseUIController* Open(const UtilityItemStore& item);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void SetData(const UtilityItemStore& item);
    void OnClick();

    const UtilityItemStore* item = nullptr;
    bool paused = false;                             // the level, by this window
};
