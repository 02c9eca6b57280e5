#include "engine/core/Manager.h"

static Component* FindBelow(const Node& node, bool (*is)(const Component&)) {
    for (Component* component : node.Components())
        if (component->Alive() && is(*component)) return component;
    for (const Node* child : node.Children())
        if (Component* found = FindBelow(*child, is)) return found;
    return nullptr;
}

Component& SingletonHolder::Get(const Kind& kind) {
    Component*& held = *instance;
    // While the run ends, the old instance is returned even if destroyed.
    if (held && (held->Alive() || Scene::Instance().Ending())) return *held;
    held = nullptr;
    for (const Node* root : Scene::Instance().Roots())
        if (!held) held = FindBelow(*root, kind.is);
    if (held) return *held;
    Node& node = Scene::Instance().Make(ClassName(kind.type) + " (Singleton)");
    node.KeepAcrossScenes();
    // Stored before any hook runs, since hooks may ask for the instance.
    node.Add(kind.make, [&](Component& made) { held = &made; });
    kind.made(*held);
    return *held;
}

void SingletonHolder::Forget(const Component& ended) {
    if (*instance == &ended) *instance = nullptr;
}
