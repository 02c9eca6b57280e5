#include "game/services/ads/RewardNWInfinityEnergyController.h"

#include "engine/ui/Controls.h"
#include "game/economy/EnergyModel.h"
#include "game/ui/windows/UIManager.h"

static constexpr const char* path = "Common/RewardNWInfinityEnergy";

WINDOW(RewardNWInfinityEnergyController, path)

RewardNWInfinityEnergyController* RewardNWInfinityEnergyController::Open(const ItemChangeReasonArgs& reason) {
    EnergyModel::Instance().SetEnergyUnlimitedTime(3'600'000, reason);
    return UIManager::Instance().OpenWindow<RewardNWInfinityEnergyController>(path, UIWindowType::PopupTip);
}

void RewardNWInfinityEnergyController::PrivateAwake() {
    view.OkButtonButton->OnClick([this] { Close(); });
}
