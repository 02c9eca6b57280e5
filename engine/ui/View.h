// The base of the classes that tools/viewgen makes from templates: each finds the nodes that its controller uses. That of
// UI/Common/OfferCell.xml stands in "views/OfferCellView.h":
//
//     OfferCellView offer;
//     if (!offer.Make(list)) return;             // a new tree; FindChildren(node) takes one that stands already
//     offer.NameText->SetText("Burger");         // the Label of the node that says bind="Name"
//
// Bound are controls, nodes whose names begin with "__" or "**", pieces that have something to bind, and what says bind="Name".
// A member is called like its node (without "__") and what it is:
//
//     __NameText, a label            NameTextText, or NameTextTextMesh when the template gives it a term
//     CloseButton, a button          CloseButtonButton, CloseButtonImage
//     DishList, a scroll             DishListScrollRect, DishListScrollRectViewport, DishListScrollRectContent
//     every one of them              NameTextTransform, the node itself
//     **Egg1, **Egg2                 xxEgg1View, xxEgg2View: both a (window)EggView
//     <use piece="../OfferCell" name="Soup">   SoupView, an OfferCellView; what was added to it is a member of the window's own view
//     the root                       Canvas, Image ...: only what it is; and transform
//
// The others: Toggle, ToggleGroup, Slider, ScrollBar, InputField, Texture, Animator, Animation, Figure, Particles, CanvasGroup.
// When a name comes again, its members end in "_" and a number that stays the same while the node stays at its place.
//
// A template that builds on another has a view that derives from the other's: a controller written for one serves both, and
// finds also what was renamed. Two templates of one name share a header; the folder's name tells their views apart (XmasEggView),
// but for one that all others of the name build on.
//
// Members stay good until the end of the frame that destroyed their nodes (engine/core/Ref.h): close the window first and go on
// reading. Whoever may be later than that, an answer for a row that has gone, tests the member: if (offer.IconImage) ...
#pragma once

#include "engine/core/Node.h"

class View {
public:
    Bound<Node> transform;

    // For binding by hand: a node by its path, each name as it stands, else as it was before a <rename>, else compared without
    // "__" or "**". Null when there is none.
    static Node* NodeAt(const Node& from, std::string_view path);

protected:
    bool MakeTree(const char* path, Node* parent);
    bool DropTree();                             // returns false
    // False and a log line when the node is missing: content can be older than the program.
    static bool Find(const Node& from, const char* path, Bound<Node>& node);
    template <class T>
    static bool Take(Node* node, Bound<T>& member) {
        T* found = node ? node->Get<T>() : nullptr;
        member = found;
        return found || !node || Lacks(*node, typeid(T));
    }
    bool Begin(Node& root, bool resetPosition);  // returns true

private:
    static bool Lacks(const Node& node, const std::type_info& component);
};
