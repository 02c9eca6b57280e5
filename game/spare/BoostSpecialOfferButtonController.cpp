#include "game/spare/BoostSpecialOfferButtonController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/economy/RewardUtils.h"
#include "game/level/offers/BoostSpecialOfferModel.h"
#include "game/net/APIManager.h"

bool BoostSpecialOfferButtonController::Shown() { return !BoostSpecialOfferModel::Instance().GetBoostSpecialOfferConfig().empty(); }

void BoostSpecialOfferButtonController::PrivateAwake() {
    view.Button->OnClick([] { BoostSpecialOfferModel::Instance().Open(); });
}

void BoostSpecialOfferButtonController::Refresh() {
    std::vector<SaleModel::Sale> packages = BoostSpecialOfferModel::Instance().GetBoostSpecialOfferConfig();
    if (packages.empty()) return;
    const SaleConfig& first = *packages.front();
    view.IconImage->SetSprite(CommonUtils::GetRewardImage(first.RewardItemList.front()));
    view.TimeText->SetText(CommonUtils::FormatLongToTimeStr(first.EndTime - APIManager::Instance().GetServerTime()));
}
