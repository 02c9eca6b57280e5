// Scenes and windows are trees of nodes. A node has a name, a place in the tree, a rectangle and components. Most come from
// templates; this one is made in code:
//
//     Node& coin = Owner().Make("Coin");
//     coin.SetSize({44, 44});
//     coin.Add<Image>().SetSprite("UICommon:icon_coin");
//
// To keep a node beyond the current call, keep a Ref<Node>, which reads as null once the node is destroyed.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <array>
#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Node final : public Object {
public:
    // -- Name and tag
    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }
    const std::string& Tag() const { return tag; }
    void SetTag(std::string value) { tag = std::move(value); }
    std::string Path() const;                       // "Root/Group/Button", for messages

    // -- Its place in the tree; later children are drawn above earlier ones
    Node* Parent() const { return parent; }
    const std::vector<Node*>& Children() const { return children; }
    int ChildCount() const { return static_cast<int>(children.size()); }
    Node* Child(int index) const;                   // null if there is none
    Node& Make(std::string name);                   // a new last child
    void SetParent(Node* parent, bool keepWorld = false);
    void AddChild(Node& child);                     // and puts it at this node's origin, without rotation or scale
    int Index() const;
    void SetIndex(int index);                       // beyond the end: becomes the last child
    bool IsBelow(const Node& other) const;          // also true for the node itself
    // Copies this node and all below it; the copy is called name + "(Clone)". Its components get the values of all Columns.
    Node& Copy(Node* parent = nullptr) const;
    // Runs the disabled and destroyed hooks of everything in it; from then on every Ref to it reads as null, and look-ups don't find
    // it. The memory stays until the end of the frame, so code in a window that has just closed itself may go on.
    void Destroy();
    void KeepAcrossScenes();                        // its top-level node survives the change of scene

    // -- Whether it is active and shown
    bool Active() const { return active; }          // its own flag, whatever the parent's
    bool ActiveInTree() const { return activeInTree; }
    void SetActive(bool value);
    // While false, this node and all below it are neither drawn nor tapped; steps and routines go on.
    bool Shown() const { return shown; }
    void SetShown(bool value);

    // -- Look-ups see inactive nodes too
    Node* Find(std::string_view path) const;        // "A/B/C" through direct children, the first match at each level
    Node* FindBelow(std::string_view name) const;   // the first of that name at any depth
    template <class T>
    T* Get() const {                                // the first component that is a T, which may be an interface
        for (Component* component : components)
            if (T* found = As<T>(component)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAll() const {
        std::vector<T*> all;
        for (Component* component : components)
            if (T* found = As<T>(component)) all.push_back(found);
        return all;
    }
    template <class T>
    T* GetAbove() const {                           // on this node or the nearest one above
        for (const Node* at = this; at; at = at->parent)
            if (T* found = at->Get<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* GetBelow(bool inactiveToo = true) const {    // on this node or the first one below
        if (!inactiveToo && !activeInTree) return nullptr;
        if (T* found = Get<T>()) return found;
        for (Node* child : children)
            if (T* found = child->GetBelow<T>(inactiveToo)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllBelow(bool inactiveToo = true) const {
        std::vector<T*> all;
        Collect(all, inactiveToo);
        return all;
    }

    template <std::derived_from<Component> T>
    T& Add() {
        return static_cast<T&>(Add([]() -> Component* { return new T; }));
    }
    template <std::derived_from<Component> T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    // `fill` runs before the component's Created hook.
    Component& Add(Component* (*make)(), const std::function<void(Component&)>& fill = {});
    // For templates, which build a tree outside the scene and add it when it is complete.
    static Node& MakeDetached(std::string name);
    Component& AddUnfinished(Component* (*make)());
    void FinishCreation(Node* parent);
    const std::vector<Component*>& Components() const { return components; }

    // -- Its rectangle, in canvas units. Anchors mark a part of the parent's rectangle (0 to 1 each way); the size is that part's
    //    size plus SizeDelta; Anchored is the offset of the pivot from the same relative point of that part.
    void SetAnchors(Vec2 low, Vec2 high);
    void SetPivot(Vec2 value);
    void SetSizeDelta(Vec2 value);
    void SetAnchored(Vec2 value);
    Vec2 AnchorLow() const { return anchorLow; }
    Vec2 AnchorHigh() const { return anchorHigh; }
    Vec2 Pivot() const { return pivot; }
    Vec2 SizeDelta() const { return sizeDelta; }
    Vec2 Anchored() const { return anchored; }
    Vec2 Size() const { return size; }
    void SetSize(Vec2 value);                       // whatever the anchors are; the pivot stays in place
    void SetWidth(float value) { SetSize({value, size.y}); }
    void SetHeight(float value) { SetSize({size.x, value}); }
    Vec2 OffsetLow() const { return anchored - sizeDelta * pivot; }           // from AnchorLow to the lower left corner
    Vec2 OffsetHigh() const { return anchored + sizeDelta * (Vec2{1, 1} - pivot); }   // from AnchorHigh to the upper right corner
    void SetOffsets(Vec2 low, Vec2 high);
    void WatchChildren() { watching = true; }       // from now on ChildResized is called on its components
    ::Rect Rect() const { return {-(size * pivot), size * (Vec2{1, 1} - pivot)}; }   // in its own space

    // -- Its placement. The local position is that of the pivot, relative to the parent's pivot.
    Vec2 Local() const;
    void SetLocal(Vec2 value);
    float Rotation() const { return rotation; }     // degrees anticlockwise, 0 to 360
    void SetRotation(float degrees);
    Vec2 Scale() const { return scale; }
    void SetScale(Vec2 value);
    void SetScale(float value) { SetScale(Vec2{value, value}); }
    bool Mirrored() const { return mirrored; }      // left and right exchanged
    void SetMirrored(bool value);
    // Factors by which a press or a shake changes the drawn size for a moment. They aren't part of the scale, so whatever sets or
    // animates that at the same time, the node ends up with the right one.
    float PressFactor() const { return press; }
    void SetPressFactor(float factor);
    void SetShakeFactor(Vec2 factor);

    const Matrix& ToWorld() const;                  // computed when read
    Vec2 World() const { return ToWorld().origin; }
    std::array<Vec2, 4> WorldCorners() const;       // lower left, upper left, upper right, lower right
    void SetWorld(Vec2 value);
    // Map from this node's space to that of `to`, through their nearest common ancestor: so it stays exact while a window grows from
    // almost nothing. If `to` is scaled to nothing, the result is in the ancestor's space.
    Vec2 Map(Vec2 point, const Node& to) const;
    Matrix MapTo(const Node& to) const;

private:
    friend class Scene;
    friend class Component;

    explicit Node(std::string name) : name(std::move(name)) {}
    ~Node() override;

    template <class T>
    static T* As(Component* component) {
        if constexpr (std::is_same_v<T, Component>) return component->Alive() ? component : nullptr;
        else return component->Alive() ? dynamic_cast<T*>(component) : nullptr;
    }
    template <class T>
    void Collect(std::vector<T*>& all, bool inactiveToo) const {
        if (!inactiveToo && !activeInTree) return;
        for (Component* component : components)
            if (T* found = As<T>(component)) all.push_back(found);
        for (Node* child : children) child->Collect(all, inactiveToo);
    }
    void Link(Node* newParent);
    static void Create(std::span<const Ref<Component>> made);
    void Unlink();
    void PropagateActive(bool above, std::vector<Ref<Component>>& changed);
    static void SettleAll(std::vector<Ref<Component>>& changed);
    void Tell(void (Component::*hook)()) { TellAll(components, hook); }
    static void TellAll(const std::vector<Component*>& all, void (Component::*hook)());
    void InvalidateTree();
    void MarkMoved();                               // ToWorld of this node and all below must be computed again
    void PropagateSize(std::vector<Ref<Node>>& changed);
    static void TellResized(const std::vector<Ref<Node>>& changed);
    void Resize();                                  // computes the size from parent and anchors, also for all below
    Vec2 AnchorPoint() const;                       // the point that Anchored is relative to, in the parent's space
    Matrix ToParent() const;
    void CopyInto(Node& copy, CopyMap& copies) const;
    Node& CloneTree(CopyMap& copies) const;

    // Ordered for the cache: first what is read of every node when the tree is walked, then what drawing needs.
    bool active = true, activeInTree = false, shown = true, kept = false, dying = false, watching = false, mirrored = false;
    mutable bool moved = true;
    std::vector<Component*> components;
    std::vector<Node*> children;
    Node* parent = nullptr;
    Vec2 anchorLow{0.5f, 0.5f}, anchorHigh{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vec2 sizeDelta, anchored, size, scale{1, 1}, shake{1, 1};
    float rotation = 0, press = 1;
    mutable Matrix toWorld;
    std::string name, tag;
};

template <class T>
T* ColumnValue<Ref<T>>::Cast(Object* found) {
    if constexpr (std::is_same_v<T, Node>) return dynamic_cast<Node*>(found);
    else {
        auto* node = dynamic_cast<Node*>(found);
        return node ? node->Get<T>() : nullptr;
    }
}
