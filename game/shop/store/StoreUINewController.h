// The shop: gems and bags, boosts, and the wheel.
#pragma once

#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/StoreUINewView.h"

class Label;
class SpinController;
struct ShopConfig;

class StoreUINewController : public WindowOf<StoreUINewView> {
public:
    static constexpr const char* Path = "Common/StoreUINew";
    void Show(StoreType tab, const BIIAPExtra& from);
    void Close() override;

    // -- For the cells on the shelves
    static BIIAPExtra& Extra();                              // for analytics: where the player opened the shop
    static void Buy(const ShopConfig& goods);
    static void ShowTag(Image& tag, Label& text, const ShopConfig& goods);   // marks the best deal and the most popular goods

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void LateStep() override;
    void Select(StoreType tab);
    void ShowMoney();                                        // in the currency of the open tab
    void FillGems();
    Routine GlideToGems();
    void FillBoosts();
    void ShowAllGoods();
    void ShowBanner();
    void OpenWheel();
    Routine Guide();
    void GuideToTurn();                                      // to the player's first turn of the wheel
    bool MayOfferVideo() const;

    StoreType tab = StoreType::None;
    bool showsAll = false;                                   // all gems and bags are shown, not only a selection
    float fillSeconds = 0;                                   // seconds until the last pack has appeared
    Ref<SpinController> wheel;
};

struct StoreLeftEvent {};                                    // from the gems, and nothing else lies over the lobby: a video may be offered
