// Finds what a guide or hint points at, as a player would see it.
#pragma once

#include "engine/Engine.h"
#include "engine/core/Scene.h"
#include "engine/draw/Screen.h"
#include "game/guide/tutorial/GuideArrow.h"
#include "game/guide/tutorial/GuideMask.h"

// The middle of the hole, in pixels; none while no guide takes taps. A payment sheet over it takes them all.
inline std::optional<Vec2> GuideHole() {
    Node* screen = Scene::Instance().Find("UIRoot");
    if (!screen || Engine::Current().Covered()) return {};
    for (GuideMask* mask : screen->GetAllBelow<GuideMask>(false))
        if (mask->TakesTaps()) return Screen::Instance().FromNode(mask->Owner(), mask->Center());
    return {};
}

// The same, or the tip of a hint's finger, which takes no taps.
inline std::optional<Vec2> PointedAt() {
    if (std::optional<Vec2> hole = GuideHole()) return hole;
    Node* screen = Scene::Instance().Find("UIRoot");
    GuideArrow* finger = screen ? screen->GetBelow<GuideArrow>(false) : nullptr;
    return finger ? std::optional(Screen::Instance().FromNode(finger->Owner(), {})) : std::nullopt;
}
