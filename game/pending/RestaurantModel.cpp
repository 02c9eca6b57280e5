/*
 * Counts the resources of every map as downloaded; DownloadRes fetches nothing, reports no
 * progress and passes false to done.
 */
#include "game/world/RestaurantModel.h"

void RestaurantModel::Refresh() {}

Routine RestaurantModel::DownloadRes(std::function<void(float)>, std::function<void(bool)> done, bool) {
    if (done) done(false);
    co_return;
}

bool RestaurantModel::IsResDownloaded(int) { return true; }
