#include "game/shop/StarterPackController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/character/doll/DollManager.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/StarterPackModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(StarterPackController, StarterPackController::Path)

StarterPackController* StarterPackController::Open() {
    return UIManager::Instance().OpenWindow<StarterPackController>(Path, UIWindowType::Normal);
}

void StarterPackController::PrivateAwake() {
    view.GoButtonButton->OnClick([this] { OnClickGo(); });
    view.CollectButtonButton->OnClick([this] {
        StarterPackModel::Instance().GetReward();
        Close();
    });
    bool earned = StarterPackModel::Instance().CheckCanGetReward();
    view.CollectButtonTransform->SetActive(earned);
    view.GoButtonTransform->SetActive(!earned);
    view.NoteText->SetTerm(earned ? "UI_starter_desc" : "UI_starter_how");
    const auto* player = RoleManager::Instance().mainRole();
    RoleData look = player ? player->Data() : RoleData::New(Gender::Male);
    bool first = true;
    for (auto& [id, count] : StarterPackModel::Instance().Contents()) {
        const RewardsConfig* reward = GameConfigManager::Instance().GetReward(id);
        if (!reward) continue;
        if (CommonUtils::IsDressReward(*reward)) {
            look.SetSuit(reward->DressId);           // the player's figure wears the clothes
        } else if (std::exchange(first, false)) {
            CommonUtils::SetRewardIconAndCount(*view.PropImage, view.PropAmountText, id, count, -1, "");
            TipBoxController::ShowOnTap(*view.HelpButtonButton, CommonUtils::ParseItemDesc(reward));
        } else if (RewardCellView cell; view.GoodsTransform->ChildCount() < 3 && cell.Make(view.GoodsTransform)) {
            cell.Image->SetSprite("UICommon:cell_blue");
            CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, id, count, -1, "");
            if (reward->Type == RewardType::EnergyUnlimited)   // always in minutes
                cell.AmountText->SetText(std::to_string(count / 60) + Text("&key.UI_common_time_m"));
        }
    }
    DollManager::GenerateDoll(*view.PlayerFigure, look);
}

// The shop replaces this window.
void StarterPackController::OnClickGo() {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    if (!guides.IsFinished(GuideStepEnum::E_StarterPackGO)) {
        guides.SaveStep(GuideStepEnum::E_StarterPackGO);
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideClickGoDoubleStore);
    }
    StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::None, {.placement = MonetizationIAPEventPlacement::PlacementLobbyShop});
}
