// The dress shop: the player tries on whatever he likes, buys what he wants to keep, and leaves in what he has put on for good.
#pragma once

#include "game/character/role/RoleData.h"
#include "game/ui/windows/UIWindow.h"
#include "views/DressUIView.h"

class DressRack;
enum class DressShopType;

class DressUIController : public WindowOf<DressUIView> {
public:
    static DressUIController* Open();

private:
    void PrivateAwake() override;
    void Resized() override;
    void OnCloseWindow(bool destroy) override;
    void ChangeShop(DressShopType shop, int pageId = -1);
    void AskName();                                  // if he has none; then the guide begins, if it is due
    void ShowName();                                 // of what he has tried on last, or his own
    void Wear();                                     // what he has on of his own, once he has tapped Save
    void TellChanges();                              // to all who show him

    void StartGuide();
    void ShowGuideItem();
    void EndGuide();

    Ref<DressRack> rack;
    bool inDressGuide = false;
    bool saves = false;                              // he keeps what he has on when he leaves
    RoleData came;                                   // as he looked then
};
