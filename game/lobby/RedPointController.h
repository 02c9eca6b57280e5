// Shows a red dot while its key has one. It may lie on a node that is hidden now.
#pragma once

#include "engine/core/Component.h"

class RedPointController : public Component {
public:
    void SetData(const std::string& key);                   // right after it was made

private:
    Subscription changes;
};
