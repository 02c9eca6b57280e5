// The room with the mirror, in which characters are made and dressed.
#pragma once

class DressMirrorView;
class Node;

// Screens squarer than 16:9 show what lies at the left, and the character, smaller.
void FitDressingRoom(Node& left, const DressMirrorView& mirror);
// On the stage; or near, where faces are looked at.
void StandBeforeMirror(Node& figure, const DressMirrorView& mirror, bool near);
