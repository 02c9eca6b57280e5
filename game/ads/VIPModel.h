// VIPs get more coins for each level they win, and all help before a level without a video. The status is bought once, for good.
#pragma once

#include "engine/core/Manager.h"

class VIPModel : public Manager<VIPModel> {
public:
    static constexpr int ShopItem = 154;

    bool IsVIP() const;
    void Buy(std::function<void(bool)> done = {});           // `done` is called once, with true if the player is a VIP now
    void DEBUG_VIP(const std::string& text);                 // empty: no VIP any more
    bool Deliver();                                          // gives the status that was paid for, now or long ago; always true

private:
    bool buying = false;                                     // a purchase is under way, and its caller handles the result
};
