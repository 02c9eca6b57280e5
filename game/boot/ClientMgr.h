// Where the player is: his world, his restaurant and his level; how far he has come, and the ways to go on.
#pragma once

#include "engine/core/Manager.h"

class CheckChain;
class LevelCollection;
class WorldController;
class WorldModel;
class WorldPartController;
struct EnterWorldParm;
struct StorageCookUpgradeData;

// A flag for who asks next: asking clears it.
class OnceFlag {
public:
    OnceFlag& operator=(bool value) {
        set = value;
        return *this;
    }
    bool Take() { return std::exchange(set, false); }

private:
    bool set = false;
};

class ClientMgr : public Manager<ClientMgr> {
public:
    int CurrWorldId() const;
    int WorldIdMax() const;          // the highest unlocked world
    int CurrMapId() const;
    bool IsInGameing() const;        // a level is being played

    // -- The place. The level's kitchen and the restaurant around it differ on map 99, which borrows kitchens.
    int CurrGameInId() const;        // whose kitchen
    int CurrGameOutId() const;       // whose dining hall
    int LastMapId() const;           // the ordinary restaurant before this one
    void SetCurrMapId(int mapId);
    void SetGameIds(int inId, int outId);
    void SetInGameing(bool playing);
    WorldModel* GetWorldModel();     // of the world that he is in; null when there is none yet

    // -- How far he has come. Levels are level ids.
    int MaxLevel() const;            // the highest one won; 0 = none
    int MaxRoundId() const;          // the highest unlocked round
    int LastFightLevelId() const;    // the one played last
    void SetLastFightLevelId(int levelId);
    int GetCurrLevelIdByMapId(int mapId) const;     // the next one to play
    int GetCurrLevelIdInCurMap() const;
    int GetCurMapPassLevelCount(int mapId) const;   // the highest one won there, in spite of the name; 0 = none
    int GetCurWorldMaxUnlockMap(int worldId) const; // the last unlocked restaurant of a world
    bool IsUnlock(int mapId) const;
    StorageCookUpgradeData& GetStorageCookUpgradeData(int mapId);   // a new record when there was none

    // -- Steps forward
    void FinishLevel(int levelId, std::function<void()> done = {});   // it was won
    bool UnlockRoundByLevelId(int levelId, int keyCount, bool checkNewRestaurant);
    void CheckNewRestaurant(int roundId);
    bool UnlockRestaurant(int mapId);       // pays its keys; false when they are too few
    bool UnlockNewWorld(int worldId);       // likewise

    // -- Ways to elsewhere, through the loading screen
    void BeforeEnterWorld(const EnterWorldParm& parm);
    void EnterGameScene(int worldId, int levelId, std::function<void(LevelCollection&)> entered = {});
    void EnterCurGameScene(std::function<void(LevelCollection&)> entered = {});   // where he played last
    void EnterAfterLogin(bool created);     // `created`: his character is new, so the first level begins at once
    void EnterMap99GameScene();
    void EnterWorld(int worldId);           // only changes which world is the current one
    void ExitWorld();
    void ExitGameScene();

    // -- Map 99, whose levels change
    bool IsFinishMap99() const;
    int64_t GetMap99CD() const;             // seconds until they do
    bool IsMap99 = false;                   // he plays there

    // -- What one scene leaves for the next
    OnceFlag IsLastLevelSuccess, IsDoubleCoin, IsFinishLevelJustNow, IsBackFromUpgrade;
    bool IsForceQuitGame = false, IsRetryFromFail = false, IsUpgradeFromFail = false;   // how the last level was left
    bool FirstTimeIntoGame = false;
    bool InitFromServer = false;            // the server's activities are known
    std::vector<int> FailLevelID;           // levels lost since the lobby last looked
    std::function<void()> EndWorldCallBack; // runs once, when the next world map stands

    // -- What stands in the scene; none before and after
    Ref<::WorldController> WorldController;
    Ref<WorldPartController> EndWorldPartController;   // the world's last restaurant
    Ref<CheckChain> Checkchain;
};
