// The room with the mirror, in which characters are made and dressed.
#pragma once

class DressMirrorView;
class Node;

// Screens squarer than 16:9 show the left side and the character smaller.
void FitDressingRoom(Node& left, const DressMirrorView& mirror);
// Puts the figure on the stage, or closer if `near`, to look at its face.
void StandBeforeMirror(Node& figure, const DressMirrorView& mirror, bool near);
