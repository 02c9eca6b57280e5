#include "engine/ui/View.h"

#include "engine/core/Log.h"
#include "engine/ui/Template.h"

bool View::MakeTree(const char* path, Node* parent) {
    transform = Templates::Instance().Make(path, parent);
    return transform;
}

bool View::DropTree() {
    std::exchange(transform, nullptr)->Destroy();
    return false;
}

void View::Begin(Node& root, bool resetPosition) {
    transform = &root;
    if (resetPosition) root.SetLocal({});
}

bool View::Find(Node& from, const char* path, Node*& node) {
    node = from.Find(path);
    if (!node) Log::Error("{} lacks its node {}", from.Path(), path);
    return node;
}

bool View::Lacks(const Node& node, const std::type_info& component) {
    Log::Error("{} lacks its {}", node.Path(), ClassName(component));
    return false;
}
