// Offers three cards that help in the next level: one is free; for a video there are other cards, or all three.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/BuffSelectUIView.h"

class LevelCollection;
struct AdvertisingBuffConfig;

class AdvertisingBuffController : public WindowOf<BuffSelectUIView> {
public:
    static constexpr const char* Path = "Common/BuffSelectUI";
    // `done` is called once, however the window is closed, and at once if there are no cards.
    static AdvertisingBuffController* Open(LevelCollection& level, std::function<void()> done);

private:
    void PrivateAwake() override;
    void Refresh();
    void RefreshButtons();
    void Show(const AdvertisingBuffConfig& card, BuffCardView& cell);
    void Watch(std::function<void()> watched);
    void Take(std::vector<const AdvertisingBuffConfig*> cards);

    int mapId = 1;
};
