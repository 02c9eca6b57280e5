#pragma once

#include "engine/core/PerRun.h"

#include <functional>

// Whether this machine reaches any other, now: by cable or through the air. Who is there, only trying tells.
class Cable : public Service<Cable> {
public:
    Cable();
    std::function<bool()> plugged;                   // tests pull it
};
