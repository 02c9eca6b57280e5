// Where the player is (world, restaurant, level), how far they have come, and the ways to go on.
#pragma once

#include "engine/core/Manager.h"

#include <map>

class LevelCollection;
class RestaurantModel;
class WorldModel;
struct EnterWorldParm;
struct StorageCookUpgradeData;

// A flag that the first Take clears.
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

    void Init();                     // after a change of tables or save: builds the world again
    void Clear();                    // at the title, and for another save, which from now on decides where the player was last

    // -- The place. The level's kitchen and the restaurant around it differ on map 99, which borrows kitchens.
    int CurrWorldId() const { return currWorldId; }
    int CurrMapId() const { return currMapId; }
    void SetCurrMapId(int mapId);
    int HomeMapId() const;                            // the ordinary restaurant that the player is in, or came from
    int CurrGameInId() const { return gameInId ? gameInId : currMapId; }   // the restaurant whose kitchen is used
    int CurrGameOutId() const { return gameOutId; }   // the restaurant whose dining hall is used
    void SetGameIds(int inId, int outId);
    bool IsInGame() const { return inGame; }          // a level is being played
    void SetInGame(bool playing) { inGame = playing; }
    bool IsInTheWorld() const;                        // on the world map
    WorldModel* GetWorldModel() { return GetWorldModel(currWorldId); }   // of the current world; null if there is none yet
    WorldModel* GetWorldModel(int worldId);

    // -- How far the player has come. Levels are level ids.
    int WorldIdMax() const;          // the highest unlocked world
    int LastWorldId() const;         // where the player was last
    int MaxLevel() const;            // the highest one won; 0 = none
    int MaxRoundId() const;          // the highest unlocked round
    int LastFightLevelId() const;    // the one played last
    void SetLastFightLevelId(int levelId);            // ignores levels that can't be returned to: on map 99 and in events
    int GetCurrLevelIdByMapId(int mapId) const;       // the next one to play
    int GetCurrLevelIdInCurMap() const { return GetCurrLevelIdByMapId(currMapId); }
    int GetHighestWonLevel(int mapId) const;     // 0 = none
    int GetCurWorldMaxUnlockMap(int worldId) const;   // the last unlocked restaurant of a world, else its first; -1 = no such world
    // The player is in a later restaurant, and hasn't won a level there.
    bool IsNewHere() const { return currMapId > 1 && currMapId < MAP_99_ID && GetHighestWonLevel(currMapId) == 0; }
    bool IsUnlock(int mapId) const;
    const RestaurantModel* RestaurantToOpen();        // the next one, if the player has the keys for it; else null
    // Whether there is one, or the player is elsewhere and has won no level yet in the newest open one.
    bool HasNewRestaurant();
    StorageCookUpgradeData& GetStorageCookUpgradeData(int mapId);   // created if missing

    // -- Steps forward
    void FinishLevel(int levelId, std::function<void()> done = {});   // when the level was won
    // These pay with keys. They return false if it is open already, or can't be opened now: mostly because the player has too few.
    bool UnlockRoundByLevelId(int levelId, int keyCount, bool checkNewRestaurant);
    bool UnlockRestaurant(int mapId);
    bool UnlockNewWorld(int worldId);
    void CheckNewRestaurant(int roundId);             // opens the restaurant of this round

    // -- What the world map listens to
    Signal<> Progressed;                              // it must be drawn again
    Signal<int> FoundRestaurant;                      // the restaurant whose first round was opened

    // -- To other places, through the loading screen
    void BeforeEnterWorld(EnterWorldParm parm);
    void EnterGameScene(int worldId, int levelId, std::function<void(LevelCollection&)> entered = {});
    void EnterCurGameScene(std::function<void(LevelCollection&)> entered = {});   // the ordinary restaurant where the player was last
    void EnterMap99GameScene();
    void EnterWorld(int worldId);           // only changes which world is the current one

    // -- Map 99: ten levels in the kitchen of one of the player's restaurants. Each period draws the kitchen anew
    bool IsFinishMap99() const;
    int64_t GetMap99CD() const;             // seconds until the kitchen changes; below 0 when that is due
    bool IsMap99Over() const { return GetMap99CD() < 0; }   // entering now draws the kitchen
    void TryRefreshMap99(int seed);         // `seed` from 1 on decides which kitchen
    bool IsMap99 = false;                   // the player is there

    // -- Cheats
    void DebugFinishLevel(int levelId);
    void DebugUnlockLevel(int levelId);
    void DebugUnlockWorld(int worldId);

    // -- What one scene leaves for the next
    OnceFlag IsLastLevelSuccess, IsDoubleCoin, IsFinishLevelJustNow, IsBackFromUpgrade;
    bool IsForceQuitGame = false, IsRetryFromFail = false, IsUpgradeFromFail = false;   // how the last level was left
    bool FirstTimeIntoGame = false;
    bool InitFromServer = false;            // the server's activities are known
    std::vector<int> FailLevelID;           // levels lost since the player was last led to the upgrades
    std::function<void()> EndWorldCallBack; // runs once, when the next world map has opened

private:
    // The pause before a failed download of a restaurant is tried again.
    struct RetryPause {
        float pause = 0;
        double until = 0;
    };

    void Started() override;

    void RaiseMaxLevel(int levelId);
    void ReportInvited();
    void Unlock(int mapId);
    void ShowProgress();                    // on the world map, if it is open
    Routine UpdateDownloadRestaurantRes();
    void DownloadNextRestaurant();

    int currWorldId = 1, currMapId = 1, lastMapId = 0, gameInId = 0, gameOutId = 0;
    mutable int lastWorldId = -1;           // -1: read it from the save
    bool inGame = false;
    std::map<int, std::unique_ptr<WorldModel>> worldModels;
    std::map<int, RetryPause> retryPauses;  // by restaurant
};
