// The parts of one button in a row of tabs.
#pragma once

#include "engine/core/Ref.h"

class Button;
class Image;
class Node;

struct ListButton {
    Ref<::Button> Button;
    Ref<Node> Text1, Text2;          // shown while the tab is selected, and while it isn't
    Ref<Image> ButtonImage;
};
