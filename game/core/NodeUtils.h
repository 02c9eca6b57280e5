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

inline void RemoveAllChildren(Ref<Node> node) {
    if (!node) return;
    std::vector<Node*> children = node->Children();
    for (Node* child : children) child->Destroy();
}

}  // namespace SceneNodeVisitor
