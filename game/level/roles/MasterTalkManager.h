// What the chef says between levels: now and then a line, and after some of them another.
#pragma once

#include "engine/core/Manager.h"

struct ProtagonistTalkConfig;

class MasterTalkManager : public Manager<MasterTalkManager> {
public:
    void StartTalk();
    void StopTalk();
    bool Speaks() const { return isShow; }           // right now

protected:
    void Step() override;

private:
    void StartShow();
    void StopShow();

    bool talking = false, isShow = false;
    float elapsed = 0;                               // seconds since he has begun or ended a line
    std::vector<const ProtagonistTalkConfig*> randomConfigList;
    const ProtagonistTalkConfig* curTalkConfig = nullptr;
};
