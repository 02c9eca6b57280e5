// Everybody in the dining hall.
#pragma once

#include "engine/core/Ref.h"

#include <string>
#include <vector>

class DiningNPC;
class Node;
struct NPCAttrConfig;

class DiningNPCManager {
public:
    void Init();
    DiningNPC* Create(const std::string& name, const NPCAttrConfig& looks);   // not placed in the hall yet; null if there is no such figure
    void Destroy(DiningNPC& npc);
    void Clear();

    bool Exist(const std::string& name) const { return Find(name); }
    DiningNPC* Find(const std::string& name) const;  // null if not in the hall
    std::vector<Ref<DiningNPC>> All() const { return npcs; }     // in order of arrival
    bool IsSpecialCustomer(const std::string& name) const;   // one with a path of their own through the hall
    std::vector<Node*> Layers() const;               // every node that guests are drawn in
    void Tick(float seconds);
    void Suspend();
    void Resume();

private:
    std::vector<Ref<DiningNPC>> npcs;
    std::vector<std::string> specialCustomers;
    int lastId = 0;
};
