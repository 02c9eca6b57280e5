#pragma once

class Node;

// Uses a picture of the node as the window's icon.
void ShowAsIcon(Node& node);
