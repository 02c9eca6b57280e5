#include "game/wardrobe/dress/DressUIContext.h"

#include "game/character/doll/DollConfigManager.h"
#include "game/wardrobe/dress/LimitShopActivity.h"

#include <set>

// A little less before it is rounded up: in floating point, 0.6 of 25 is more than 15.
static int Discounted(int price, float discount) { return static_cast<int>(std::ceil(discount * static_cast<float>(price) - 0.001f)); }

// None if it is unknown, or this gender can't wear it.
static std::optional<DressShopItem> Make(int id, int gender, float discount = 1) {
    DressShopItem item{.id = id, .part = Wardrobe().GetPartConfig(id), .suit = Wardrobe().GetSetConfig(gender, id)};
    if (item.part && item.part->gender != gender) item.part = nullptr;
    if (!item.part && !item.suit) return {};
    if (const DressShopConfig* goods = Wardrobe().GetShopDress(id)) {
        item.quality = goods->quality;
        item.weights = goods->weights;
        item.banknote = Discounted(goods->banknote, discount);
        item.diamond = Discounted(goods->diamond, discount);
        item.fullPrice = goods->banknote ? goods->banknote : goods->diamond;
    }
    return item;
}

const std::string& DressShopItem::Name() const { return part ? part->name : suit->showName.empty() ? suit->setName : suit->showName; }

std::string DressShopItem::Icon() const {
    return part ? part->narrowImage + ":" + part->iconName : suit->setNarrowImage + ":" + suit->iconName;
}

bool DressShopItem::IsOwnedBy(const RoleData& role) const { return Price() < 1 || (part ? role.Owns(id) : role.OwnsSuit(id)); }

bool DressShopItem::IsWornBy(const RoleData& role) const { return part ? role.Wears(id) : role.WearsSuit(id); }

void DressShopItem::PutOn(RoleData& role) const {
    if (part) role.SetPart(id);
    else role.SetSuit(id);
}

// ---- Pages

DressUIContext::DressUIContext(Filter given) : isForSale(std::move(given)) {
    if (!isForSale) isForSale = [](const DressShopConfig& goods) { return goods.sell == 1; };
}

std::vector<DressShopItem> DressUIContext::ItemsOf(const ShopSetupConfig& page, const RoleData& role) {
    if (page.pageType == static_cast<int>(DressShopType::LimitShop)) return SpecialOffers(page, role.gender);
    std::vector<const DressShopConfig*> goods = Wardrobe().GetPageDress(page.pageId);
    std::erase_if(goods, [&](const DressShopConfig* each) { return each->gender != role.gender; });
    if (goods.empty()) return {};

    std::vector<DressShopItem> items;
    std::set<int> listed;
    auto add = [&](int id) {
        if (!listed.insert(id).second) return;
        if (auto item = Make(id, role.gender)) items.push_back(*item);
    };
    auto sort = [&items](size_t from) {
        std::stable_sort(items.begin() + static_cast<std::ptrdiff_t>(from), items.end(), [](auto& a, auto& b) { return a.weights > b.weights; });
    };
    std::set<std::optional<int>> kinds;              // types of parts; none: suits
    for (const DressShopConfig* each : goods) {
        const PartConfig* part = Wardrobe().GetPartConfig(each->id);
        if (!kinds.insert(part ? std::optional(part->type) : std::nullopt).second) continue;
        if (!part) std::ranges::for_each(role.ownedSuit, add);
        else if (const OwnedParts* owned = role.ownedParts.Find(part->type)) std::ranges::for_each(owned->parts, add);
    }
    for (const DressShopConfig* each : goods)
        if (isForSale(*each) && role.OwnsSuit(each->id)) add(each->id);   // also suits that are owned piece by piece
    sort(0);
    std::ranges::stable_sort(items, {}, [this](const DressShopItem& own) {
        auto found = std::ranges::find(sold, own.id);
        return found == sold.end() ? -1 : found - sold.begin();
    });
    size_t ownedCount = items.size();
    for (const DressShopConfig* each : goods)
        if (isForSale(*each) && each->DressOfSet != 1) add(each->id);
    sort(ownedCount);
    return items;
}

std::vector<const ColourConfig*> DressUIContext::ColorsOf(const std::vector<DressShopItem>& items, int gender) {
    auto colored = std::ranges::find_if(items, [](const DressShopItem& item) { return item.part && item.part->colour > 0; });
    return colored == items.end() ? std::vector<const ColourConfig*>() : Wardrobe().GetColorGroup(gender, colored->part->colour);
}

// ---- Special offers

static std::optional<DressShopItem> Make(const LimitShopItemConfig& offer, int page, int gender) {
    auto item = Make(offer.dressId, gender, offer.discount > 0 && offer.discount < 1 ? offer.discount : 1);
    if (item) item->limitedPage = page;
    return item;
}

std::vector<DressShopItem>& DressUIContext::SpecialOffers(const ShopSetupConfig& page, int gender) {
    auto [found, isNew] = drawn.try_emplace(page.pageId);
    std::vector<DressShopItem>& offers = found->second;
    if (!isNew) return offers;
    for (const LimitShopItemConfig& offer : LimitShopActivity::Instance().GetPageItems(page.pageId, page.shopNum))
        if (auto item = Make(offer, page.pageId, gender)) offers.push_back(*item);
    std::ranges::stable_sort(offers, std::greater(), &DressShopItem::weights);
    return offers;
}

void DressUIContext::Sold(const DressShopItem& item) {
    sold.push_back(item.id);
    if (item.suit) sold.insert(sold.end(), item.suit->element.begin(), item.suit->element.end());
    auto page = drawn.find(item.limitedPage);
    if (page == drawn.end() || std::erase_if(page->second, [&](const DressShopItem& each) { return each.id == item.id; }) == 0) return;
    auto next = LimitShopActivity::Instance().RandItemByWeight(item.limitedPage);
    if (!next) return;
    int gender = item.part ? item.part->gender : item.suit->gender;
    if (auto another = Make(*next, item.limitedPage, gender)) page->second.push_back(*another);
}
