// The currency bar: energy, diamonds, coins and banknotes. It always shows the balances (Arriving.h), so a window that wants one only
// places the piece, and switches off what it does not need:
//
//     <use piece="UI/Common/TopUI" at="0 -44"><set node="TopEnergyUI" active="0"/></use>
#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerRun.h"
#include "game/services/MonetizationEvents.h"
#include "views/TopUIView.h"

#include <map>

enum class RewardType;

class TopUIController : public Component {
public:
    static TopUIController* InsUi();                        // the lobby's bar, into which rewards fly; null if there is none
    static TopUIController* Visible();                      // the front window's; the lobby's if no window covers it; null if there is none
    // Null when it cannot be made.
    static TopUIController* Create(Node& parent, const BIIAPExtra& extra, bool isFlyRoot = false);
    // `extra`: where the player opens the shop from. `isFlyRoot`: this is the lobby's bar, and from now on the result of InsUi.
    void SetData(const BIIAPExtra& extra, bool isFlyRoot = false);

    // The plus beside energy and diamonds opens what sells them. That registers itself:
    //     static const TopUIController::Plus plus(RewardType::Energy, [](const BIIAPExtra&) { BuyEnergyController::Open(); });
    struct Plus {
        using Open = void (*)(const BIIAPExtra& from);
        Plus(RewardType type, Open open);
    };

    void SetEnergyUIActive(bool active);
    void SetDiamondUIActive(bool active);
    void SetCoinUIActive(bool active);
    void SetBanknoteUIActive(bool active);
    Vec2 CoinPosition() const;                              // in the world, like the next one
    Vec2 IconPosition(RewardType type) const;               // types without their own: the gems' place, or the coins' if that is hidden
    void Expect(RewardType type, float seconds);            // something will fly here: the window may have switched its place off
    static inline PerRun<bool> Quiet{[] { return false; }}; // the wheel is open: it plays the sounds for what it brings itself

    void BecomeShow();                                      // only shows rewards flying in: it can't be tapped
    void SetCoin(int rewardId);                             // which world's coins it shows

private:
    struct Pill {
        Label* number;
        Image* icon;
    };
    void Created() override;
    void OnEnabled() override;
    void Started() override;
    void OnDisabled() override;
    void LateStep() override;
    Pill Find(RewardType type) const;                       // null members if the bar doesn't count this type
    void SetPillActive(RewardType type, bool active);
    void ShowMoney(RewardType type, int rewardId);
    void HideDiamondsPlus();
    void ShowEnergy();
    void OnDiamondButtonClick();
    void OnClickEnergyBtn();

    TopUIView view;
    BIIAPExtra extra;
    int coin = 0;                                           // a reward id
    bool isForShow = false;                                 // see BecomeShow
    std::map<RewardType, double> shownUntil;                // switched off by the window: shown only while something lands
};
