// What the chef says between levels.
#pragma once

#include "engine/core/Manager.h"

class MasterTalkManager : public Manager<MasterTalkManager> {
public:
    void StartTalk();
    void StopTalk();
};
