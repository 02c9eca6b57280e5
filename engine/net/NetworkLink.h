#pragma once

#include "engine/core/PerRun.h"

#include <functional>

// Whether this machine is connected to any network at present. That doesn't mean that a server can be reached.
class NetworkLink : public Service<NetworkLink> {
public:
    NetworkLink();
    std::function<bool()> isConnected;               // tests replace it
};
