// The small treat and the large one, whose buttons the HUD does not have now.
#pragma once

#include <functional>

class GameUIController;

namespace TreatButtons {

void OnClickSmallFood(GameUIController& hud);
void OnClickBigFood(GameUIController& hud);
void FlyBigFoodEffect(std::function<void()> done);   // `done` follows, unless the level is left meanwhile

}  // namespace TreatButtons
