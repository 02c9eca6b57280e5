// Three cards with help for the level that begins: one is free, others and all of them cost a video.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/BuffSelectUIView.h"

class LevelCollection;
struct AdvertisingBuffConfig;

class AdvertisingBuffController : public WindowOf<BuffSelectUIView> {
public:
    static constexpr const char* Path = "Common/BuffSelectUI";
    // `done` comes once, however the window ends, and at once when there are no cards.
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
