/*
 * Gives a view its tree, a new one through MakeTree or an existing one through BindRoot, and finds
 * the nodes in it. Find goes down a path with NodeAt, which asks ChildOf for one name at a time. A
 * missing node or component is logged and reported as false, so the caller decides what follows.
 */
#include "engine/ui/View.h"

#include "engine/core/Log.h"
#include "engine/ui/Template.h"

namespace {

// Keeps a node's name from before a <rename>.
class FormerName : public Component {
public:
    ColumnList Columns() const override;
    std::string name;
};
COMPONENT(FormerName)
COLUMNS(FormerName, name)

std::string_view Plain(std::string_view name) { return name.starts_with("__") || name.starts_with("**") ? name.substr(2) : name; }

// Each step searches all children before the next begins, so an exact name on the last child beats
// a former name on the first. Among equals the first child wins.
Node* ChildOf(const Node& node, std::string_view name) {
    auto first = [&](auto fits) {
        auto found = std::ranges::find_if(node.Children(), fits);
        return found == node.Children().end() ? nullptr : *found;
    };
    if (Node* exact = first([&](Node* child) { return child->Name() == name; })) return exact;
    auto wasCalled = [&](FormerName* former) { return former->name == name; };
    if (Node* renamed = first([&](Node* child) { return std::ranges::any_of(child->GetAll<FormerName>(), wasCalled); })) return renamed;
    return first([&](Node* child) { return Plain(child->Name()) == Plain(name); });
}

}  // namespace

Node* View::NodeAt(const Node& from, std::string_view path) {
    auto* at = const_cast<Node*>(&from);
    while (at && !path.empty()) {
        // Without a slash, find gives npos, which min turns into the rest of the path. "A/B" takes
        // "A", then "B".
        size_t end = std::min(path.find('/'), path.size());
        at = ChildOf(*at, path.substr(0, end));
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return at;
}

bool View::MakeTree(const char* path, Node* parent) {
    transform = Templates::Instance().Make(path, parent);
    return static_cast<bool>(transform);
}

bool View::DropTree() {
    std::exchange(transform, {})->Destroy();
    return false;
}

bool View::BindRoot(Node& root, bool resetPosition) {
    transform = &root;
    if (resetPosition) root.SetLocal({});
    return true;
}

bool View::Find(const Node& from, const char* path, Bound<Node>& node) {
    Node* found = NodeAt(from, path);
    node = found;
    if (!found) Log::Error("{}: node {} is missing", from.Path(), path);
    return found;
}

bool View::Lacks(const Node& node, const std::type_info& component) {
    Log::Error("{}: component {} is missing", node.Path(), ClassName(component));
    return false;
}
