// Where the player is: his world, his restaurant and his level; how far he has come, and the ways to go on.
#pragma once

#include "engine/core/Manager.h"

#include <map>

class CheckChain;
class LevelCollection;
class RestaurantModel;
class WorldController;
class WorldModel;
class WorldPartController;
struct EnterWorldParm;
struct StorageCookUpgradeData;

// A flag for who takes it first: that clears it.
class OnceFlag {
public:
    OnceFlag& operator=(bool value) {
        set = value;
        return *this;
    }
    bool Take() { return std::exchange(set, false); }
    explicit operator bool() const { return set; }

private:
    bool set = false;
};

class ClientMgr : public Manager<ClientMgr> {
public:
    ClientMgr();
    ~ClientMgr() override;

    static constexpr int MAP_99_ID = 99, MAP_99_MAX_LEVEL = 10;

    void Init();                     // the tables or the save are new: the world is made anew
    void Clear();                    // at the title; from now on the save says again where he was last

    // -- The place. The level's kitchen and the restaurant around it differ on map 99, which borrows kitchens.
    int CurrWorldId() const { return currWorldId; }
    int CurrMapId() const { return currMapId; }
    void SetCurrMapId(int mapId);
    int HomeMapId() const;                            // the ordinary restaurant that he is in, or came from
    int CurrGameInId() const { return gameInId ? gameInId : currMapId; }   // whose kitchen
    int CurrGameOutId() const { return gameOutId; }   // whose dining hall
    void SetGameIds(int inId, int outId);
    bool IsInGame() const { return inGame; }          // a level is being played
    void SetInGame(bool playing) { inGame = playing; }
    WorldModel* GetWorldModel() { return GetWorldModel(currWorldId); }   // of the world that he is in; null when there is none yet
    WorldModel* GetWorldModel(int worldId);
    int NextWorldId = 1;                              // whose picture the next loading screen shows

    // -- How far the player has come. Levels are level ids.
    int WorldIdMax() const;          // the highest unlocked world
    int LastWorldId() const;         // where he was last
    int MaxLevel() const;            // the highest one won; 0 = none
    int MaxRoundId() const;          // the highest unlocked round
    int LastFightLevelId() const;    // the one played last
    void SetLastFightLevelId(int levelId);            // only one that he can come back to: none of map 99 or of an event
    int GetCurrLevelIdByMapId(int mapId) const;       // the next one to play
    int GetCurrLevelIdInCurMap() const { return GetCurrLevelIdByMapId(currMapId); }
    int GetHighestWonLevel(int mapId) const;     // 0 = none
    int GetCurWorldMaxUnlockMap(int worldId) const;   // the last unlocked restaurant of a world, else its first; -1 = no such world
    // A later restaurant, without a level won.
    bool IsNewHere() const { return currMapId > 1 && currMapId < MAP_99_ID && GetHighestWonLevel(currMapId) == 0; }
    bool IsUnlock(int mapId) const;
    const RestaurantModel* RestaurantToOpen();        // the next one, once its keys are complete; else null
    bool RestaurantWaits();                           // that one, or the newest, where he has not cooked yet
    StorageCookUpgradeData& GetStorageCookUpgradeData(int mapId);   // a new record when there was none

    // -- Steps forward
    void FinishLevel(int levelId, std::function<void()> done = {});   // it was won
    // These pay their keys, and return false when they are too few or it is open already.
    bool UnlockRoundByLevelId(int levelId, int keyCount, bool checkNewRestaurant);
    bool UnlockRestaurant(int mapId);
    bool UnlockNewWorld(int worldId);
    void CheckNewRestaurant(int roundId);             // its restaurant is open from now on

    // -- Ways to elsewhere, through the loading screen
    void BeforeEnterWorld(EnterWorldParm parm);
    void EnterGameScene(int worldId, int levelId, std::function<void(LevelCollection&)> entered = {});
    void EnterCurGameScene(std::function<void(LevelCollection&)> entered = {});   // the restaurant that he is in, or has left for an event
    void EnterAfterLogin(bool created);     // `created`: his character is new, so the first level begins at once
    void EnterMap99GameScene();
    void EnterWorld(int worldId);           // only changes which world is the current one
    void ExitWorld();
    void ExitGameScene();

    // -- Map 99: ten levels in the kitchen of one of the player's restaurants, which is drawn anew after each period
    bool IsFinishMap99() const;
    int64_t GetMap99CD() const;             // seconds until they change; below 0 when they are due to
    bool IsMap99Over() const { return GetMap99CD() < 0; }   // who enters finds another kitchen
    void TryRefreshMap99(int seed);         // `seed` from 1 on decides which kitchen
    bool IsMap99 = false;                   // he plays there

    // -- Cheats
    void DebugFinishLevel(int levelId);
    void DebugUnlockLevel(int levelId);
    void DebugUnlockWorld(int worldId);

    // -- What one scene leaves for the next
    OnceFlag IsLastLevelSuccess, IsDoubleCoin, IsFinishLevelJustNow, IsBackFromUpgrade;
    bool IsForceQuitGame = false, IsRetryFromFail = false, IsUpgradeFromFail = false;   // how the last level was left
    bool FirstTimeIntoGame = false;
    bool InitFromServer = false;            // the server's activities are known
    std::vector<int> FailLevelID;           // levels lost since he was last led to the upgrades
    std::function<void()> EndWorldCallBack; // runs once, when the next world map stands

    // -- What stands in the scene; none before and after
    Ref<::WorldController> WorldController;
    bool IsInTheWorld() const { return static_cast<bool>(WorldController); }
    Ref<WorldPartController> EndWorldPartController;   // the world's last restaurant
    Ref<CheckChain> Checkchain;

private:
    // How long a restaurant that could not be downloaded is left alone.
    struct Rest {
        float pause = 0;
        double until = 0;
    };

    void Started() override;

    void EnterRestaurant(bool created);
    void RaiseMaxLevel(int levelId);
    void ReportInvited();
    void Unlock(int mapId);
    void ShowProgress();                    // on the world map, when it stands
    Routine UpdateDownloadRestaurantRes();
    void DownloadNextRestaurant();

    int currWorldId = 1, currMapId = 1, lastMapId = 0, gameInId = 0, gameOutId = 0;
    mutable int lastWorldId = -1;           // -1: the save knows
    bool inGame = false;
    std::map<int, std::unique_ptr<WorldModel>> worldModels;
    std::map<int, Rest> rests;              // by restaurant
};
