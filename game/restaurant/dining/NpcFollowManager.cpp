#include "game/restaurant/dining/NpcFollowManager.h"

#include "game/restaurant/RestaurantView.h"

void NpcFollowManager::StartFollow(Node& who) {
    if (std::exchange(isRunning, true)) return;
    target = who;
}

void NpcFollowManager::LateStep() {
    if (!isRunning) return;
    auto* view = Scene::Instance().FindFirst<RestaurantView>();
    if (!view || !target) return StopFollow();
    float aside = target->Map({}, view->Owner()).x;  // from the middle of the view
    if (std::abs(aside) > 0.1f) view->MoveContinue(aside);
}
