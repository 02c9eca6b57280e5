// Pages of clothes, hair and faces. The character before the mirror tries on whatever is tapped: UI/DressUI/DressRack.
// Only clothes that the player owns stay on (Worn); the others are seen in the mirror alone.
#pragma once

#include "engine/core/Component.h"
#include "game/wardrobe/dress/DressUIContext.h"
#include "views/DressRackView.h"

class DressUINormalCellView;
class DressUITodayCellView;
class Figure;

class DressRack : public Component {
public:
    void Begin(Figure& mirror, const RoleData& role, DressUIContext::Filter isForSale = {});
    void ShowShop(DressShopType shop, int pageId = -1);      // -1: its first page
    void Randomize();                                       // puts on one owned item and one colour of each page, at random
    const RoleData& Worn() const { return worn; }
    bool OwnsAllShown() const;                              // the player owns everything that the mirror shows
    void ShakePrices();                                     // of the others, as far as they are on this page
    void SetLook(const RoleData& role);                     // the character was dressed elsewhere: shows that look
    Signal<> Changed;                                       // the look has changed, or something was bought
    const std::string& LastName() const { return lastName; }   // text key of what was tried on last

    // For the guide: something of this page that the player owns, and its icon once it is visible.
    Node* IconOf(int itemId) const;
    int FindOwnedItem(int pageId) const;                     // 0: there is none
    void TryOn(int itemId);
    Node* FirstColor() const;                                // its cell; null on a page without colours

protected:
    void Created() override;
    void OnLowMemory() override;

private:
    void ShowPage(int pageId);
    void ShowPages();
    void ShowCells();
    void ShowColors();
    void FillPart(DressUINormalCellView& cell, const DressShopItem& item);
    void FillOffer(DressUITodayCellView& cell, const DressShopItem& item);
    template <class Cell>
    void FillWorn(Cell& cell, const DressShopItem& item);
    template <class Cell>
    void FillPrice(Cell& cell, const DressShopItem& item);
    void Try(const DressShopItem& item);
    void Buy(const DressShopItem& item);
    void Bought(const DressShopItem& item);
    void SetColor(const ColourConfig& color);
    void Refresh();                                          // the mirror, and the marks of what is in view
    void PlayChange(const DressShopItem& item);

    DressRackView view;
    Ref<Figure> mirror;
    RoleData shown, worn;                                    // shown: in the mirror; worn: the owned part of that
    DressUIContext context;
    std::vector<const ShopSetupConfig*> pages;
    int page = -1;
    std::vector<DressShopItem> items;                        // of the page
    std::vector<const ColourConfig*> colors;
    std::string lastName;
    std::optional<double> lowMemoryAt, spokenAt;
};
