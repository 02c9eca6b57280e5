// All nodes of the running game, and the steps of their components.
#pragma once

#include "engine/core/Node.h"
#include "engine/core/PerRun.h"

#include <functional>
#include <map>

class Scene : public Service<Scene> {
public:
    // Makes a top-level node, or a child of `parent`. Components step anywhere, but only nodes below a canvas are drawn.
    Node& Make(std::string name, Node* parent = nullptr);
    const std::vector<Node*>& Roots() const { return roots; }

    Node* Find(std::string_view name) const;        // the first of that name anywhere, depth first
    template <class T>
    T* FindFirst() const {
        for (Node* root : roots)
            if (T* found = root->GetBelow<T>()) return found;
        return nullptr;
    }

    // Scenes have a name and a function that makes them. Load destroys all nodes but the kept ones, then calls that function.
    void AddScene(std::string name, std::function<void()> make) { scenes[std::move(name)] = std::move(make); }
    void Load(const std::string& name);

    // Changes whenever nodes or components are added, removed, switched on or off, or put elsewhere in the tree: what was derived from the
    // tree is then stale. A node's position doesn't count.
    uint32_t StructureVersion() const { return structure; }
    void StructureChanged() { ++structure; }

    // -- For the engine itself
    void RunSteps();                                // calls Started where it is due, then Step
    void RunLateSteps();                            // calls Started where it is due, then LateStep
    void RunStarts();                               // calls Started where it is due
    void Clean();                                   // the same, then frees the memory of what was destroyed
    void TellAll(const std::function<void(Component&)>& hook);   // calls it for all components of active nodes
    void DestroyAll();                              // at the end of the run: all hooks, then all memory
    bool Ending() const { return ending; }
    int NodeCount() const { return nodeCount; }

private:
    friend class Node;
    friend class Component;

    void Queue(Component& component);
    template <bool late>
    void Walk(std::vector<Component*>& list);
    void Join(std::vector<Component*>& list, std::vector<Component*>& joining);

    std::vector<Node*> roots;
    std::vector<Component*> starting, steps, lateSteps, joiningSteps, joiningLate;
    std::vector<Node*> doomed;
    std::vector<Component*> doomedComponents;
    std::map<std::string, std::function<void()>> scenes;
    uint32_t structure = 0;
    int nodeCount = 0;
    bool ending = false;
    uint64_t serial = 0;
};
