// A pool for a single owner, such as a chat whose entries come and go. Keeps nodes by the path of their template, a limited number each.
#pragma once

#include "engine/core/Node.h"

#include <string>
#include <unordered_map>
#include <vector>

class SimpleSceneNodePool {
public:
    explicit SimpleSceneNodePool(Node& root) : root(root) {}   // the parent of free nodes

    // Returns the node released last, or a new one. Without a path, or if there is no such template, it is an empty node.
    Node& Create(const std::string& path = {});
    // Returns true if the node was destroyed: because there were enough, it was hidden, or it isn't from this pool.
    bool Release(Ref<Node> node);

    // A released node is kept while fewer than `free` are free or fewer than `total` exist.
    void SetCapacity(const std::string& path, int free, int total);
    // Destroys the free nodes; those in use no longer belong to the pool.
    void Clear(const std::string& path = {});
    void ClearAll();

private:
    struct SharePool {
        int freeCapacity = 10, totalCapacity = 15;
        std::vector<Ref<Node>> all, free;
    };
    Ref<Node> root;
    std::unordered_map<std::string, SharePool> sharePoolDict;
};
