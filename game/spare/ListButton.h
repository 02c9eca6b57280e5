// The parts of one button in a row of tabs, for windows that keep them by kind.
#pragma once

#include "engine/core/Ref.h"

class Button;
class Image;
class Node;

struct ListButton {
    Ref<::Button> Button;
    Ref<Node> Text1, Text2;          // while it is chosen, and while it is not
    Ref<Image> ButtonImage;
};
