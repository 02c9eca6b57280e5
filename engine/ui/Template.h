// Trees of nodes written as XML, from which windows and scenes are made.
//
//     <canvas name="Notice">
//       <image name="Panel" sprite="UICommon/Frame:panel" size="600 400">
//         <label name="TitleText" term="UI_Notice_Title" at="0 150"/>
//         <button name="CloseButton" sprite="UICommon:button_close" anchor="top right" size="60 60">
//           <CanvasGroup alpha="0.8"/>
//         </button>
//       </image>
//     </canvas>
//
// Elements in small letters are nodes; those with a capital are further components of the node around them. The kinds of nodes:
//
//     node                                       only holds other nodes
//     canvas                                     everything visible has to be below one
//     image texture label figure particles film  things to look at; an image without a sprite is a box of its colour
//     button toggle slider scrollbar input       images that the player touches
//     scroll                                     shows a part of its first child, and moves it; left="-10" shows more (see Mask)
//     row column grid                            place their children
//     group mask toggles animator clip sound
//
// Attributes are the node's own (below) or columns of its components, ignoring case; the last component with the column gets it: the
// color of an <input> is its text's. `grep -rh ^COLUMNS engine game` lists them, and the log does so for a misspelt one. Columns
// that refer to a node or component take a node's name or path.
//
//     name tag active="0" shown="0"      at="x y" (from the anchor)   size="w h"   turn="degrees"   scale="1.2"   mirrored="1"
//     anchor="center | top left | fill | wide top | tall right | x y X Y"     pivot="like anchor | x y"
//     inset="left bottom right top" (the distances of a stretched node from its parent's edges)
//
// Pieces are other templates, which are inserted when the content is packed (TemplateSource.h):
//     <use piece="UI/Common/IconButton" name="OkButton" at="0 60"><set node="Text" term="UI_button_ok"/> further children </use>
//
// Windows use a piece, too: UI/Common/Window. They need a canvas above them. In the game that is UIRoot's; a test makes one:
// Templates::Instance().Make("UI/Common/Prompt", &FromXml("<canvas name='Screen'/>"));
#pragma once

#include "engine/core/Node.h"
#include "engine/core/PerRun.h"
#include "engine/data/Assets.h"

#include <memory>
#include <string>

class Templates : public Service<Templates> {
public:
    Templates();
    ~Templates();

    // Makes a new tree; without a parent it is top level. "UI/Common/Notice" is content/Export/UI/Common/Notice.xml. Logs and
    // returns null if there is no such template. Faults in a template are logged with their place, and the rest is made.
    Node* Make(const std::string& path, Node* parent = nullptr);
    bool Has(const std::string& path);
    // Adds a template, which replaces a packed one of that path.
    void Add(const std::string& path, const std::string& xml);
    void Forget(const std::string& path);

    // The components that a kind of node has; null when there is no such kind.
    static const std::vector<const char*>* ComponentsOf(std::string_view kind);

private:
    struct Blueprint;
    std::shared_ptr<const Blueprint> Find(const std::string& path);
    std::shared_ptr<const Blueprint> Read(const std::string& path, std::string_view xml);
    AssetCache<std::shared_ptr<const Blueprint>> known;
};
