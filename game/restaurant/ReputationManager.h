// What each restaurant is known for, and the coins that it earns meanwhile.
#pragma once

#include "engine/core/Manager.h"

#include <map>

class ReputationModel;

class ReputationManager : public Manager<ReputationManager> {
public:
    ReputationManager();
    ~ReputationManager() override;

    void Init();                                            // the tables or the save are new
    void EnterWorld(int worldId);
    void OnChange();                                        // upgrades or furniture have changed
    ReputationModel* GetModel(int mapId);                   // null: nothing is known

private:
    std::map<int, std::unique_ptr<ReputationModel>> _ReputationModelDict;
};
