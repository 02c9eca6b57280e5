#include "game/shop/store/StoreGiftbagItemNewController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/economy/RewardUtils.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/shop/store/StoreUINewController.h"
#include "views/StoreGiftbagItemNewView.h"
#include "views/StoreGiftbagRewardView.h"

void StoreGiftbagItemNewController::Create(Node& parent, const ShopConfig& bag) {
    const BundleConfig* bundle = FindRow(GameConfigManager::Instance().BundleConfigs, bag.Id, &BundleConfig::ShopItemId);
    StoreGiftbagItemNewView cell;
    if (!bundle || !cell.Make(&parent)) return;
    cell.TitleText->SetTerm(bundle->Name);
    cell.IconImage->SetSprite("StoreAtlas/StoreAtlas:" + bundle->Icon);
    cell.PriceText->SetText(StoreUIModel::Instance().GetPrice(bag.Id));
    StoreUINewController::ShowTag(*cell.TagImage, *cell.TagWordText, bag);
    for (size_t i = 0; i < std::min(bundle->BundleItemList.size(), bundle->BundleItemCountList.size()); ++i) {
        int id = bundle->BundleItemList[i], count = static_cast<int>(bundle->BundleItemCountList[i]);
        if (i == 0) cell.GemsText->SetText(Utils::FormatNumber(count));
        StoreGiftbagRewardView more;
        if (i == 0 || !more.Make(cell.GoodsTransform)) continue;
        more.IconImage->SetSprite(CommonUtils::GetRewardImage(id));
        more.AmountText->SetText("x" + CommonUtils::GetRewardNumText(id, count));
    }
    cell.BuyButtonButton->OnClick([&bag] { StoreUINewController::Buy(bag); });
}
