#include "game/character/doll/DollManager.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/draw/SharedPage.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Template.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleData.h"

namespace {

constexpr std::string_view blank = "blankimage/blankimage_01";

struct Picture {
    SpriteRef sprite;                // null: the slot is invisible
    int colour;
    std::string image;
};
using Look = std::map<std::string, Picture>;   // by slot

// Adds the pictures of `cells` to `look`, except in slots that are taken. If one of the others has no slot or can't be loaded, adds
// nothing and returns false.
bool AddPictures(const std::vector<int>& cells, const Skeleton& bones, Look& look) {
    Look laid;
    for (int id : cells) {
        const CorrespondConfig* cell = Wardrobe().GetCorrespondConfig(id);
        if (!cell || bones.FindSlot(cell->slotNames) < 0) return false;
        if (look.contains(cell->slotNames)) continue;
        std::string image = "Skins/" + cell->image;
        SpriteRef sprite = cell->image == blank ? nullptr : Sprite::Load(image);
        if (!sprite && cell->image != blank) return false;
        laid[cell->slotNames] = {sprite, cell->colour, image};
    }
    look.merge(laid);
    return true;
}

// Parts of later types are laid first and keep their slots: a hat replaces the hair above the crown.
Look Compose(const RoleData& role, const Skeleton& bones) {
    std::map<int, const PartConfig*, std::greater<>> worn, normal;
    for (const PartConfig* part : Wardrobe().GetDefaultSuit(role.gender)) normal[part->type] = part;
    for (auto& [type, id] : role.parts) {
        if (const PartConfig* part = Wardrobe().GetPartConfig(id)) worn[type] = part;
        else Log::Warning("A character wears the unknown part {}", id);
    }
    Look look;
    for (const auto* parts : {&worn, &normal})
        for (auto& [type, part] : *parts)
            if (!AddPictures(part->correspondid, bones, look)) Log::Warning("Part {} cannot be shown", part->id);
    for (const ExtensionConfig* row : Wardrobe().GetExtensionGroup(role.gender)) AddPictures({row->correspondId}, bones, look);
    return look;
}

Color TintOf(int type, const RoleData& role) {
    const int* chosen = role.colors.Find(type);
    const ColourConfig* color = chosen ? Wardrobe().GetColourConfig(role.gender, *chosen) : nullptr;
    if (!color) color = Wardrobe().GetDefaultColour(role.gender, type);
    return color ? Color::FromHex(color->Colorscale, Color::FromHex("#ffe6db")) : Color();   // most pieces have colours of their own
}

// Shows the effect around a character who wears a complete outfit.
void ShowEffect(Node& owner, const RoleData& role) {
    const SetConfig* suit = role.WearsSuit(role.useShopSuit) ? Wardrobe().GetSetConfig(role.useShopSuit) : nullptr;
    const std::string effect = suit ? suit->animationRootDirectory : "";
    Node* shown = owner.Find("SuitEffect");
    if (shown ? shown->Tag() == effect : effect.empty()) return;
    if (shown) shown->Destroy();
    Node* made = effect.empty() ? nullptr : Templates::Instance().Make(effect, &owner);
    if (!made) return;
    made->SetName("SuitEffect");
    made->SetTag(effect);
}

}  // namespace

void DollManager::GenerateDoll(Figure& figure, const RoleData& role, bool atOnce) {
    const SkeletonConfig* skeleton = Wardrobe().GetSkeletonCfg(role.gender);
    if (!figure.Bones() && !figure.SetSkeleton(skeleton ? skeleton->skeletonData : "Character/doll")) return;
    Look look = Compose(role, *figure.Bones());
    figure.SetSkin("player");
    std::map<std::string, SpriteRef> pieces;
    for (auto& [slot, picture] : look) {
        if (picture.sprite) pieces[picture.image] = picture.sprite;
        figure.SetPicture(slot, picture.sprite);
        figure.SetSlotTint(slot, TintOf(picture.colour, role));
    }
    ShowEffect(figure.Owner(), role);
    if (atOnce) figure.WaitForPictures();
    // Soon the pieces move to one page. Not for figures that are gone by then, and not where memory is short: there the small pages stay.
    if (!Device::Instance().IsWeak()) Tween::After(1, [pieces] { ShareOnePage(pieces); }).On(figure);
}
