/*
 * Opens no window, but calls done before returning null.
 */
#include "game/world/ReputationUIController.h"

ReputationUIController* ReputationUIController::Open(int, std::function<void()> done) { if (done) done(); return nullptr; }
