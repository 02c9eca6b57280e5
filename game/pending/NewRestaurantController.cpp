/*
 * Opens no window; done runs first, then null is returned.
 */
#include "game/world/NewRestaurantController.h"

NewRestaurantController* NewRestaurantController::Open(int, bool, std::function<void()> done) {
    if (done) done();
    return nullptr;
}
