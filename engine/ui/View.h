// The base of the classes that tools/viewgen makes from templates: each finds the nodes that its controller uses.
#pragma once

#include "engine/core/Node.h"

class View {
public:
    Node* transform = nullptr;

protected:
    // False and a log line when the node is missing: content can be older than the program.
    bool Find(Node& from, const char* path, Node*& node);
    template <class T>
    bool Take(Node* node, T*& member) {
        member = node ? node->Get<T>() : nullptr;
        return member || !node || Lacks(*node, typeid(T));
    }
    void Begin(Node& root, bool resetPosition);

private:
    static bool Lacks(const Node& node, const std::type_info& component);
};
