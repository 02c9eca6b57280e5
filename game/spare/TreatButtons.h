// What the buttons for the small and the large treat do. The HUD doesn't have these buttons now.
#pragma once

#include <functional>

class GameUIController;

namespace TreatButtons {

void OnClickSmallFood(GameUIController& hud);
void OnClickBigFood(GameUIController& hud);
void FlyBigFoodEffect(std::function<void()> done);   // `done` runs once: at its end, or when it is cut short

}  // namespace TreatButtons
