/*
 * Builds the board below its parent and shows exactly one of four signs on it: key, star, new or
 * upgrade. Make writes the key count once, while Refresh chooses the sign again for the state it
 * is given.
 */
#include "game/restaurant/oldupgrades/UpgradeBoardController.h"

#include "engine/ui/Label.h"
#include "game/restaurant/oldupgrades/UpgradeShopModel.h"
#include "game/world/RestaurantModel.h"

UpgradeBoardController* UpgradeBoardController::Make(Node& parent, int mapId, RestaurantState state, int needKey, int hasKey) {
    UpgradeBoardView made;
    if (!made.Make(&parent)) return nullptr;
    auto& board = made.transform->Add<UpgradeBoardController>();
    board.view = made;
    board.mapId = mapId;
    made.KeyProgressText->SetText(fmt::format("{}/{}", hasKey, needKey));
    board.Refresh(state);
    return &board;
}

void UpgradeBoardController::Refresh(RestaurantState state) {
    // IsAll3Star and HasNewItem each build a whole shop model, so they are skipped when an earlier
    // sign already applies.
    bool locked = state == RestaurantState::Locked, complete = !locked && UpgradeShopModel::IsAll3Star(mapId);
    bool news = !locked && !complete && UpgradeShopModel::HasNewItem(mapId);
    view.KeyTransform->SetActive(locked);
    view.StarTransform->SetActive(complete);
    view.NewTransform->SetActive(news);
    view.UpgradeTransform->SetActive(!locked && !complete && !news);
}
