// Offers one boost when a level is lost: a second chance, more time or more guests. A video brings a third of the time or guests.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/MoreguestView.h"

class LevelCollection;
enum class BoostTypeEnum;

class MoreguestController : public WindowOf<MoreguestView> {
public:
    static MoreguestController* Open(LevelCollection& level);
    void Close() override;                           // the player gives up

private:
    void PrivateAwake() override;
    void Init(LevelCollection& level);
    void OnClickOk();
    void OnClickBuy();
    void OnClickVideo();

    LevelCollection* level = nullptr;
    BoostTypeEnum boostType{};
    int currentBoostPrice = 0;                       // diamonds
};
