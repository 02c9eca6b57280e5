// The tables of clothes.
#pragma once

#include "engine/core/Manager.h"

struct PartConfig;
struct SetConfig;

class DollConfigManager : public Manager<DollConfigManager> {
public:
    void InitConfig();
    const PartConfig* GetPartConfig(int partId) const;      // null when there is none
    const SetConfig* GetSetConfig(int suitId) const;
};
