// The red dots that tell of something new. Their keys are a tree: "mailbox.friend" also shows at "mailbox".
#pragma once

#include "engine/core/Manager.h"

class RedPointCenter : public Manager<RedPointCenter> {
public:
    void Init();
    void Set(const std::string& key, int value);            // of a leaf; 0 = no dot
    int Get(const std::string& key) const;
};

struct RedPointEvent {
    std::string Key;
    int Value = 0;
};
