#pragma once

#include "engine/core/Component.h"

// Marks the node of a scene that holds the components of the services; does nothing itself.
class SDKManager : public Component {};
