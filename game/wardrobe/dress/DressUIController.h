// The dress shop. The player tries on clothes and buys some; after a tap on Save, the character leaves in the owned ones it has on.
#pragma once

#include "game/character/role/RoleData.h"
#include "game/ui/windows/UIWindow.h"
#include "views/DressUIView.h"

class DressRack;
enum class DressShopType;

class DressUIController : public WindowOf<DressUIView> {
public:
    static DressUIController* Open();
    void Close() override;

private:
    void PrivateAwake() override;
    void Resized() override;
    void OnCloseWindow(bool destroy) override;
    void ChangeShop(DressShopType shop, int pageId = -1);
    void AskName();                                  // if there is none; then starts the guide, if it is due
    void ShowName();                                 // of what was tried on last, or the character's own
    void Wear();                                     // after a tap on Save: the character wears the owned clothes from now on
    void ReportChanges();                            // to analytics, the server, and everything that shows the character

    void StartGuide();
    void ShowGuideItem();
    void EndGuide();

    Ref<DressRack> rack;
    bool inDressGuide = false;
    bool saveTapped = false;                         // the player has tapped Save
    RoleData lookBefore;                             // the character's look when the shop was opened
};
