#pragma once

#include "engine/core/Manager.h"

#include <string>

// Asks for the advertising id when it is created, which should be early: the first sign-in sends it.
class SystemInformation : public Manager<SystemInformation> {
public:
    std::string ADID;   // empty until it is known

private:
    void Created() override;
};
