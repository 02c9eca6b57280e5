// A cell that shows a reward. For pieces of an outfit it also shows how many of them the player has:
//
//     ItemController* cell = ItemController::Make(*view.ContentTransform, 201, 50);
#pragma once

#include "engine/core/Component.h"
#include "views/CommonGetRewardCellView.h"

class ItemController : public Component {
public:
    // Ids for what isn't in the reward tables: the fortune wheel's box, and what ShowOther shows.
    static constexpr int jackpot = -1, other = -2;

    // A new last child of `parent`. `times` comes before the amount.
    static ItemController* Make(Node& parent, int rewardId, int count, const std::string& times = "x");
    // For a reward that the player has already received; pieces: how many they had before.
    void Refresh(int rewardId, int count, const std::string& times = "x");
    void ShowPromised(int rewardId, int count);             // for a reward the player doesn't have yet; pieces: how many they have now
    void ShowOther(const std::string& sprite, const std::string& amount);   // such as a photo; for the id `other`, after Make or Refresh
    // For pieces: counts up from the old number to the new one in 0.6 s; if they are complete, only the whole outfit remains shown.
    // Returns false and does nothing for other rewards.
    bool Mix();

    int Id = 0, Count = 0;
    int WholeId = 0;                                        // the reward that the pieces now complete; 0 = too few pieces

private:
    void Created() override;
    void ShowPieces(const struct RewardsConfig& pieces);

    CommonGetRewardCellView view;
    int before = 0, needed = 0;                             // pieces the player had, and how many make a whole; 0 for other rewards
};
