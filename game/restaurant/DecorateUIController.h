// The window in which the player furnishes the dining hall. It is only a way out and the currencies: the buttons of the categories
// stand in the restaurant, and so does the list of the one that was tapped.
#pragma once

#include "game/restaurant/DecorateCategoryWin.h"
#include "game/ui/windows/UIWindow.h"
#include "views/DecorateUIView.h"

class DecorateUIController : public WindowOf<DecorateUIView> {
public:
    static constexpr const char* Path = "DecorateUI/DecorateUI";
    static DecorateUIController* Open();

    void ShowPage(const FurnitureCategoryConfig& category, Node& seat);
    void HidePage();
    void ClosePage();                                // as its cross does: what was only tried goes, too

    // -- For the guide
    Node* Cell(int furnitureId) const;
    void ClickItem(int furnitureId);                 // as if the player had tapped it
    Node* ApplyObject() const;
    void ManualApply(std::function<void(bool)> done);

private:
    Node* WayOut() const override;
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;

    Ref<DecorateCategoryWin> mDecorateCategoryWin;   // while a page is open
};
