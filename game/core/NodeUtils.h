// Small steps on nodes that may be gone already; then nothing happens.
#pragma once

#include "engine/core/Node.h"

namespace ExtendMethods {

inline void SafeActive(Ref<Node> node, bool active) {
    if (node) node->SetActive(active);
}

// The T of the node at `path` below `node`, or of the node itself without a path; added when it lacks one.
template <class T>
T* GetComponentDefault(Ref<Node> node, std::string_view path = {}) {
    Node* found = node && !path.empty() ? node->Find(path) : node.Get();
    return found ? &found->GetOrAdd<T>() : nullptr;
}

}  // namespace ExtendMethods

namespace SceneNodeVisitor {

// All that is below `node`, each before its own children.
template <class Action>
void VisitChildren(Ref<Node> node, const Action& action) {
    if (!node) return;
    std::vector<Node*> children = node->Children();
    for (Ref<Node> child : children) {
        if (child) action(*child);
        VisitChildren(child, action);
    }
}

inline std::vector<Node*> FindChildren(Ref<Node> node, std::string_view name) {
    std::vector<Node*> found;
    VisitChildren(node, [&](Node& child) {
        if (child.Name() == name) found.push_back(&child);
    });
    return found;
}

inline void RemoveAllChildren(Ref<Node> node) {
    if (!node) return;
    std::vector<Node*> children = node->Children();
    for (Node* child : children) child->Destroy();
}

}  // namespace SceneNodeVisitor
