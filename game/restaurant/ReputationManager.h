// The reputation of each restaurant, and the coins that it earns by itself.
#pragma once

#include "engine/core/Manager.h"

#include <map>

class ReputationModel;

class ReputationManager : public Manager<ReputationManager> {
public:
    ReputationManager();
    ~ReputationManager() override;

    void Init();                                            // called while loading, since the tables or the save may be new
    void EnterWorld(int worldId);
    void OnChange();                                        // called when upgrades or furniture have changed
    ReputationModel* GetModel(int mapId);                   // null if the restaurant has no table for it

private:
    std::map<int, std::unique_ptr<ReputationModel>> reputationModelDict;
};
