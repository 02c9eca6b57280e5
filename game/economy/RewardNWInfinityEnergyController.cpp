#include "game/economy/RewardNWInfinityEnergyController.h"

#include "engine/ui/Controls.h"
#include "game/economy/EnergyModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(RewardNWInfinityEnergyController, RewardNWInfinityEnergyController::Path)

RewardNWInfinityEnergyController* RewardNWInfinityEnergyController::Open(const ItemChangeReasonArgs& reason) {
    EnergyModel::Instance().SetEnergyUnlimitedTime(3'600'000, reason);
    return UIManager::Instance().OpenWindow<RewardNWInfinityEnergyController>(Path, UIWindowType::PopupTip);
}

void RewardNWInfinityEnergyController::PrivateAwake() {
    view.OkButtonButton->OnClick([this] { Close(); });
}
