#include "game/level/session/BoostHelper.h"

namespace BoostHelper {

void InitButton(const LevelCollection&, Node&, BoostTypeEnum, bool, int) {}

}  // namespace BoostHelper
