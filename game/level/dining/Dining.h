// The dining hall, which lives between levels: guests come in, walk to their places, eat, say something when they are tapped, and
// leave. While a level runs nobody sees it, so it stands still.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/level/dining/DiningNPCManager.h"
#include "game/level/dining/DiningPath.h"

#include <map>

struct DiningGuest {
    std::string avatar;
    const Node* figure;                              // as he was in the level
};

class Dining : public Manager<Dining> {
public:
    void PrepareFood(int mapId);                     // clears the tables
    void Prepare(int worldId, int mapId, const std::string& mapRoot);
    void OnUpdate(float seconds);
    void ClearData();                                // the restaurant is left
    void Suspend();                                  // something lies over it: the guests are hidden, and what they eat
    void Resume();

    // -- Who comes
    void EnterDining(const std::vector<DiningGuest>& guests);    // those who were still there when a level ended
    void LeaveKitchen();                             // the next level begins: who is still on his way from the last one goes
    void PlotEnterDining(DiningNPC* npc);            // a story lets him go
    DiningNPC* CreateNPC(const std::string& name, const NPCAttrConfig* looks = nullptr);   // does not begin to walk; null: none
    void DestroyNPC(DiningNPC& npc);

    // -- For those who are here
    void AddTime(float seconds, std::function<void()> action);   // runs once, after that much of the hall's time
    Node* FindSeat(const std::string& name);         // anywhere in the hall
    Node* FindClipSeat(const std::string& path);
    const std::vector<Ref<Node>>& GetPlayerFoods(int actionId) const;
    const NPCAttrConfig* GetNPCCfg(const std::string& name) const;
    Node* diningRoot() const { return mDiningRoot.Get(); }
    Node* screenPos() const { return mDiningRoot ? mDiningRoot->Find("ScreenPosition") : nullptr; }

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
    void FindRoot();
    void ShowTables(bool shown);                     // what stands there to be eaten

    Ref<Node> mDiningRoot;
    std::map<std::string, Ref<Node>> mMounts, mClipMounts;
    std::map<int, std::vector<Ref<Node>>> mPlayerFoods;          // by action
    std::vector<std::string> mCandidateNames;
    OrderedMap<std::string, const NPCAttrConfig*> mNPCAttrCfgs;
    std::vector<DiningTime> mTimes, mPreTimes;       // the latter wait for the next frame
    Subscription gameStart;
    float mElapsed = 0;                              // since somebody came in
    bool mSuspend = false, mFoodsInitDone = false, open = false;
};
