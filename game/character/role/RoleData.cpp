#include "game/character/role/RoleData.h"

#include "engine/core/Ascii.h"
#include "game/character/doll/DollConfigManager.h"

COLUMNS(OwnedParts, partType, parts)
COLUMNS(RoleData, playerId, gender, skin, defaultSuit, parts, colors, ownedParts, ownedSuit, useShopSuit, createdTime, roleName)

static bool Same(const OrderedMap<int, int>& a, const OrderedMap<int, int>& b) {
    return a.Size() == b.Size() && std::ranges::all_of(a, [&](const auto& entry) {
        const int* other = b.Find(entry.first);
        return other && *other == entry.second;
    });
}

RoleData RoleData::New(Gender gender) {
    RoleData role;
    role.gender = static_cast<int>(gender);
    role.skin = "default";
    role.defaultSuit = "Normal";
    for (const PartConfig* part : Wardrobe().GetDefaultSuit(role.gender)) {
        role.parts[part->type] = part->id;
        role.SetOwned(part->id);
    }
    role.colors = Wardrobe().GetDefaultColours(role.gender);
    if (const SetConfig* suit = Wardrobe().GetSetNamed(role.gender, role.defaultSuit)) role.ownedSuit.push_back(role.useShopSuit = suit->setId);
    return role;
}

std::optional<RoleData> RoleData::Read(std::string_view json) {
    auto document = JsonDocument::Parse(json);
    RoleData role;
    ReadContext context;
    if (!document || !ReadRecord(role, document->Root(), context)) return {};
    if (role.gender != static_cast<int>(Gender::Male) && role.gender != static_cast<int>(Gender::Female)) return {};
    return role;
}

std::string RoleData::Write() const {
    std::string json;
    WriteRecord(*this, json);
    return json;
}

// ---- Clothes

void RoleData::SetPart(int partId) {
    const PartConfig* part = Wardrobe().GetPartConfig(partId);
    if (!part || part->gender != gender) return;
    parts[part->type] = part->id;
    const ConflictConfig* conflict = Wardrobe().GetConflict(gender, part->type);
    if (!conflict) return;
    bool gap = false;
    for (int type : conflict->replacementRelationship) gap |= parts.Erase(type);
    const PartConfig* filling = gap ? Wardrobe().GetPartConfig(conflict->Solution) : nullptr;
    if (filling) parts[filling->type] = filling->id;
}

void RoleData::SetSuit(int suitId) {
    const SetConfig* suit = Wardrobe().GetSetConfig(gender, suitId);
    if (!suit) return;
    OrderedMap<int, int> before = std::exchange(parts, {});
    for (const PartConfig* part : Wardrobe().GetDefaultSuit(gender)) {
        const int* own = part->IsBody() ? before.Find(part->type) : nullptr;
        parts[part->type] = own ? *own : part->id;
    }
    bool first = EqualIgnoringCase(suit->setName, "Normal");   // its face is the default one, so the character keeps its own
    for (int partId : suit->element) {
        const PartConfig* part = Wardrobe().GetPartConfig(partId);
        if (part && !(first && part->IsBody())) SetPart(partId);
    }
    useShopSuit = suitId;
}

bool RoleData::Wears(int partId) const {
    return std::ranges::any_of(parts, [partId](const auto& worn) { return worn.second == partId; });
}

bool RoleData::WearsSuit(int suitId) const {
    const SetConfig* suit = suitId == useShopSuit ? Wardrobe().GetSetConfig(gender, suitId) : nullptr;
    return suit && std::ranges::all_of(suit->element, [this](int partId) {
        const PartConfig* part = Wardrobe().GetPartConfig(partId);
        return (part && part->IsBody()) || Wears(partId);
    });
}

bool RoleData::LooksLike(const RoleData& other) const {
    return gender == other.gender && Same(parts, other.parts) && Same(colors, other.colors) && useShopSuit == other.useShopSuit;
}

// ---- Owned clothes

bool RoleData::Owns(int partId) const {
    const DressShopConfig* goods = Wardrobe().GetShopDress(partId);
    if (goods && goods->banknote + goods->diamond < 1) return true;
    return std::ranges::any_of(ownedParts, [partId](const auto& group) { return std::ranges::count(group.second.parts, partId) > 0; });
}

bool RoleData::OwnsSuit(int suitId) const {
    if (std::ranges::count(ownedSuit, suitId)) return true;
    const SetConfig* suit = Wardrobe().GetSetConfig(gender, suitId);
    return suit && std::ranges::all_of(suit->element, [this](int partId) { return Owns(partId); });
}

void RoleData::SetOwned(int partId) {
    const PartConfig* part = Wardrobe().GetPartConfig(partId);
    if (!part) return;
    OwnedParts& group = ownedParts[part->type];
    group.partType = part->type;
    if (!std::ranges::count(group.parts, partId)) group.parts.push_back(partId);
}
