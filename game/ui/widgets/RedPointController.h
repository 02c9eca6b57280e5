// Shows its node, a red dot, while the key has one. The node may be hidden at first.
#pragma once

#include "engine/core/Component.h"

class RedPointController : public Component {
public:
    void SetData(const std::string& key);                   // call right after the component is made

private:
    Subscription changes;
};
