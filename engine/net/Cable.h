#pragma once

#include "engine/core/PerRun.h"

#include <functional>

// Whether this machine is connected to any network at present. That doesn't mean that a server can be reached.
class Cable : public Service<Cable> {
public:
    Cable();
    std::function<bool()> plugged;                   // tests replace it
};
