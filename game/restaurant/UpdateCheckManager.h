// What the restaurant has to tell the player between levels, one thing at a time and only while nothing else is going on.
#pragma once

#include "engine/core/Manager.h"

#include <deque>

enum class UpdateCheckType { none, deliver, deliverAnim, deliverGuide, reputation, letter, prize };

class UpdateCheckManager : public Manager<UpdateCheckManager> {
public:
    // Its turn lasts until EndCur. When the restaurant is left before that, it comes again.
    void Add(UpdateCheckType type, std::function<void()> action) { waiting.push_back({type, std::move(action)}); }
    void EndCur(UpdateCheckType type);      // ignored when another one has its turn
    void AddUpdateTime(float seconds) { UpdateTime += seconds; }   // nothing begins for so long
    void Forget();                          // another save has come, with news of its own
    bool Awaits(UpdateCheckType type) const;

private:
    struct UpdateCheckData {
        UpdateCheckType type;
        std::function<void()> action;
    };

    void Step() override;
    static bool CanCheck();

    std::deque<UpdateCheckData> waiting;    // the first one may have its turn
    bool running = false;
    float UpdateTime = 0;
};
