// Pages of clothes, hair and faces beside a character before the mirror, who tries on whatever is tapped: UI/DressUI/DressRack.
// Only what is owned is put on for good (Worn); the rest is seen in the mirror alone.
#pragma once

#include "engine/core/Component.h"
#include "game/character/dress/DressUIContext.h"
#include "views/DressRackView.h"

class DressUINormalCellView;
class DressUITodayCellView;
class Figure;

class DressRack : public Component {
public:
    void Begin(Figure& mirror, const RoleData& role, DressUIContext::Offer offers = {});
    void ShowShop(DressShopType shop, int pageId = -1);      // -1: its first page
    void Randomize();                                       // a few of all things and colours
    const RoleData& Worn() const { return worn; }
    bool ShowsOwn() const;                                  // all that the mirror shows is his
    void WearAnew(const RoleData& role);                    // he was dressed by somebody else
    Signal<> Changed;                                       // something was tried on or bought
    const std::string& LastName() const { return lastName; }   // a term: of what was tried on last

    // For the guide: something of this page that the player owns, and its icon as soon as it is seen.
    Node* IconOf(int itemId) const;
    int FindOwn(int pageId) const;                           // 0: there is none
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
    RoleData shown, worn;                                    // in the mirror; what he has of that
    DressUIContext context;
    std::vector<const ShopSetupConfig*> pages;
    int page = -1;
    std::vector<DressShopItem> items;                        // of the page
    std::vector<const ColourConfig*> colors;
    std::string lastName;
    std::optional<double> lowMemoryAt, spokenAt;
};
