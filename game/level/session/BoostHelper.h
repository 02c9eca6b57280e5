// Buttons of boosts, in the HUD and in windows.
#pragma once

class Node;
enum class BoostTypeEnum;

namespace BoostHelper {

// Shows whether the boost is locked, in use or for sale, or how many are left without the `lent` ones, which are in the kitchen.
void InitButton(Node& button, BoostTypeEnum boost, bool inUse, int lent);

}  // namespace BoostHelper
