// The dining hall, which lives between levels.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Manager.h"

struct DiningGuest {
    std::string avatar;
    Vec2 place;                                      // in the world
};

class Dining : public Manager<Dining> {
public:
    void PrepareFood(int mapId);
    void Prepare(int worldId, int mapId, const std::string& mapRoot);
    void OnUpdate(float seconds);
    void ClearData();                                // the restaurant is left
    void EnterDining(const std::vector<DiningGuest>& guests);    // those who were served go on eating
    void Suspend();
    void Resume();

    Signal<> OnUserPress;                            // a tap on the hall, while checkPress is set
    bool checkPress = false;
    bool isRefresh = false;                          // new guests may come
};
