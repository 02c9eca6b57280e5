/*
 * In each late step, gives the view the followed figure's sideways distance from its middle;
 * without a view, the following ends.
 */
#include "game/restaurant/dining/NpcFollowManager.h"

#include "game/restaurant/RestaurantView.h"

void NpcFollowManager::StartFollow(Node& who) {
    if (!target) target = who;
}

void NpcFollowManager::LateStep() {
    if (!target) return;
    auto* view = Scene::Instance().FindFirst<RestaurantView>();
    if (!view) return StopFollow();
    float aside = target->Map({}, view->Owner()).x;  // from the middle of the view
    // Distances up to 0.1 count as centred.
    if (std::abs(aside) > 0.1f) view->MoveContinue(aside);
}
