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
    void Close() override;                           // asks first when he is about to lose a look that he could keep

private:
    void PrivateAwake() override;
    void Resized() override;
    void OnCloseWindow(bool destroy) override;
    void ChangeShop(DressShopType shop, int pageId = -1);
    void AskName();                                  // if he has none; then the guide begins, if it is due
    bool HasChosen() const;                          // something that he has and does not wear yet
    void ShowChanges();
    void Save();

    void StartGuide();
    void ShowGuideItem();
    void EndGuide();

    Ref<DressRack> rack;
    bool inDressGuide = false;
    RoleData guided;                                 // as the guide has dressed him
};
