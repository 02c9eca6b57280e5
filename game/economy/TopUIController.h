// The currency bar: energy, diamonds, coins and banknotes. It fills and refreshes itself, so a window that wants one only places
// the piece, and switches off what it does not need:
//
//     <use piece="UI/Common/TopUI" at="0 -44"><set node="TopEnergyUI" active="0"/></use>
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "game/services/MonetizationEvents.h"
#include "views/TopUIView.h"

#include <set>

enum class RewardType;

class TopUIController : public Component {
public:
    static TopUIController* InsUi();                        // the lobby's, into which rewards fly; null when there is none
    static TopUIController* Seen();                         // that of the window in front, or the lobby's when nothing lies over it
    static TopUIController* Highest();                      // of all windows; those below it are hidden, or each number would be there twice
    // Null when it cannot be made.
    static TopUIController* Create(Node& parent, const BIIAPExtra& extra, bool isFlyRoot = false);
    // From where the player comes to the shop; and whether rewards fly into this one, of which there can be only one at a time.
    void SetData(const BIIAPExtra& extra, bool isFlyRoot = false);
    static void ShowBalances();                             // all bars show what the player has now

    void SetEnergyUIActive(bool active);
    void SetDiamondUIActive(bool active);
    void SetCoinUIActive(bool active);
    void SetBanknoteUIActive(bool active);
    Vec2 CoinPosition() const;                              // in the world, as the next one
    Vec2 IconPosition(RewardType type) const;               // what has no place of its own goes to the diamonds
    // What the player has already, but still flies: it is counted when it lands, which a negative amount tells.
    void Await(RewardType type, int amount);
    static void HearGain(RewardType type);                  // of gems and notes; a turning wheel has sounds of its own

    // For rewards that are seen flying in: the bar cannot be tapped, and shows no balances any more but what it is told.
    void BecomeShow();
    void SetCoin(int rewardId);                             // whose world's coins it shows
    void Count(RewardType type, int from, int to, float seconds);

private:
    struct Pill {
        Label* number;
        Image* icon;
    };
    void Created() override;
    Pill Find(RewardType type) const;                       // null members for what it does not count
    void SetPillActive(RewardType type, bool active);
    void ShowChange(RewardType type, int now, int change);
    void HideDiamondsPlus();
    void ShowEnergy();
    void OnDiamondButtonClick();
    void OnClickEnergyBtn();

    TopUIView view;
    BIIAPExtra extra;
    Tween ticking;
    std::vector<Subscription> listening;
    std::map<RewardType, int> shown, coming;                // the numbers on the bar, or those that it counts to; and what flies
    std::set<RewardType> guests;                            // the window leaves them out: they are there only while something lands
};
