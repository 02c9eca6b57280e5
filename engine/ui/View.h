// The base of the classes that tools/viewgen makes from templates: each finds the nodes that its controller uses. The one for
// UI/Common/OfferCell.xml is in "views/OfferCellView.h":
//
//     OfferCellView offer;
//     if (!offer.Make(list)) return;             // makes a new tree; FindChildren(node) takes an existing one
//     offer.NameText->SetText("Burger");         // the Label of the node with bind="Name"
//
// A view has members for controls, for nodes whose names begin with "__" or "**" or that have bind="Name", and for pieces with such
// nodes. A member is named after its node (without "__") and its type:
//
//     bind="Dish", a label           DishText; but DishTextMesh if the template gives it a term
//     __NameText, a label            NameTextText, or NameTextTextMesh likewise
//     CloseButton, a button          CloseButtonButton, CloseButtonImage
//     DishList, a scroll             DishListScrollRect, DishListScrollRectViewport, DishListScrollRectContent
//     every one of them              NameTextTransform, the node itself
//     **Egg1, **Egg2                 xxEgg1View, xxEgg2View: both a (window)EggView
//     <use piece="UI/Common/OfferCell" name="Soup">   SoupView, an OfferCellView; what was added to it is a member of the window's own view
//     the root                       Canvas, Image ...: only its type; and transform
//
// Other types: Toggle, ToggleGroup, Slider, ScrollBar, InputField, Texture, Animator, Animation, Figure, Particles, CanvasGroup.
// Members that differ only in a number, from 1 on, are also available as a list: StarImages() for Star1Image, Star2Image ...
// If several nodes have the same name, only the first one's members are named like this. Those of the others also end in "_" and eight hex
// digits, which stay the same while the node stays in its place.
//
// If a template builds on another, its view derives from the other's: a controller for the base works with both, and also finds
// renamed nodes. Templates of one name share a header; their views have the folder's name in front (XmasEggView), except for a
// template that all others of that name build on.
//
// Members stay valid until the end of the frame that destroyed their nodes (engine/core/Ref.h): close the window first and go on
// reading. Code that can run later, like an answer for a row that is gone by then, tests the member: if (offer.IconImage) ...
#pragma once

#include "engine/core/Node.h"

class View {
public:
    Bound<Node> transform;

    // For binding by hand: finds a node by its path, each name as it is, else as before a <rename>, else ignoring "__" and "**". Null
    // if there is none.
    static Node* NodeAt(const Node& from, std::string_view path);

protected:
    bool MakeTree(const char* path, Node* parent);
    bool DropTree();                             // returns false
    // Returns false if the node is missing, which is logged: content can be older than the program.
    static bool Find(const Node& from, const char* path, Bound<Node>& node);
    template <class T>
    static bool Bind(Node* node, Bound<T>& member) {
        T* found = node ? node->Get<T>() : nullptr;
        member = found;
        return found || !node || Lacks(*node, typeid(T));
    }
    bool BindRoot(Node& root, bool resetPosition);   // returns true

private:
    static bool Lacks(const Node& node, const std::type_info& component);
};
