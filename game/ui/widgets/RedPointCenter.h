// The red dots that mark something new. Their keys form a tree, to which all features add leaves: "mailbox.friend" also shows at "mailbox".
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"

class RedPointCenter : public Manager<RedPointCenter> {
public:
    void Set(const std::string& key, int value);            // of a leaf; 0 = no dot
    int Get(const std::string& key) const;                  // for a branch, the sum of its leaves

private:
    OrderedMap<std::string, int> redPointCfgs;              // the leaves
};

struct RedPointEvent {
    std::string Key;                                        // the leaf that has changed
};
