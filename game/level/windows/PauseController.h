// Pauses the level: the player can continue, restart or leave it, and switch on boosts that they hadn't taken along.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/PauseView.h"

class LevelCollection;
enum class BoostTypeEnum;

class PauseController : public WindowOf<PauseView> {
public:
    static PauseController* Open(LevelCollection& level);
    void OnClickExit(bool quits = false);            // asks whether to leave the level, and perhaps the game, too
    bool AsksToLeave() const { return asks; }        // and the player hasn't answered yet

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;       // the level continues, however the window closes
    void Init(LevelCollection& level);
    void OnReloadWindow() override;
    void DrawBoosts();
    void OnBoostsChanged();                          // the player has bought or received boosts
    void OnClickBoost(size_t place);
    void OnClickContinue();
    void OnClickReplay();

    struct Offer {
        BoostTypeEnum type;
        BoostSlotView& button;
        bool& inUse;                                 // in the running level
    };
    std::vector<Offer> Offers();

    LevelCollection* level = nullptr;
    std::array<bool, 4> chosen{};                    // to be switched on when the level goes on
    bool asks = false;
};
