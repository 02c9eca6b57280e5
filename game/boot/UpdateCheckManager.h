// What the restaurant has to tell the player between levels, one thing at a time and only while nothing else is going on.
#pragma once

#include "engine/core/Manager.h"

enum class UpdateCheckType { none, deliver, deliverAnim, deliverGuide, reputation, decorateGuide };

class UpdateCheckManager : public Manager<UpdateCheckManager> {
public:
    void Add(UpdateCheckType type, std::function<void()> action);   // its turn lasts until EndCur
    void EndCur(UpdateCheckType type);
    void AddUpdateTime(float seconds);      // nothing begins for so long
};
