#pragma once

#include "engine/core/Component.h"
#include "game/core/EventBus.h"

// An event bus of one node, for those who deal with that node alone.
class SceneNodeSubject : public Component, public EventBus {};
