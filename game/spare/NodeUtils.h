// Small helpers for nodes that may no longer exist; they do nothing then. A component can be passed in place of its node.
#pragma once

#include "engine/core/Node.h"

inline Node* NodeOf(Ref<Node> node) { return node.Get(); }
inline Node* NodeOf(Ref<Component> component) { return component ? &component->Owner() : nullptr; }

namespace SceneNodeComponentExtensions {

template <class T, class Place>
T* SafeGetComponent(Place&& place) {
    Node* node = NodeOf(place);
    return node ? node->Get<T>() : nullptr;
}

template <class T, class Place>
T* GetOrCreateComponent(Place&& place) {
    Node* node = NodeOf(place);
    return node ? &node->GetOrAdd<T>() : nullptr;
}

}  // namespace SceneNodeComponentExtensions

namespace ExtendMethods {

template <class Place>
void SafeActive(Place&& place, bool active) {
    if (Node* node = NodeOf(place)) node->SetActive(active);
}

// The component T of the node at `path` below.
template <class T, class Place>
T* GetComponent(Place&& place, std::string_view path) {
    Node* node = NodeOf(place);
    return node ? SceneNodeComponentExtensions::SafeGetComponent<T>(node->Find(path)) : nullptr;
}

// The same, or of the node itself without a path. Adds the component if it is missing.
template <class T, class Place>
T* GetComponentDefault(Place&& place, std::string_view path = {}) {
    Node* node = NodeOf(place);
    return SceneNodeComponentExtensions::GetOrCreateComponent<T>(node && !path.empty() ? node->Find(path) : node);
}

}  // namespace ExtendMethods

// Visits all nodes below a node, parents before their children. The node itself isn't included.
namespace SceneNodeVisitor {

template <class Place, class Action>
void VisitChildren(Place&& place, const Action& action) {
    Node* node = NodeOf(place);
    if (!node) return;
    std::vector<Node*> children = node->Children();
    for (Ref<Node> child : children) {
        if (child) action(*child);
        VisitChildren(child, action);
    }
}

template <class Place, class Condition>
std::vector<Node*> FindChildrenInCondition(Place&& place, const Condition& condition) {
    std::vector<Node*> found;
    VisitChildren(place, [&](Node& child) {
        if (condition(child)) found.push_back(&child);
    });
    return found;
}

template <class Place>
std::vector<Node*> FindChildren(Place&& place, std::string_view name) {
    return FindChildrenInCondition(place, [name](Node& child) { return child.Name() == name; });
}

template <class Place, class Condition>
Node* FindChildInCondition(Place&& place, const Condition& condition) {
    Node* node = NodeOf(place);
    if (!node) return nullptr;
    for (Node* child : node->Children()) {
        Node* found = condition(*child) ? child : FindChildInCondition(child, condition);
        if (found) return found;
    }
    return nullptr;
}

template <class Place>
Node* FindChild(Place&& place, std::string_view name) {
    Node* node = NodeOf(place);
    return node ? node->FindBelow(name) : nullptr;
}

template <class T, class Place>
T* FindComponentInChildren(Place&& place) {
    Node* found = FindChildInCondition(place, [](Node& child) { return child.Get<T>() != nullptr; });
    return found ? found->Get<T>() : nullptr;
}

template <class Place>
void RemoveAllChildren(Place&& place) {
    Node* node = NodeOf(place);
    if (!node) return;
    std::vector<Node*> children = node->Children();
    for (Ref<Node> child : children)
        if (child) child->Destroy();
}

}  // namespace SceneNodeVisitor

namespace TransformExtension {

// Resets position, rotation and scale.
void Reset(Ref<Node> node);
// Changes the parent but not the place on the screen; with `reset`, calls Reset afterwards.
void ChangeParent(Ref<Node> node, Node* parent, bool reset);
void ChangeParent(Ref<Node> node, Node* parent, Vec2 local);

}  // namespace TransformExtension

namespace SceneNodeInstantiate {

// A top-level copy. Null if `source` no longer exists.
Node* Instantiate(Ref<Node> source);
Node* Instantiate(Ref<Node> source, Vec2 local, float rotation);

}  // namespace SceneNodeInstantiate

namespace Utils {

// Rounds the rotation to the nearest quarter turn; halves are rounded down.
void AmendBuildingRotation(Node& node);

}  // namespace Utils
