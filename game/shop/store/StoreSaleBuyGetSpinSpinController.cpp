#include "game/shop/store/StoreSaleBuyGetSpinSpinController.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/TopUIController.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

static constexpr const char* path = "Common/StoreSaleBuyGetSpinSpin";

WINDOW(StoreSaleBuyGetSpinSpinController, path)

StoreSaleBuyGetSpinSpinController* StoreSaleBuyGetSpinSpinController::Open(StoreSaleModel::Sale sale) {
    return UIManager::Instance().OpenWindow<StoreSaleBuyGetSpinSpinController>(
        path, UIWindowType::PopupTip, [&](StoreSaleBuyGetSpinSpinController& window) { window.SetData(sale); });
}

void StoreSaleBuyGetSpinSpinController::SetData(StoreSaleModel::Sale shown) {
    sale = std::move(shown);
    view.SpinButtonButton->OnClick([this] { OnClickSpinButton(); });
    for (const StoreSaleBuyGetSpinSpinConfig& field : sale->SpinConfig) {
        RewardCellView cell;
        if (!cell.Make(&*view.CellsTransform)) continue;
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, field.Type, field.Value, -1, "");
        cell.Button->SetInteractable(false);
    }
}

void StoreSaleBuyGetSpinSpinController::OnClickSpinButton() {
    const StoreSaleBuyGetSpinSpinConfig* won = StoreSaleModel::Instance().Spin(*sale);
    if (!won) return Close();
    view.SpinButtonButton->SetInteractable(false);
    view.SpinButtonImage->SetSprite("UICommon:button_grey");
    view.CloseButtonTransform->SetActive(false);
    Sound::Instance().PlayEffect("sfx_shopsale_spin");
    Run(Turn(static_cast<size_t>(won - sale->SpinConfig.data())));
}

// Two rounds and a bit, ever more slowly.
Routine StoreSaleBuyGetSpinSpinController::Turn(size_t won) {
    const std::vector<Node*>& cells = view.CellsTransform->Children();
    size_t steps = cells.size() * 2 + won;
    for (size_t step = 0; step <= steps; ++step) {
        for (size_t i = 0; i < cells.size(); ++i)
            cells[i]->Get<Image>()->SetSprite(i == step % cells.size() ? "UICommon:cell_gold" : "UICommon:cell");
        co_await Seconds(0.04f + 0.2f * std::pow(static_cast<float>(step) / static_cast<float>(steps + 1), 4.0f));
    }
    Sound::Instance().PlayEffect("sfx_shopsale_spin_show");
    co_await Seconds(0.6f);
    CommonGetRewardController::Open({{sale->SpinConfig[won].Type, sale->SpinConfig[won].Value}}, TopUIController::ShowBalances);
    Close();
}
