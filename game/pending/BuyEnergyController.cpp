#include "game/shop/prompts/BuyEnergyController.h"

#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/economy/EnergyModel.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"

// Until its window stands, a plain question sells the same.
BuyEnergyController* BuyEnergyController::Open() {
    int price = GameConfigManager::Instance().GlobalConfig.EnergyGemPrice;
    EnergyModel& energy = EnergyModel::Instance();
    NoticeController::Open(energy, {.DescString = LocalizationManager::Instance().GetLocalizedStringWithFormats("UI_energy_buy_question", price),
                                    .OKCallback =
                                        [&energy] {
                                            if (!energy.BuyEnergyWithDiamond()) CommonUtils::ShowCommonWarning("UI_energy_buy_no_gems");
                                        },
                                    .OKButtonText = LocalizationManager::Instance().GetLocalizedString("UI_button_yes"),
                                    .HasCancelButton = true});
    return nullptr;
}
