// What a guide outside levels points at, and what follows.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"
#include "game/guide/tutorial/GuideStepEnum.h"

#include <functional>

class Node;

enum class GuideArrowType { None, Finger, RightArrow, BottomArrow, LeftArrow, TopArrow };

struct WorldGuideData {
    GuideStepEnum step = GuideStepEnum::None;
    int subStep = 0;
    Ref<Node> target;
    std::function<void()> callback;          // the player did it
    std::function<void()> callbackOutside;   // the player tapped elsewhere, or it took too long
    int tutorialId = -1;                     // what is said to it
    bool isSave = true;                      // once is enough
    bool forceGuide = true;                  // no tap elsewhere counts
    bool fullClick = false;                  // any tap will do
    bool enableClick = true;                 // false: it ends by itself
    float maxWaitTime = 99999, autoClickTime = -1;   // seconds

    // How it looks
    bool showMask = true, hasCircle = false, isOval = false;
    bool showArrow = true, showAwardTag = false;
    GuideArrowType ArrowType = GuideArrowType::Finger;
    float radiusScale = 1, radiusOffset = 0;
    Vec2 addpos, arrowOffset;
};
