// The window of ResourceAbsentUIModel.
#pragma once

#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/ResourceAbsentUIView.h"

class ResourceAbsentUIController : public WindowOf<ResourceAbsentUIView> {
public:
    void SetData(const RewardList& price, std::function<void(bool)> done);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void OnReloadWindow() override { RefreshData(); }    // the player may have bought or spent something since
    void RefreshData();
    void OnClick();

    RewardList price;
    ResourceAbsentUIModel::Bill bill;                    // what the window shows
    std::function<void(bool)> done;
};
