// VIPs get more coins for each won level, and all help before one without a video. It is bought once, for good.
#pragma once

#include "engine/core/Manager.h"

class VIPModel : public Manager<VIPModel> {
public:
    static constexpr int ShopItem = 154;

    bool IsVIP() const;
    void Buy(std::function<void(bool)> done = {});           // `done` comes once: whether the player is one now
    void DEBUG_VIP(const std::string& text);                 // empty: no more
    bool Deliver();                                          // it was paid for, now or long ago

private:
    bool buying = false;                                     // whoever waits for the answer goes on by himself
};
