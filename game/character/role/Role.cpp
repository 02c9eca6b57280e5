#include "game/character/role/Role.h"

#include "engine/core/Scene.h"
#include "engine/motion/Figure.h"
#include "game/character/doll/DollManager.h"
#include "game/save/StorageCook.h"

static StorageRole& SavedRole() { return PlayerSave().RoleData; }

Gender Role::gender() const { return static_cast<Gender>(SavedRole().Gender.Get()); }

RoleData Role::Data() const {
    std::string json;
    WriteSave(SavedRole(), AbsentTexts::Null, json);
    RoleData role = RoleData::Read(json).value_or(RoleData());
    if (role.parts.Empty()) role.parts = RoleData::New(gender()).parts;
    return role;
}

Node* Role::Figure() {
    RoleData now = Data();
    if (!figure) {
        figure = Scene::Instance().Make("Player");
        figure->KeepAcrossScenes();
        figure->Add<::Figure>().Play("idle");
        Forget();
    }
    if (!now.LooksLike(dressed)) {
        DollManager::GenerateDoll(*figure->Get<::Figure>(), now);
        dressed = std::move(now);
    }
    return figure.Get();
}

// ---- Owned clothes

bool Role::IsOwnedSuit(int suitId) const { return SavedRole().OwnedSuit.Contains(suitId); }

void Role::SetOwnedPart(int type, int partId) {
    StorageDollPart& group = SavedRole().OwnedParts.GetOrAdd(type);
    group.PartType = type;
    if (!group.Parts.Contains(partId)) group.Parts.Add(partId);
}

void Role::SetOwnedSuit(int suitId) {
    if (!IsOwnedSuit(suitId)) SavedRole().OwnedSuit.Add(suitId);
}

// ---- Worn clothes

static void Put(const OrderedMap<int, int>& wanted, SavedMap<int, int>& saved) {
    std::vector<int> gone;
    for (auto& [type, id] : saved)
        if (!wanted.Find(type)) gone.push_back(type);
    for (int type : gone) saved.Remove(type);
    for (auto& [type, id] : wanted) saved.Set(type, id);
}

void Role::Wear(const RoleData& look) {
    for (auto& [type, id] : look.parts) SetOwnedPart(type, id);   // including what is free now
    Put(look.parts, SavedRole().Parts);
    Put(look.colors, SavedRole().Colors);
    SavedRole().UseShopSuit = look.useShopSuit;
    Figure();
}
