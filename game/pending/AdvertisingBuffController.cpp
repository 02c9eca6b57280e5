#include "game/services/ads/AdvertisingBuffController.h"

AdvertisingBuffController* AdvertisingBuffController::Open(LevelCollection&, std::function<void()> done) {
    if (done) done();
    return nullptr;
}
