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

    void Init();                       // loads the save, as its first use does
    bool Inited() const { return inited; }

    // StorageCommon or StorageCook. They stay where they are for the whole run, whatever is loaded into them.
    template <class T>
    T& GetStorage() {
        Init();
        if constexpr (std::is_same_v<T, StorageCommon>) return *common;
        else return static_cast<T&>(*cook);
    }

    uint64_t LocalVersion = 0;         // rises with every change
    uint64_t PlayedBefore = 0;         // when he last played before he came back to the game, in milliseconds; 0 once he plays again
    uint64_t VersionBefore = 0;        // LocalVersion then: without what the game changes by itself before he plays
    bool SyncForce = false;            // write in the next frame
    bool SyncForceRemote = false;      // upload as soon as it can be

    void ComeBack();                   // he has, and does not play yet

    // Least seconds between two writings of ordinary changes; 0 or less is ignored.
    float LocalInterval() const { return localInterval; }
    void SetLocalInterval(float seconds) { if (seconds > 0) localInterval = seconds; }

    void SaveToLocal();
    std::string ToJson() const;
    bool IsSameGame(std::string_view json) const;   // as the one here, whichever device wrote it
    // Puts the server's save in the place of this one, if all of it can be read; else nothing changes. A record that it lacks is
    // empty: "{}" is a fresh start.
    bool Replace(std::string_view json, uint64_t version);

    // Calls it unless that was done before in this installation.
    bool RunOnce(const std::function<void()>& callback);
    void ClearAll();                   // forgets everything that the game has stored on this device

private:
    void Created() override;
    void Step() override;

    void ReadFromLocal();
    std::string Write(AbsentTexts absent) const;
    template <class Work>
    void Uncounted(Work work);         // what it changes is no change of the save

    std::unique_ptr<StorageCommon> common;
    std::unique_ptr<StorageCook> cook;
    bool inited = false;
    uint64_t lastSavedLocalVersion = 0;
    float localInterval = 1;
    float LocalTickTime = 0;           // seconds since the last writing
    float refreshTick = 0, refreshInterval = 1;
};
