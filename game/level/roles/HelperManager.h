// The helpers beside the chef. There are two places, so that one can walk out while the next one comes in.
#pragma once

#include "engine/core/Manager.h"

#include <map>
#include <string>

class BaseComponent;
class HelperComponent;

class HelperManager : public Manager<HelperManager> {
public:
    // -- The kitchen calls these
    void Init(Node& mainNode, Node& secondNode, Node& moveZone, const std::map<std::string, Node*>& seats);
    void AddZonePointOfArea(const std::string& areaName, int point);
    void Tick(float seconds);
    void Pause();
    void Resume();
    Ref<Node> HandRoot;
    Ref<BaseComponent> Start, End;                   // where helpers go to leave, and to arrive

    // -- The level
    void Enter(const std::string& helperId);         // "0": the house's own; "-1": nobody; else a guild member
    void Exit();
    void Switch() { std::swap(main, second); }       // swaps the working helper and the leaving one
    void AddTask(BaseComponent& place);              // after the chef was there
    void Reset();
    void PlayActionOnce(const std::string& action);

    HelperComponent* Main() const;                   // null when nobody helps
    int LastPlayerId = -1;                           // a guild member's player id; 0: the house's own helper, -1: nobody

private:
    template <class Action>
    void Each(Action action);

    Ref<HelperComponent> main, second;
    std::string lastDress;
};
