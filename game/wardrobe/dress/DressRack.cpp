#include "game/wardrobe/dress/DressRack.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/doll/DollManager.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/ui/widgets/LongList.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "views/DressUIChangeColorCellView.h"
#include "views/DressUILevel2ToggleView.h"
#include "views/DressUINormalCellView.h"
#include "views/DressUISuitCellView.h"
#include "views/DressUITodayCellView.h"

COMPONENT(DressRack)

void DressRack::Created() { static_cast<void>(view.FindChildren(Owner(), false)); }

void DressRack::Begin(Figure& figure, const RoleData& role, DressUIContext::Filter isForSale) {
    bool isNew = mirror != Ref<Figure>(figure);
    mirror = figure;
    shown = worn = role;
    context = DressUIContext(std::move(isForSale));
    if (isNew) Keep(figure.PlayCompleted.Add([this](const FigureEntry& played) {
        if (!played.loop) mirror->Play("idle");
    }));
    DollManager::GenerateDoll(*mirror, shown);
    mirror->Play("idle");
}

// Each icon has a page of its own. Reading it now takes half a millisecond; otherwise the icon would appear some frames later.
static void SetIcon(Image& image, const std::string& path) {
    image.SetSprite(path);
    if (const SpriteRef& icon = image.Sprite(); icon && !icon->page->Ready()) icon->page->Wait();
}

// ---- Pages

void DressRack::ShowShop(DressShopType shop, int pageId) {
    pages = Wardrobe().GetShopPages(static_cast<int>(shop));
    if (!pages.empty()) ShowPage(pageId < 0 ? pages.front()->pageId : pageId);
}

void DressRack::ShowPage(int pageId) {
    auto found = std::ranges::find(pages, pageId, &ShopSetupConfig::pageId);
    if (found == pages.end()) return;
    page = pageId;
    items = context.ItemsOf(**found, worn);
    colors = DressUIContext::ColorsOf(items, worn.gender);
    for (ScrollView* list : {&*view.NormalCellScrollViewScrollRect, &*view.SuitCellScrollViewScrollRect}) list->SetVertical(1);
    ShowPages();
    ShowCells();
    ShowColors();
}

void DressRack::ShowPages() {
    ToggleGroup* group = view.PageListScrollRect->Content()->Get<ToggleGroup>();
    LongList::Show<DressUILevel2ToggleView>(*view.PageListScrollRect, pages.size(), [this, group](DressUILevel2ToggleView& tab, int place) {
        const ShopSetupConfig& each = *pages[static_cast<size_t>(place)];
        SetIcon(*tab.IconImageImage, each.iconImage + ":" + each.iconName);
        tab.Toggle->SetGroup(nullptr);
        tab.Toggle->SetQuietly(each.pageId == page);
        tab.Toggle->SetGroup(group);
        tab.Toggle->Changed.Add([this, pageId = each.pageId](bool on) {
            if (on) ShowPage(pageId);
        }).Forever();
    });
}

void DressRack::ShowCells() {
    bool suits = !items.empty() && std::ranges::all_of(items, [](const DressShopItem& item) { return item.suit; });
    bool offers = !items.empty() && items.front().limitedPage;
    view.NormalCellScrollViewTransform->SetActive(!suits && !offers);
    view.SuitCellScrollViewTransform->SetActive(suits && !offers);
    view.TodayCellScrollViewTransform->SetActive(offers);
    view.PageListTransform->SetActive(!offers);      // offers have only one page, and need the room
    view.EmptyTextMesh->Owner().SetActive(items.empty());
    if (offers) {
        LongList::Show<DressUITodayCellView>(*view.TodayCellScrollViewScrollRect, items.size(),
                                             [this](DressUITodayCellView& cell, int place) { FillOffer(cell, items[static_cast<size_t>(place)]); });
    } else if (suits) {
        LongList::Show<DressUISuitCellView>(*view.SuitCellScrollViewScrollRect, items.size(),
                                            [this](DressUISuitCellView& cell, int place) { FillWorn(cell, items[static_cast<size_t>(place)]); });
    } else {
        LongList::Show<DressUINormalCellView>(*view.NormalCellScrollViewScrollRect, items.size(),
                                              [this](DressUINormalCellView& cell, int place) { FillPart(cell, items[static_cast<size_t>(place)]); });
    }
}

void DressRack::ShowColors() {
    LongList::Show<DressUIChangeColorCellView>(*view.ColorListScrollRect, colors.size(), [this](DressUIChangeColorCellView& cell, int place) {
        const ColourConfig& color = *colors[static_cast<size_t>(place)];
        const int* chosen = shown.colors.Find(color.type);
        cell.IconImageImage->SetTint(Color::FromHex(color.Colorscale));
        cell.SelectImageTransform->SetActive(chosen && *chosen == color.id);
        cell.Button->OnClick([this, &color] { SetColor(color); });
    });
}

// ---- Cells

static constexpr const char* rarity[] = {"UICommon:cell", "UICommon:cell_blue", "UICommon:cell_purple", "UICommon:cell_gold"};

template <class Cell>
void DressRack::FillPrice(Cell& cell, const DressShopItem& item) {
    cell.UIBGImage->SetSprite(rarity[std::clamp(item.quality, 0, 3)]);
    cell.SelectImageTransform->SetActive(item.IsWornBy(shown));
    cell.PurchaseButtonTransform->SetActive(!item.IsOwnedBy(worn));
    cell.CurrencyImageImage->SetSprite(item.banknote ? BillModel::Instance().getDillSprite() : DiamondModel::Instance().getDiamondSprite());
    cell.LabelText->SetText(std::to_string(item.banknote ? item.banknote : item.diamond));
    cell.Button->OnClick([this, item] { Try(item); });
    cell.PurchaseButtonButton->OnClick([this, item] { Buy(item); });
}

void DressRack::FillPart(DressUINormalCellView& cell, const DressShopItem& item) {
    FillPrice(cell, item);
    cell.transform->SetName(std::to_string(item.id));
    SetIcon(*cell.IconImageImage, item.Icon());
}

// Shows the player's own character wearing it.
template <class Cell>
void DressRack::FillWorn(Cell& cell, const DressShopItem& item) {
    FillPrice(cell, item);
    cell.transform->SetName(std::to_string(item.id));
    cell.TitleTextText->SetTerm(item.Name());
    RoleData model = shown;
    item.PutOn(model);
    DollManager::GenerateDoll(*cell.FigureFigure, model, false);
}

void DressRack::FillOffer(DressUITodayCellView& cell, const DressShopItem& item) {
    FillWorn(cell, item);
    constexpr int hat = 16;                          // this type and all later ones belong to the head
    bool near = item.part && (item.part->IsBody() || item.part->type >= hat);
    cell.FigureTransform->SetScale(near ? 0.94f : 0.82f);   // as large as the widest hat allows
    cell.FigureTransform->SetAnchored({0, near ? -40.0f : 84.0f});
    cell.OldPriceText->SetText(std::to_string(item.fullPrice));
    cell.UsualTransform->SetActive(item.fullPrice > item.Price() && !item.IsOwnedBy(worn));
}

// ---- Trying on and buying

void DressRack::OnLowMemory() { lowMemoryAt = Clock::Instance().RealTime(); }

void DressRack::Try(const DressShopItem& item) {
    constexpr double pause = 1;   // seconds without new pictures, while the system frees memory
    if (item.IsWornBy(shown) || (lowMemoryAt && Clock::Instance().RealTime() < *lowMemoryAt + pause)) return;
    item.PutOn(shown);
    if (item.IsOwnedBy(worn)) item.PutOn(worn);
    lastName = item.Name();
    PlayChange(item);
    Refresh();
}

void DressRack::SetColor(const ColourConfig& color) {
    shown.colors[color.type] = worn.colors[color.type] = color.id;
    ShowColors();
    Refresh();
}

bool DressRack::OwnsAllShown() const {
    return std::ranges::all_of(shown.parts, [this](const auto& part) { return worn.Wears(part.second) || worn.Owns(part.second); });
}

void DressRack::ShakePrices() {
    for (const DressShopItem& item : items) {
        if (!item.IsWornBy(shown) || item.IsOwnedBy(worn)) continue;
        for (auto& cells : {view.NormalCellScrollViewScrollRectContent, view.SuitCellScrollViewScrollRectContent,
                            view.TodayCellScrollViewScrollRectContent})
            if (Node* cell = cells->Find(std::to_string(item.id))) Tween::ShakeScale(*cell->Find("PurchaseButton"), 1, 0.25f);
    }
}

void DressRack::SetLook(const RoleData& role) {
    shown = worn = role;
    Refresh();
}

// Trying on clothes that the player doesn't own can take off owned ones. These stay off when only owned clothes are left in the mirror.
void DressRack::Refresh() {
    if (OwnsAllShown()) worn.parts = shown.parts;
    DollManager::GenerateDoll(*mirror, shown);
    ShowCells();
    Changed();
}

void DressRack::Buy(const DressShopItem& item) {
    if (item.IsOwnedBy(worn)) return;
    // The player may have left before the payment ends; they get the item all the same.
    DressUIModel::Instance().Buy(item, [self = Ref<DressRack>(this), item] {
        if (self) self->Bought(item);
    });
}

void DressRack::Bought(const DressShopItem& item) {
    for (int part : item.part ? std::vector{item.id} : item.suit->element) {
        worn.SetOwned(part);
        if (shown.Wears(part)) worn.SetPart(part);   // an outfit's parts, even if the mirror shows another hat with it
    }
    if (item.suit) worn.ownedSuit.push_back(item.id);
    if (item.IsWornBy(shown)) item.PutOn(worn);
    context.Sold(item);
    Refresh();
    Sound::Instance().PlayEffect("sfx_upgrade_confirm");
    if (item.IsWornBy(shown)) mirror->PlayOnce("showtime");
}

// Plays the change of clothes. The character comments on it, but at most every two seconds.
void DressRack::PlayChange(const DressShopItem& item) {
    const GlobalConfig& rules = GameConfigManager::Instance().GlobalConfig;
    bool female = worn.gender == static_cast<int>(Gender::Female), face = item.part && item.part->IsBody();
    mirror->PlayOnce(female ? (face ? rules.FemaleChangeFaceAction : rules.FemaleChangeClothesAction)
                            : (face ? rules.MaleChangeFaceAction : rules.MaleChangeClothesAction));
    Sound::Instance().PlayEffect(item.quality == Wardrobe().maxQuality ? "sfx_changedress_special" : "sfx_changedress_common");
    constexpr double pause = 2;
    double now = Clock::Instance().RealTime();
    if (spokenAt && now < *spokenAt + pause) return;
    spokenAt = now;
    Sound::Instance().PlayEffect(fmt::format("sfx_{}_changedress_{}", female ? "female" : "male", face ? "02" : "01"));
}

void DressRack::Randomize() {
    std::optional<DressShopItem> changed;
    for (const ShopSetupConfig* each : pages) {
        std::vector<DressShopItem> all = context.ItemsOf(*each, worn);
        std::erase_if(all, [this](const DressShopItem& item) { return !item.IsOwnedBy(worn); });
        std::vector<const ColourConfig*> tints = DressUIContext::ColorsOf(all, worn.gender);
        auto any = [](const auto& list) { return list[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(list.size())))]; };
        if (!all.empty()) {
            const DressShopItem item = any(all);
            if (!item.IsWornBy(worn)) changed = item;
            item.PutOn(worn);
        }
        if (!tints.empty()) worn.colors[tints.front()->type] = any(tints)->id;
    }
    shown = worn;
    if (changed) PlayChange(*changed);
    ShowColors();
    Refresh();
}

// ---- For the guide

int DressRack::FindOwnedItem(int pageId) const {
    int own = 0;
    for (const DressShopItem& item : items)
        if (page == pageId && item.part && !item.part->takeOff && item.IsOwnedBy(worn)) own = item.id;
    return own;
}

Node* DressRack::IconOf(int itemId) const {
    Node* cell = view.NormalCellScrollViewScrollRect->Content()->FindBelow(std::to_string(itemId));
    return cell ? cell->Find("__IconImage") : nullptr;
}

Node* DressRack::FirstColor() const { return view.ColorListScrollRect->Content()->Child(0); }

void DressRack::TryOn(int itemId) {
    auto found = std::ranges::find(items, itemId, &DressShopItem::id);
    if (found != items.end()) Try(DressShopItem(*found));
}
