#include "game/restaurant/dining/NpcFollowManager.h"

#include "game/restaurant/RestaurantView.h"

void NpcFollowManager::StartFollow(Node& who) {
    if (std::exchange(IsRunning, true)) return;
    Target = who;
}

void NpcFollowManager::LateStep() {
    if (!IsRunning) return;
    auto* view = Scene::Instance().FindFirst<RestaurantView>();
    if (!view || !Target) return StopFollow();
    float aside = Target->Map({}, view->Owner()).x;  // from the middle of the view
    if (std::abs(aside) > 0.1f) view->MoveContinue(aside);
}
