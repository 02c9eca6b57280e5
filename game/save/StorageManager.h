// Owns the player's save. Features change its records in place; what they change is on the disk about a second later and on
// the server soon after, and no damaged copy ever takes the place of a good one.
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

    void Init();                                // loads the save, which its first use does too
    bool Inited() const { return inited; }

    // StorageCommon or StorageCook. They stay where they are for the whole run, whatever is loaded into them.
    template <class T>
    T& GetStorage() {
        Init();
        if constexpr (std::is_same_v<T, StorageCommon>) return *common;
        else return static_cast<T&>(*cook);
    }

    uint64_t LocalVersion = 0;                  // rises with every change
    uint64_t RemoteVersionACK = 0;              // the newest version that the server is known to have
    uint64_t RemoteVersionSYN = 0;              // sent after it, without an answer so far
    bool SyncForce = false;                     // write in the next frame
    bool SyncForceRemote = false;               // upload as soon as it can be
    void SaveToLocal();
    std::string ToJson() const;

    // Calls it unless that was done before in this installation.
    bool RunOnce(const std::function<void()>& callback);

private:
    enum class Loaded { Nothing, Partly, Whole };

    void Created() override;
    void Step() override;

    void ReadFromLocal();
    Loaded FromJson(std::string_view json);
    std::string WriteRecords(AbsentTexts absent) const;
    template <class Work>
    void Uncounted(Work work);                  // what it changes is no change of the save

    std::unique_ptr<StorageCommon> common;
    std::unique_ptr<StorageCook> cook;
    bool inited = false;
    uint64_t lastSavedLocalVersion = 0;
    float LocalTickTime = 0;                    // since the last write, in seconds
    float refreshTick = 0, refreshInterval = 1;
};
