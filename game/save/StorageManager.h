// Owns the player's save. Features change its records in place; whatever changes is on the disk about a second later and on
// the server soon after, and no damaged copy ever replaces a good one.
//
//     auto& cook = StorageManager::Instance().GetStorage<StorageCook>();
//     cook.Energy -= 1;
#pragma once

#include "engine/core/Manager.h"

struct StorageCommon;
struct StorageCook;

class StorageManager : public Manager<StorageManager> {
public:
    StorageManager();
    ~StorageManager() override;

    void Init();                                     // loads the save; later calls do nothing
    bool Inited() const { return inited; }

    // StorageCommon or StorageCook. The records stay where they are for the whole run, whatever is loaded into them.
    template <class T>
    T& GetStorage() {
        Init();
        if constexpr (std::is_same_v<T, StorageCommon>) return *common;
        else return static_cast<T&>(*cook);
    }

    uint64_t LocalVersion = 0;                       // goes up with every change
    bool SyncForce = false;                          // write in the next frame
    bool SyncForceRemote = false;                    // upload as soon as possible

    void SaveToLocal();
    std::string ToJson() const;

    // Runs the callback unless one ran before in this installation.
    bool RunOnce(const std::function<void()>& callback);
    void ClearAll();                                 // forgets everything, as if newly installed

private:
    enum class Loaded { Nothing, Partly, Whole };

    void Created() override;
    void Step() override;
    void ReadFromLocal();
    Loaded FromJson(std::string_view json);
    void Clear();

    std::unique_ptr<StorageCommon> common;
    std::unique_ptr<StorageCook> cook;
    bool inited = false;
    uint64_t lastSavedLocalVersion = 0;
    float LocalTickTime = 0;                         // seconds since the last write
    float refreshTick = 0, refreshInterval = 1;      // of what StorageCommon says of the device
};
