// What the chef says between levels: a line now and then, and after some lines a second one.
#pragma once

#include "engine/core/Manager.h"

struct ProtagonistTalkConfig;

class MasterTalkManager : public Manager<MasterTalkManager> {
public:
    void StartTalk();
    void StopTalk();
    bool IsSpeaking() const { return isShow; }       // right now

protected:
    void Step() override;

private:
    void StartShow();
    void StopShow();

    bool talking = false, isShow = false;
    float elapsed = 0;                               // seconds since the last line began or ended
    std::vector<const ProtagonistTalkConfig*> randomConfigList;
    const ProtagonistTalkConfig* curTalkConfig = nullptr;
};
