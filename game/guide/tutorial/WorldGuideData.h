// What a guide outside levels points at, and what follows.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"
#include "game/config/GuideArrowType.h"
#include "game/guide/tutorial/GuideStepEnum.h"

#include <functional>

class Node;

struct WorldGuideData {
    GuideStepEnum step = GuideStepEnum::None;
    int subStep = 0;
    Ref<Node> target;
    std::function<void()> callback;          // the player has done it
    std::function<void()> callbackOutside;   // the player tapped elsewhere, or it took too long
    int tutorialId = -1;                     // the text: a row of game.table/tutorial.json
    bool isSave = true;                      // saved as finished, so it comes only once
    bool forceGuide = true;                  // taps elsewhere are ignored
    bool fullClick = false;                  // a tap anywhere counts as done
    bool enableClick = true;                 // false: taps don't end it
    float maxWaitTime = 99999, autoClickTime = -1;   // seconds

    // How it looks
    bool showMask = true, hasCircle = false, isOval = false;
    bool showArrow = true, showAwardTag = false;
    GuideArrowType ArrowType = GuideArrowType::Finger;
    float radiusScale = 1, radiusOffset = 0;
    Vec2 addpos, arrowOffset;
};
