// The player's goals for the long run, and the albums.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/AchievementsGroupView.h"

class AchievementsItemView;
class LongList;
struct AchievementConfig;

class AchievementsGroupController : public WindowOf<AchievementsGroupView> {
public:
    static void OpenAlbums();                        // the albums of photos, on the window's other page

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void Show(const AchievementConfig& row, AchievementsItemView& cell);
    void Claim(int id, Vec2 from);                   // the diamonds fly from there
    void GoTo(const AchievementConfig& row);
    Routine Explain();                               // shows where to claim the first reward

    Ref<LongList> goals;
    double claimedAt = -1;
    std::vector<const AchievementConfig*> rows;      // in the order when the window opened
};
