// All who are in the dining hall.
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
    DiningNPC* Create(const std::string& name, const NPCAttrConfig& looks);   // outside the hall; null when he has no figure
    void Destroy(DiningNPC& npc);
    void DestroySpecialCustomers();                  // a level begins
    void Clear();

    bool Exist(const std::string& name) const { return Find(name); }
    DiningNPC* Find(const std::string& name) const;  // null when he is not here
    std::vector<Ref<DiningNPC>> All() const { return mNPCs; }    // in the order in which they came
    bool IsSpecialCustomer(const std::string& name) const;
    std::vector<Node*> Layers() const;               // that somebody is drawn in
    void Tick(float seconds);
    void Suspend();
    void Resume();

private:
    std::vector<Ref<DiningNPC>> mNPCs;
    std::vector<std::string> mSpecialCustomers;
    int mIDs = 0;
};
