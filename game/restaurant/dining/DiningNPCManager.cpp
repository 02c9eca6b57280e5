/*
 * Creates the guests of the dining hall from their templates, keeps the list of them and passes
 * ticks, suspensions and resumptions on to each. The list holds Refs, so every loop tests an entry
 * before using it. Init has to run before IsSpecialCustomer can match a name, because it fills the
 * list of special names from the global config.
 */
#include "game/restaurant/dining/DiningNPCManager.h"

#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/restaurant/dining/DiningNPC.h"

void DiningNPCManager::Init() {
    specialCustomers.clear();
    // The names stand in one string: "A&&B" gives A and B, and the empty piece is dropped.
    for (std::string_view name : Split(GameConfigManager::Instance().GlobalConfig.SpeciallyNPCCustomer, '&'))
        if (!name.empty()) specialCustomers.emplace_back(name);
}

DiningNPC* DiningNPCManager::Create(const std::string& name, const NPCAttrConfig& looks) {
    Node* figure = Templates::Instance().Make("Character/" + name + "_shadow");
    if (!figure) return nullptr;
    DiningNPC& npc = figure->Add<DiningNPC>();
    // Ids start at 1 and are not reused, since Clear leaves lastId alone.
    npc.Init(++lastId, name, looks, GameConfigManager::Instance().GlobalConfig.NPCMoveSpeed);
    figure->SetName(fmt::format("NPC_{}", npc.id));
    npcs.emplace_back(npc);
    return &npc;
}

void DiningNPCManager::Destroy(DiningNPC& npc) {
    // The guest leaves the list first, so nothing that runs during Stop finds it here.
    std::erase(npcs, Ref<DiningNPC>(npc));
    npc.Stop();                                      // clears the table
    npc.Owner().Destroy();
}

void DiningNPCManager::Clear() {
    // The list is emptied before the first figure is destroyed, so the loop runs over a list that
    // nobody else can change.
    for (const Ref<DiningNPC>& npc : std::exchange(npcs, {}))
        if (npc) npc->Owner().Destroy();
}

DiningNPC* DiningNPCManager::Find(const std::string& name) const {
    auto found = std::ranges::find_if(npcs, [&](const Ref<DiningNPC>& npc) { return npc && npc->npcName == name; });
    return found == npcs.end() ? nullptr : found->Get();
}

bool DiningNPCManager::IsSpecialCustomer(const std::string& name) const {
    return std::ranges::find(specialCustomers, name) != specialCustomers.end();
}

std::vector<Node*> DiningNPCManager::Layers() const {
    std::vector<Node*> layers;
    for (const Ref<DiningNPC>& npc : npcs)
        if (Node* layer = npc ? npc->Owner().Parent() : nullptr; layer && std::ranges::find(layers, layer) == layers.end()) layers.push_back(layer);
    return layers;
}

// Loops over a copy: guests who leave are removed from the list.
void DiningNPCManager::Tick(float seconds) {
    for (const Ref<DiningNPC>& npc : std::vector(npcs))
        if (npc) npc->Tick(seconds);
}

void DiningNPCManager::Suspend() {
    for (const Ref<DiningNPC>& npc : npcs)
        if (npc) npc->Suspend();
}

void DiningNPCManager::Resume() {
    for (const Ref<DiningNPC>& npc : npcs)
        if (npc) npc->Resume();
}
