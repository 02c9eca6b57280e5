// What the restaurant has to tell the player between levels, one thing at a time and only while nothing else is going on.
#pragma once

#include "engine/core/Manager.h"

#include <deque>

enum class UpdateCheckType { none, deliver, deliverAnim, deliverGuide, reputation, letter, prize };

class UpdateCheckManager : public Manager<UpdateCheckManager> {
public:
    // `action` has its turn until EndCur. If the player leaves the restaurant before that, it is called again.
    void Add(UpdateCheckType type, std::function<void()> action) { waiting.push_back({type, std::move(action)}); }
    void EndCur(UpdateCheckType type);      // ignored when another one has its turn
    void AddUpdateTime(float seconds) { updateTime += seconds; }   // delays whatever comes next
    void Forget();                          // called for another save, which has its own news
    bool IsQueued(UpdateCheckType type) const;
    bool ShowsDelivery() const;             // the player is unpacking something, and it then appears in the restaurant
    static bool IsBeforeLevel();            // a level is about to begin: no time to show the player around the restaurant

private:
    struct UpdateCheckData {
        UpdateCheckType type;
        std::function<void()> action;
    };

    void Created() override;
    void Step() override;
    static bool CanCheck();

    std::deque<UpdateCheckData> waiting;    // the first one may have its turn
    bool running = false;
    float updateTime = 0;
};
