// The base of the classes that tools/viewgen makes from templates: each finds the nodes that its controller uses. That of
// UI/Demo/Dish.xml stands in "views/DishView.h":
//
//     DishView dish;
//     if (!dish.Make(list)) return;             // a new tree; FindChildren(node) takes one that stands already
//     dish.NameTextText->SetText("Burger");     // the Label of the node "__NameText"
#pragma once

#include "engine/core/Node.h"

class View {
public:
    Node* transform = nullptr;

protected:
    bool MakeTree(const char* path, Node* parent);
    bool DropTree();                             // returns false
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
