// Offers another chance in a lost level: the player uses a boost they have, pays for one, or watches a video. One of the revive events
// (game/level/session/GameEvents.h) is raised then, and the level goes on. Closing the window loses the level.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ReviveUIView.h"

#include <optional>

class LevelCollection;
enum class BoostTypeEnum;
enum class RewardedVideoPositionEnum;
struct BIIAPExtra;
struct ShopConfig;
struct UserClassConfig;

class ReviveUIController : public WindowOf<ReviveUIView> {
public:
    // Null: no chance is offered, the level is lost.
    static ReviveUIController* Open(LevelCollection& level) { return Open(level, {}); }
    void Close() override;                                       // the player gives up

private:
    // As the tables number them.
    enum class UserBuyMethod { Ad, Diamond, Money, HalfMoney, BuyOneSendOne };
    struct Offer {
        UserBuyMethod method = UserBuyMethod::Diamond;
        int value = 0;                               // diamonds, or the product's id
    };
    // `shownToday`: `shownBefore` of an offer that the player has seen and comes back to.
    static ReviveUIController* Open(LevelCollection& level, std::optional<int> shownToday);
    void PrivateAwake() override;
    void Init(LevelCollection& level, std::optional<int> shownToday);
    int CountShowing() const;                        // returns how many of this kind came before it today
    std::vector<Offer> OffersTo(const UserClassConfig& buyer) const;     // one for each showing in a day; the last one repeats
    Offer FindOffer(int shownToday) const;
    int DefaultPrice() const;
    void ShowOffer(Offer offer);
    void ShowDiamonds(int price);
    void ShowButton(const Node& button);             // and hides the others
    void ShowAmounts();                              // what the boost brings
    void ShowAmounts(int customers, int seconds);

    void OnReviveAccept(bool video);
    void ClickOnUse();
    void ClickOnDiamondBuy();
    void ClickOnMoneyBuy();
    void ClickOnVideo();
    void OnVideoEnded(bool watched);
    void StartGuide();                               // the first one of each kind is free
    void OpenFreeBtn();

    BIIAPExtra Extra() const;

    LevelCollection* level = nullptr;
    bool withChance = false;                         // a rule was broken; else time or guests have run out
    BoostTypeEnum boost{};
    RewardedVideoPositionEnum position{};
    std::optional<int> shownBefore;                  // how many of this kind came before it today; none if the player uses their own boost
    const ShopConfig* product = nullptr;
    int price = 0;                                   // diamonds
};
