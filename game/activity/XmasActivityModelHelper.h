// The way to the Christmas bell event's own scene.
#pragma once

#include "engine/core/Manager.h"

class XmasActivityModelHelper : public Manager<XmasActivityModelHelper> {
public:
    void EnterBellActivityScene(bool openLevelStart);
    void PreloadBellActivitySceneResources();
    void CreateBellActivityScene();
};
