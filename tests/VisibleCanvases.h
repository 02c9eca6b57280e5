// What is being drawn now, for the failure message of a test that is stuck: " UIRoot/Windows/MainUI UIRoot/Windows/Notice".
#pragma once

#include "engine/core/Scene.h"
#include "engine/draw/Canvas.h"

inline std::string VisibleCanvases() {
    std::string names;
    for (Node* root : Scene::Instance().Roots())
        for (Canvas* canvas : root->GetAllBelow<Canvas>(false)) names += " " + canvas->Owner().Path();
    return names;
}
