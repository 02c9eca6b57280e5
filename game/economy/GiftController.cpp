#include "game/economy/GiftController.h"

#include "engine/core/LayoutGroup.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/EffectManager.h"
#include "game/economy/Presents.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(GiftController, "Common/WelcomeBack", "Common/MailClient", "Common/Coupon", "Common/Notice4")

void GiftController::Open(const std::string& path, const Arriving& rewards, const std::string& title, const std::string& words) {
    UIManager& windows = UIManager::Instance();
    if (windows.GetUIWindow(path)) {
        auto again = [=, window = CheckChainModel::Instance().ExpectWindow()] { Presents::Show([=] { Open(path, rewards, title, words); }); };
        return windows.WhenClosed(path, windows, [again] { Tween::After(1, again).On(UIManager::Instance()); });
    }
    // Over whatever is open, which may be the letter in which the player has tapped the coupon's link.
    windows.OpenWindow<GiftController>(path, UIWindowType::PopupTip, [&](GiftController& window) { window.Show(rewards, title, words); });
}

void GiftController::PrivateAwake() {
    view.ButtonButton->OnClick([this] { Close(); });
}

void GiftController::Show(const Arriving& given, const std::string& title, const std::string& words) {
    view.TitleTextText->SetPlainText(title);
    view.WordsText->SetPlainText(words);
    // In small letters, twice as much fits. A longer text can be scrolled.
    Node& text = *view.WordsTransform;
    float whole = view.WordsText->PreferredHeight(text.Parent()->Size().x);
    if (whole > 2 * text.Size().y) text.SetHeight(whole);
    rewards = given;
    cells = CommonGetRewardController::CellsOf(rewards);
    for (auto [id, count] : cells) {
        RewardCellView cell;
        if (!cell.Make(&*view.RewardsTransform)) return;
        CommonUtils::SetRewardIconAndCountAuto(*cell.IconImage, &*cell.AmountText, id, count, -1, words.empty() ? "X" : "");
    }
    if (cells.empty()) return;
    Node &row = *view.RewardsTransform, &cell = *row.Child(0);
    float count = static_cast<float>(row.ChildCount()), gap = LayoutGroup::Of(cell)->Spacing().x;
    row.SetScale(std::min(row.Size().x / (count * (cell.Size().x + gap) - gap), row.Scale().x));   // many are smaller
}

void GiftController::Close() {
    float seconds = WindowName() == "Common/Notice4" ? 1.2f : 0.8f;   // a treat takes its time on the way to the cake
    UIWindow::Close();                                      // first: they fly into what it has covered
    rewards = {};
    for (size_t place = 0; auto [id, count] : std::exchange(cells, {}))
        EffectManager::Instance().FlyReward(id, count, view.RewardsTransform->Children()[place++]->World(), seconds);
}
