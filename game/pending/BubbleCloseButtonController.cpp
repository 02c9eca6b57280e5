#include "game/ui/windows/BubbleCloseButtonController.h"

bool BubbleCloseButtonController::Open(std::function<void()> done, float, bool) { if (done) done(); return true; }

void BubbleCloseButtonController::Close() {}
