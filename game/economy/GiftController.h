// Shows what the player has just been given, with the words that came with it: a welcome after a long absence, a letter from the game, a
// coupon, a treat. The player owns the rewards already. When the window closes, they fly to their places.
#pragma once

#include "game/economy/Arriving.h"
#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GiftView.h"

class GiftController : public WindowOf<GiftView> {
public:
    // `path`: a window that builds on UI/Common/Gift. If it is open already, it opens again a second after it has closed.
    static void Open(const std::string& path, const Arriving& rewards, const std::string& title, const std::string& words = {});
    void Close() override;

private:
    void PrivateAwake() override;
    void Show(const Arriving& given, const std::string& title, const std::string& words);

    Arriving rewards;                                       // until they fly
    Arriving::List cells;
};
