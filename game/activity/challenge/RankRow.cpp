#include "game/activity/challenge/RankRow.h"

#include "game/activity/challenge/endless/RankingModel.h"
#include "game/config/Text.h"
#include "game/economy/TipRewardController.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/TipBubble.h"

void ShowRank(RankRowView& row, int place, const std::string& name, int64_t score, const std::string& box, const RewardList& rewards, bool own) {
    row.Image->SetSprite(own ? "UICommon:card_selected" : "UICommon:card");
    row.MedalImage->SetSprite(place <= 3 ? fmt::format("UICommon:medal_{}", place) : "UICommon/Frame:disc");
    row.PlaceText->SetText(std::to_string(place));
    row.NameText->SetPlainText(name);
    row.ScoreText->SetText(Utils::FormatNumber(score));
    row.BoxTransform->SetActive(!rewards.Empty());
    if (rewards.Empty()) return;
    row.BoxImage->SetSprite(box);
    for (Signal<>* signal : {&row.BoxButton->Clicked, &row.BoxButton->Down}) *signal = {};   // the row over the list is filled again, too
    TipBubble::ShowOnTap(*row.BoxButton, [rewards, at = Ref<Node>(*row.BoxTransform)] { TipRewardController::ShowTipMsg(rewards, *at); });
}

std::string OwnName() {
    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    return LeaderboardEntry{.PlayerId = CurrentPlayerId(), .FacebookName = player.FacebookName}.Name();
}

void PinOwnRow(Node& row, const LongList& list, int own) {
    auto place = static_cast<float>(own);
    bool above = own >= 0 && list.IndexAt(0) > place + 0.1f, below = own < 0 || list.IndexAt(1) < place + 0.9f;
    row.SetActive(above || below);
    row.SetAnchored({0, above ? row.Parent()->Size().y - row.Size().y : 0});
}
