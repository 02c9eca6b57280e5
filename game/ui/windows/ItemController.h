// A cell that shows a reward, and of a cook's pieces how many the player has:
//
//     ItemController* cell = ItemController::Make(*view.ContentTransform, 201, 50);
#pragma once

#include "engine/core/Component.h"
#include "views/CommonGetRewardCellView.h"

class ItemController : public Component {
public:
    // What is no reward of the tables: the box of the fortune wheel, and a photo for an album.
    static constexpr int jackpot = -1, photo = -2;

    static ItemController* Make(Node& parent, int rewardId, int count);   // a new last child of `parent`
    // The reward is the player's already. Of pieces it shows how many there were without these.
    void Refresh(int rewardId, int count);
    void Promise(int rewardId, int count);                  // it is not his yet: of pieces it shows how many he has
    void ShowPhoto(const std::string& sprite);              // after that, for a photo
    // Adds the new pieces to the old ones, in 0.6 s; when they are complete, only what they make is left. False, and nothing
    // moves, for other rewards.
    bool Mix();

    int Id = 0, Count = 0;
    int WholeId = 0;                                        // what the pieces now make; 0 = they are too few

private:
    void Created() override;
    void ShowPieces(const struct RewardsConfig& pieces);

    CommonGetRewardCellView view;
    int before = 0, needed = 0;                             // pieces; of other rewards none are needed
};
