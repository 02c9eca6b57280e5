// A pack of boosts on the shelf, for gems.
#pragma once

#include "engine/core/Component.h"
#include "views/StoreBoostItemNewView.h"

struct BoostConfig;

class StoreBoostItemNewController : public Component {
public:
    static void Create(Node& parent, const BoostConfig& boost);

private:
    void Refresh();
    void OnBuyButtonClick();
    void OnFreeButtonClick();
    void PlayPurchase();

    StoreBoostItemNewView view;
    const BoostConfig* boost = nullptr;
};
