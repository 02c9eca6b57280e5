#pragma once

#include "engine/core/Component.h"

// Marks the node of a scene that carries components of the services; it has nothing to do itself.
class SDKManager : public Component {};
