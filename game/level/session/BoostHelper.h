// Buttons of boosts, in the HUD and in windows.
#pragma once

class Node;
enum class BoostTypeEnum;

namespace BoostHelper {

// Shows whether it is locked, in use or to be bought, or how many there are. `lent`: those that lie in the kitchen now.
void InitButton(Node& button, BoostTypeEnum boost, bool inUse, int lent);

}  // namespace BoostHelper
