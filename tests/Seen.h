// What is drawn at the moment, for the words of a test that does not get on: " UIRoot/Windows/MainUI UIRoot/Windows/Notice".
#pragma once

#include "engine/core/Scene.h"
#include "engine/draw/Canvas.h"

inline std::string Seen() {
    std::string names;
    for (Node* root : Scene::Instance().Roots())
        for (Canvas* canvas : root->GetAllBelow<Canvas>(false)) names += " " + canvas->Owner().Path();
    return names;
}
