// The tournament's home: its ranking, the day's three bowls and the way into the kitchen.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/EndlessMainUIView.h"

class EndlessMainUIController : public WindowOf<EndlessMainUIView> {
public:
    static constexpr const char* Path = "Endless/EndlessMainUI";
    static EndlessMainUIController* Open(bool popRankingList);

    void Close() override;                           // leads out to the world map

private:
    void PrivateAwake() override;
    void Resized() override;
    Routine Arrive(bool popRankingList);
    void ShowGames();                                // whether one is free, and when the next one will be
    void ShowBowls();
    void ShowRanking();
    void OnClickBowl(int box);
    bool NotifyIfOver();                             // true: it is over, and the player has been told

    std::array<uint64_t, 3> podium{};                // the best three players; 0: not known
};
