// Shows a red dot while its key has one.
#pragma once

#include "engine/core/Component.h"

class RedPointController : public Component {
public:
    void SetData(const std::string& key);                   // right after it was made
};
