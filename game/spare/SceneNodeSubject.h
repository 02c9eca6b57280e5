#pragma once

#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "game/core/EventBus.h"

// An event bus for the events of a single node.
class SceneNodeSubject : public Component, public EventBus {};

// The same through the node. A node without a bus is an error, which is logged.
namespace SceneNodeSubjectExtensions {

inline SceneNodeSubject* Find(Ref<Node> node) {
    SceneNodeSubject* subject = node ? node->Get<SceneNodeSubject>() : nullptr;
    if (!node) Log::Warning("An event for a node that does not exist");
    else if (!subject) Log::Warning("{} has no SceneNodeSubject", node->Path());
    return subject;
}

template <class Event>
[[nodiscard]] Subscription Subscribe(Ref<Node> node, std::function<void(const Event&)> handler) {
    SceneNodeSubject* subject = Find(node);
    return subject ? subject->Listen<Event>(std::move(handler)) : Subscription();
}

template <class Event>
bool Notification(Ref<Node> node, const Event& event) {
    SceneNodeSubject* subject = Find(node);
    return subject && subject->Raise(event);
}

}  // namespace SceneNodeSubjectExtensions
