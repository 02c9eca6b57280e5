#include "game/economy/GiftController.h"

#include "engine/core/LayoutGroup.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/core/OwnedBy.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/Presents.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(GiftController, "Common/WelcomeBack", "Common/MailClient", "Common/Coupon")

void GiftController::Open(const std::string& path, const RewardList& rewards, const std::string& title, const std::string& words) {
    UIManager& windows = UIManager::Instance();
    if (windows.GetUIWindow(path)) {
        auto open = [=] { Presents::Show([=] { Open(path, rewards, title, words); }); };
        windows.WhenClosed(path, windows, [open, window = CheckChainModel::Instance().ExpectWindow()] {
            Tween::After(1, [open, window] { open(); }).On(UIManager::Instance());
        });
        return;
    }
    windows.OpenWindow<GiftController>(path, UIWindowType::Normal, [&](GiftController& window) { window.Show(rewards, title, words); });
}

void GiftController::PrivateAwake() {
    view.ButtonButton->OnClick([this] { Close(); });
}

void GiftController::Show(const RewardList& given, const std::string& title, const std::string& words) {
    view.TitleTextText->SetPlainText(title);
    view.WordsText->SetPlainText(words);
    for (auto& [id, count] : given) {
        RewardCellView cell;
        if (CommonGetRewardController::IsHidden(id) || !cell.Make(&*view.RewardsTransform)) continue;
        CommonUtils::SetRewardIconAndCountAuto(*cell.IconImage, &*cell.AmountText, id, count, -1, "");
        rewards[id] = count;
    }
    if (rewards.Empty()) return;
    Node &row = *view.RewardsTransform, &cell = *row.Child(0);
    float count = static_cast<float>(row.ChildCount()), gap = LayoutGroup::Of(cell)->Spacing().x;
    row.SetScale(std::min(row.Size().x / (count * (cell.Size().x + gap) - gap), 1.0f));   // many are smaller
}

// The window stays until the currency bar has counted the rewards and gone, unless the player closes it once more.
void GiftController::Close() {
    std::vector<RewardFlight> flights;
    for (size_t place = 0; auto& [id, count] : std::exchange(rewards, {}))
        flights.push_back({id, count, view.RewardsTransform->Children()[place++]->World()});
    if (flights.empty()) return UIWindow::Close();
    view.ButtonTransform->SetActive(false);
    CommonGetRewardTopController::Join(flights, OwnedBy(*this, [this] { UIWindow::Close(); }), true);
}
