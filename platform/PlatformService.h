// The base of what the phone does for the game: each service is a small interface whose Desktop() makes the answer of a machine
// that is no phone. Another answer, of a phone or of a test, takes its place for the run.
#pragma once

#include "engine/core/PerRun.h"

#include <memory>

template <class Interface>
class PlatformService {
public:
    virtual ~PlatformService() = default;

    static Interface& Instance() { return **Used(); }
    static void Use(std::unique_ptr<Interface> service) { *Used() = std::move(service); }

private:
    static PerRun<std::unique_ptr<Interface>>& Used() {
        static PerRun<std::unique_ptr<Interface>> used{&Interface::Desktop};
        return used;
    }
};
