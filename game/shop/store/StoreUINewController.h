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

    // -- For what stands on the shelves
    static BIIAPExtra Extra();                               // from where the player came
    static void Buy(const ShopConfig& goods);
    static void ShowTag(Image& tag, Label& text, const ShopConfig& goods);   // what most players take

private:
    void PrivateAwake() override;
    void Step() override;
    void Select(StoreType tab);
    void ShowMoney();                                        // of what is paid with here
    void FillGems();
    Routine GlideToGems();
    void FillBoosts();
    void ShowWhole();
    void ShowBanner();
    void OpenWheel();
    Routine Guide();
    void GuideToTurn();                                      // of the wheel
    bool MayOfferVideo() const;

    StoreType tab = StoreType::None;
    BIIAPExtra extra;
    bool whole = false;                                      // all gems and bags, not only what most players look for
    float filling = 0;                                       // seconds until the last pack stands on its shelf
    Ref<SpinController> wheel;
};
