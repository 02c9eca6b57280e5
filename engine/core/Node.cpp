#include "engine/core/Node.h"

#include "engine/core/Log.h"
#include "engine/core/Scene.h"

Node::~Node() {
    for (Component* component : components) delete component;
    for (Node* child : children) delete child;
    --Scene::Instance().nodeCount;
}

std::string Node::Path() const { return parent ? parent->Path() + "/" + name : name; }

// ---- Tree

Node& Node::MakeDetached(std::string name) {
    ++Scene::Instance().nodeCount;
    return *new Node(std::move(name));
}

Node* Node::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children[index] : nullptr;
}

Node& Node::Make(std::string childName) { return Scene::Instance().Make(std::move(childName), this); }

int Node::Index() const {
    const auto& siblings = parent ? parent->children : Scene::Instance().roots;
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetIndex(int index) {
    auto& siblings = parent ? parent->children : Scene::Instance().roots;
    auto from = std::find(siblings.begin(), siblings.end(), this);
    if (from == siblings.end()) return;
    siblings.erase(from);
    siblings.insert(siblings.begin() + std::clamp<int>(index, 0, static_cast<int>(siblings.size())), this);
    Scene::Instance().StructureChanged();
    if (parent) parent->Tell(&Component::ChildrenChanged);
}

bool Node::IsBelow(const Node& other) const {
    for (const Node* at = this; at; at = at->parent)
        if (at == &other) return true;
    return false;
}

void Node::Link(Node* newParent) {
    parent = newParent;
    auto& siblings = parent ? parent->children : Scene::Instance().roots;
    siblings.push_back(this);
    std::vector<Ref<Component>> unfinished;          // Create settles them, after their Created hook
    PropagateActive(!parent || parent->activeInTree, unfinished);
    Scene::Instance().StructureChanged();
    Resize();
    if (!parent) return;
    if (!parent->Alive()) Destroy();   // nothing new can live below a destroyed node
    else parent->Tell(&Component::ChildrenChanged);
}

void Node::Unlink() {
    auto& siblings = parent ? parent->children : Scene::Instance().roots;
    std::erase(siblings, this);
    Scene::Instance().StructureChanged();
}

void Node::SetParent(Node* newParent, bool keepWorld) {
    if (newParent == parent || !Alive()) return;
    for (Node* at = this; at; at = at->parent)
        if (at->dying) return;   // a node that is being destroyed with its tree can't leave it any more
    if (newParent && newParent->IsBelow(*this)) {
        Log::Error("\"{}\" cannot move below itself", Path());
        return;
    }
    if (keepWorld) {   // the look of a press or shake must not become part of its scale
        SetPressFactor(1);
        SetShakeFactor({1, 1});
    }
    Matrix before = ToWorld();
    Ref<Node> old = parent;
    Unlink();
    parent = newParent;
    auto& siblings = parent ? parent->children : Scene::Instance().roots;
    siblings.push_back(this);
    // Flags, sizes and placements are all up to date before the first hook runs.
    std::vector<Ref<Component>> switched;
    std::vector<Ref<Node>> resized;
    PropagateActive(!parent || parent->activeInTree, switched);
    PropagateSize(resized);
    if (keepWorld) {
        Matrix above, local = before;
        if (parent && parent->ToWorld().Invert(above)) local = above * before;
        Vec2 sizes{local.x.Length(), local.y.Length()};
        bool turnedOver = local.Area() < 0;
        Vec2 along = turnedOver ? -local.x : local.x;
        scale = sizes;
        mirrored = turnedOver;
        SetRotation(std::atan2(along.y, along.x) * 57.2957795f);
        SetLocal(local.origin);
    }
    SettleAll(switched);
    TellResized(resized);
    TellAll(GetAllBelow<Component>(), &Component::ParentChanged);
    if (old) old->Tell(&Component::ChildrenChanged);
    if (newParent && newParent->Alive()) newParent->Tell(&Component::ChildrenChanged);
    if (parent && !parent->Alive()) Destroy();
}

void Node::AddChild(Node& child) {
    child.SetParent(this);
    child.SetLocal({});
    child.SetRotation(0);
    child.SetScale(1);
}

void Node::KeepAcrossScenes() {
    Node* root = this;
    while (root->parent) root = root->parent;
    root->kept = true;
}

// ---- Active

void Node::PropagateActive(bool above, std::vector<Ref<Component>>& changed) {
    bool now = above && active;
    if (now == activeInTree) return;
    activeInTree = now;
    for (Component* component : components) {
        if (!now) {
            component->StopAll();
            component->nodeWasInactive = true;
        }
        changed.emplace_back(component);
    }
    for (Node* child : children) child->PropagateActive(now, changed);
}

void Node::SettleAll(std::vector<Ref<Component>>& changed) {
    for (const Ref<Component>& component : changed)
        if (component) component->Settle();
}

void Node::SetActive(bool value) {
    if (active == value) return;
    active = value;
    // All flags below change before the first hook runs, so that hooks never see a half-changed tree.
    std::vector<Ref<Component>> changed;
    PropagateActive(!parent || parent->activeInTree, changed);
    Scene::Instance().StructureChanged();
    SettleAll(changed);
    if (parent && parent->watching) parent->Tell(&Component::ChildResized);
}

void Node::SetShown(bool value) {
    if (shown == value) return;
    shown = value;
    Scene::Instance().StructureChanged();
}

// ---- Look-ups

Node* Node::Find(std::string_view path) const {
    const Node* at = this;
    while (!path.empty()) {
        size_t end = path.find('/');
        std::string_view part = path.substr(0, end);
        path = end == path.npos ? "" : path.substr(end + 1);
        if (part.empty()) continue;
        auto found = std::find_if(at->children.begin(), at->children.end(), [&](Node* child) { return child->name == part; });
        if (found == at->children.end()) return nullptr;
        at = *found;
    }
    return const_cast<Node*>(at);
}

Node* Node::FindBelow(std::string_view wanted) const {
    for (Node* child : children) {
        if (child->name == wanted) return child;
        if (Node* found = child->FindBelow(wanted)) return found;
    }
    return nullptr;
}

// ---- Components

Component& Node::AddUnfinished(Component* (*make)()) {
    Component* component = make();
    component->node = this;
    component->make = make;
    component->serial = ++Scene::Instance().serial;
    components.push_back(component);
    Scene::Instance().StructureChanged();
    return *component;
}

Component& Node::Add(Component* (*make)(), const std::function<void(Component&)>& fill) {
    Component& component = AddUnfinished(make);
    if (fill) fill(component);
    Ref<Component> made = component;
    Create({&made, 1});
    return component;
}

void Node::FinishCreation(Node* newParent) {
    std::vector<Component*> all = GetAllBelow<Component>();   // listed before hooks of the parent can remove any
    std::vector<Ref<Component>> made(all.begin(), all.end());
    Link(newParent);
    Create(made);
}

void Node::Create(std::span<const Ref<Component>> made) {
    for (const Ref<Component>& component : made) {
        if (!component) continue;
        component->created = true;
        component->CallHook(&Component::Created);
    }
    for (const Ref<Component>& component : made) {
        if (!component) continue;
        if (component->node->Alive()) component->Settle();
        else component->Destroy();
    }
}

void Node::TellAll(const std::vector<Component*>& all, void (Component::*hook)()) {
    std::vector<Ref<Component>> copy(all.begin(), all.end());
    for (const Ref<Component>& component : copy)
        if (component && component->created && !component->destroyed) component->CallHook(hook);
}

// ---- Copies

Node& Node::Copy(Node* newParent) const {
    CopyMap copies;
    Node& copy = CloneTree(copies);
    copy.name += "(Clone)";
    for (auto& [source, made] : copies) {
        auto* component = dynamic_cast<Component*>(made);
        if (!component) continue;
        for (const Column& column : component->Columns())
            if (column.type->redirect) column.type->redirect(column.In(dynamic_cast<void*>(component)), copies);
    }
    copy.FinishCreation(newParent);
    return copy;
}

Node& Node::CloneTree(CopyMap& copies) const {
    Node* copy = &MakeDetached(name);
    copies[this] = copy;
    CopyInto(*copy, copies);
    for (Node* child : children) {
        Node& made = child->CloneTree(copies);
        made.parent = copy;
        copy->children.push_back(&made);
    }
    return *copy;
}

void Node::CopyInto(Node& copy, CopyMap& copies) const {
    copy.tag = tag;
    copy.anchorLow = anchorLow;
    copy.anchorHigh = anchorHigh;
    copy.pivot = pivot;
    copy.sizeDelta = sizeDelta;
    copy.anchored = anchored;
    copy.size = size;
    copy.scale = scale;
    copy.rotation = rotation;
    copy.mirrored = mirrored;
    copy.active = active;
    copy.shown = shown;
    for (Component* source : components) {
        Component& made = copy.AddUnfinished(source->make);
        made.enabled = source->enabled;
        copies[source] = &made;
        ColumnList columns = source->Columns();
        void* to = dynamic_cast<void*>(&made);
        const void* from = dynamic_cast<const void*>(source);
        for (const Column& column : columns) column.type->copy(column.In(to), column.In(from));
        made.Copied(*source);
    }
}

// ---- The end

void Node::Destroy() {
    if (dying) return;
    dying = true;
    // Hooks run while everything can still be read. What they add below is destroyed in the next round.
    for (;;) {
        std::vector<Ref<Component>> ending;
        for (Component* component : GetAllBelow<Component>())
            if (!component->destroyed) ending.emplace_back(component);
        if (ending.empty()) break;
        for (const Ref<Component>& component : ending)
            if (component) component->RunDisabled();
        for (const Ref<Component>& component : ending)
            if (component) component->RunDestroyed();
    }
    Ref<Node> above = parent;
    Unlink();
    InvalidateTree();
    Scene::Instance().doomed.push_back(this);
    if (above && !above->dying) above->Tell(&Component::ChildrenChanged);
}

void Node::InvalidateTree() {
    dying = true;
    for (Component* component : components) {
        component->StopAll();
        component->subscriptions.clear();
        component->InvalidateRefs();
    }
    for (Node* child : children) child->InvalidateTree();
    InvalidateRefs();
}

// ---- Rectangle and placement

Vec2 Node::AnchorPoint() const {
    if (!parent) return {};
    return parent->size * (anchorLow + (anchorHigh - anchorLow) * pivot - parent->pivot);
}

void Node::MarkMoved() {
    if (moved) return;   // then all nodes below are marked, too
    moved = true;
    for (Node* child : children) child->MarkMoved();
}

void Node::PropagateSize(std::vector<Ref<Node>>& changed) {
    Vec2 now = (parent ? parent->size * (anchorHigh - anchorLow) : Vec2{}) + sizeDelta;
    MarkMoved();
    if (now == size) return;
    size = now;
    for (Node* child : children) child->PropagateSize(changed);
    if (!components.empty() || (parent && parent->watching)) changed.emplace_back(this);
}

void Node::Resize() {
    std::vector<Ref<Node>> changed;
    PropagateSize(changed);
    TellResized(changed);
}

void Node::TellResized(const std::vector<Ref<Node>>& changed) {
    for (const Ref<Node>& node : changed) {
        if (node) node->Tell(&Component::Resized);
        if (node && node->parent && node->parent->watching) node->parent->Tell(&Component::ChildResized);
    }
}

void Node::SetAnchors(Vec2 low, Vec2 high) {
    anchorLow = low;
    anchorHigh = high;
    Resize();
}

void Node::SetPivot(Vec2 value) {
    if (pivot == value) return;
    pivot = value;
    MarkMoved();
}

void Node::SetSizeDelta(Vec2 value) {
    sizeDelta = value;
    Resize();
}

void Node::SetSize(Vec2 value) { SetSizeDelta(value - (parent ? parent->size * (anchorHigh - anchorLow) : Vec2{})); }

void Node::SetAnchored(Vec2 value) {
    if (anchored == value) return;
    anchored = value;
    MarkMoved();
}

void Node::SetOffsets(Vec2 low, Vec2 high) {
    SetSizeDelta(high - low);
    SetAnchored(low + sizeDelta * pivot);
}

Vec2 Node::Local() const { return AnchorPoint() + anchored; }
void Node::SetLocal(Vec2 value) { SetAnchored(value - AnchorPoint()); }

void Node::SetRotation(float degrees) {
    float turned = std::fmod(degrees, 360.0f);
    if (turned < 0) turned += 360;
    if (rotation == turned) return;
    rotation = turned;
    MarkMoved();
}

void Node::SetScale(Vec2 value) {
    if (scale == value) return;
    scale = value;
    MarkMoved();
}

void Node::SetMirrored(bool value) {
    if (mirrored == value) return;
    mirrored = value;
    MarkMoved();
}

void Node::SetPressFactor(float factor) {
    if (press == factor) return;
    press = factor;
    MarkMoved();
}

void Node::SetShakeFactor(Vec2 factor) {
    if (shake == factor) return;
    shake = factor;
    MarkMoved();
}

Matrix Node::ToParent() const {
    Vec2 seen = scale * shake * press;
    return Matrix::Placed(Local(), rotation, mirrored ? Vec2{-seen.x, seen.y} : seen);
}

const Matrix& Node::ToWorld() const {
    if (moved) {
        toWorld = parent ? parent->ToWorld() * ToParent() : ToParent();
        moved = false;
    }
    return toWorld;
}

std::array<Vec2, 4> Node::WorldCorners() const {
    auto [low, high] = Rect();
    const Matrix& place = ToWorld();
    return {place(low), place({low.x, high.y}), place(high), place({high.x, low.y})};
}

void Node::SetWorld(Vec2 value) {
    Matrix inverse;
    if (parent && !parent->ToWorld().Invert(inverse)) return;
    SetLocal(inverse(value));
}

Matrix Node::MapTo(const Node& to) const {
    auto depth = [](const Node* node) {
        int count = 0;
        for (; node; node = node->parent) ++count;
        return count;
    };
    const Node *a = this, *b = &to;
    int da = depth(a), db = depth(b);
    Matrix up, down;
    while (a != b) {
        if (da >= db) {
            up = a->ToParent() * up;
            a = a->parent;
            --da;
        } else {
            down = b->ToParent() * down;
            b = b->parent;
            --db;
        }
    }
    Matrix inverse;
    down.Invert(inverse);
    return inverse * up;
}

Vec2 Node::Map(Vec2 point, const Node& to) const { return MapTo(to)(point); }
