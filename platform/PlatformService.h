// Base of everything that the phone does for the game. Each service is a small interface whose Desktop() makes the version for a desktop
// computer. A phone or a test can replace it with Use() for the current run.
#pragma once

#include "engine/core/PerRun.h"

#include <memory>

template <class Interface>
class PlatformService {
public:
    virtual ~PlatformService() = default;

    static Interface& Instance() { return **Current(); }
    static void Use(std::unique_ptr<Interface> service) { *Current() = std::move(service); }

private:
    static PerRun<std::unique_ptr<Interface>>& Current() {
        static PerRun<std::unique_ptr<Interface>> current{&Interface::Desktop};
        return current;
    }
};
