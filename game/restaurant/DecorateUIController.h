// The window in which the player furnishes the dining hall. It only consists of a close button and the currencies: the buttons for the
// categories, and the list of the one that was tapped, are part of the restaurant's scene.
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
    void ClosePage();                                // like its close button: also ends the preview

    // -- For the guide
    Node* Cell(int furnitureId) const;
    void ClickItem(int furnitureId);                 // takes the piece if it is free, and previews it
    Node* ApplyObject() const;
    void ManualApply(std::function<void(bool)> done);

private:
    Node* BackKeyButton() const override;
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void ShowTopUI(bool show);                       // the currencies

    Ref<DecorateCategoryWin> decorateCategoryWin;   // while a page is open
};
