#pragma once

#include "engine/core/Manager.h"

#include <string>

// Asks for the advertising id when it is created, which should be early: the first login copies it into the save.
class SystemInformation : public Manager<SystemInformation> {
public:
    std::string ADID;   // empty until it is known, and if there is none

private:
    void Created() override;
};
