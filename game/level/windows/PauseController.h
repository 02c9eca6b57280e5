// The game stands still: on, anew, or out. Boosts that were left at home can still be switched on.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/PauseView.h"

class LevelCollection;
enum class BoostTypeEnum;

class PauseController : public WindowOf<PauseView> {
public:
    static PauseController* Open(LevelCollection& level);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;       // the level goes on, however it closes
    void Init(LevelCollection& level);
    void OnReloadWindow() override { DrawBoosts(); }
    void DrawBoosts();
    void Restocked();                                // he has bought some, or got them
    void OnClickBoost(size_t place);
    void OnClickContinue();
    void OnClickExit();
    void OnClickReplay();

    struct Offer {
        BoostTypeEnum type;
        BoostSlotView& button;
        bool& inUse;                                 // in the running level
    };
    // In the order of the window before a level.
    std::vector<Offer> Offers(LevelCollection& paused);

    std::weak_ptr<LevelCollection> level;
    std::array<bool, 4> chosen{};                    // to be switched on when the level goes on
};
