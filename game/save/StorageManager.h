// Owns the player's save. Features change its records in place, and what they change is on the disk about a second later.
// ProfileSync keeps the server's copy in step.
//
//     auto& cook = StorageManager::Instance().GetStorage<StorageCook>();
//     cook.Energy -= 1;
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <memory>

enum class AbsentTexts;
struct StorageCommon;
struct StorageCook;

class StorageManager : public Manager<StorageManager> {
public:
    StorageManager();
    ~StorageManager() override;

    void Init();                       // loads the save, once; GetStorage calls it, too
    bool Inited() const { return inited; }
    bool IsWhole() const { return whole; }   // false if the stored save, or a part of it, was missing or unreadable

    // T is StorageCommon or StorageCook. Both keep their address for the whole run, even if another save is loaded.
    template <class T>
    T& GetStorage() {
        Init();
        if constexpr (std::is_same_v<T, StorageCommon>) return *common;
        else return static_cast<T&>(*cook);
    }

    uint64_t LocalVersion = 0;         // rises with every change
    uint64_t LastPlayedBeforeReturn = 0;   // when the player last played before returning to the game, in ms; 0 as soon as they play again
    uint64_t VersionAtReturn = 0;      // LocalVersion at the player's return, before the game itself changed anything
    bool SyncForce = false;            // write in the next frame
    bool SyncForceRemote = false;      // upload as soon as possible

    void PlayerReturned();             // sets LastPlayedBeforeReturn and VersionAtReturn, before the player plays again

    // Minimum seconds between two writes of ordinary changes; setting 0 or less is ignored.
    float LocalInterval() const { return localInterval; }
    void SetLocalInterval(float seconds) { if (seconds > 0) localInterval = seconds; }

    void SaveToLocal();
    std::string ToJson() const;
    bool IsSameGame(std::string_view json) const;   // the same progress as here, whichever device wrote it
    // Replaces this save with the server's. Returns false and changes nothing if any part of that is unreadable. Missing records count as
    // empty: "{}" is a fresh start.
    bool Replace(std::string_view json, uint64_t version);

    // Calls `callback`, unless that was done before in this installation: then it returns false. It is due again if the save was lost,
    // or replaced by a fresh start.
    bool RunOnce(const std::function<void()>& callback);
    void ClearAll();                   // forgets everything that the game has stored on this device

private:
    void Created() override;
    void Step() override;

    void ReadFromLocal();
    std::string Write(AbsentTexts absent) const;
    template <class Work>
    void WithoutCounting(Work work);   // what `work` changes does not count as a change of the save

    std::unique_ptr<StorageCommon> common;
    std::unique_ptr<StorageCook> cook;
    bool inited = false, whole = true;
    uint64_t lastSavedLocalVersion = 0;
    float localInterval = 1;
    float localTickTime = 0;           // seconds since the last writing
    float refreshTick = 0, refreshInterval = 1;
};
