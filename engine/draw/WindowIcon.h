#pragma once

class Node;

// Puts a picture of the node on the window, for the desktop's lists of programs.
void ShowAsIcon(Node& node);
