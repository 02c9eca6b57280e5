// The dining hall, which the player sees between levels: guests come in, walk to their places, eat, talk when tapped, and leave. While
// a level runs the hall stands still.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"
#include "game/restaurant/dining/DiningNPCManager.h"
#include "game/restaurant/dining/DiningPath.h"

#include <map>

struct DiningGuest {
    std::string avatar;
    const Node* figure;                              // the guest's figure in the kitchen
};

class Dining : public Manager<Dining> {
public:
    void PrepareFood(int mapId);                     // finds the food on the tables and hides it
    void Prepare(int worldId, int mapId, const std::string& mapRoot);
    void OnUpdate(float seconds);
    void ClearData();                                // when the player leaves the restaurant
    void Suspend();                                  // hides the guests and their food while a window covers the hall
    void Resume();

    // -- Who comes
    void EnterDining(const std::vector<DiningGuest>& guests);    // those still present when a level ended
    void RemoveArrivingGuests();                     // removes guests still on their way from the kitchen, as the next level begins
    void DestroySpecialCustomers();                  // when the level has begun
    void PlotEnterDining(DiningNPC* npc);            // a guest's part in a story is over: they walk on by themselves
    DiningNPC* CreateNPC(const std::string& name, const NPCAttrConfig* looks = nullptr);   // doesn't walk yet; null if it can't be made
    void LeavePath(const DiningNPC& npc);            // others may take it, since a story needs this guest
    void DestroyNPC(DiningNPC& npc);

    // -- For the guests in the hall
    void AddTime(float seconds, std::function<void()> action);   // runs once; the time only counts while the hall runs
    Node* FindSeat(const std::string& name);         // anywhere in the hall
    Node* FindClipSeat(const std::string& path);
    const std::vector<Ref<Node>>& GetPlayerFoods(int actionId) const;
    const NPCAttrConfig* GetNPCCfg(const std::string& name) const;
    Node* diningRoot() const { return root.Get(); }
    Node* screenPos() const { return root ? root->Find("ScreenPosition") : nullptr; }

    DiningPath Path;
    DiningNPCManager Guests;
    bool isRefresh = false;                          // no level runs, so new guests may come

private:
    struct DiningTime {
        float waitTime;
        std::function<void()> callback;
    };

    void RefreshNPC(bool anywhere);
    void RunTimes(float seconds);
    void SortByDepth();
    void ShowTables(bool shown);                     // with the food on them

    Ref<Node> root;
    std::map<std::string, Ref<Node>> mounts, clipMounts;
    std::map<int, std::vector<Ref<Node>>> playerFoods;           // by action
    std::vector<std::string> candidateNames;
    OrderedMap<std::string, const NPCAttrConfig*> npcAttrCfgs;
    std::vector<DiningTime> times, preTimes;         // preTimes join times in the next frame
    float elapsed = 0;                               // seconds since a new guest was last due
    bool suspend = false, foodsInitDone = false, open = false;
};
