#include "game/spare/RewardVideoController.h"

#include "engine/core/Random.h"
#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/AdLogicModel.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/economy/GiftController.h"
#include "game/social/ShareModel.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/LevelUtils.h"

WINDOW(RewardVideoController, RewardVideoController::Path)

RewardVideoController* RewardVideoController::Open(bool invite, RewardedVideoPositionEnum position) {
    auto open = [=](RewardVideoController& window) { window.Init(invite, position); };
    return UIManager::Instance().OpenWindow<RewardVideoController>(Path, UIWindowType::PopupTip, open);
}

// ---- The present

static const BonusConfig* BonusOf(RewardedVideoPositionEnum position) {
    const AdRewardConfig* place = AdLogicModel::Instance().Place(position);
    return place && !place->Bonus.empty() ? FindRow(RewardAdConfigManager::Instance().BonusList, place->Bonus.front(), &BonusConfig::Id) : nullptr;
}

static void GiveReward(RewardedVideoPositionEnum position) {
    constexpr int coins = 200, gems = DiamondReward;
    const BonusConfig* bonus = BonusOf(position);
    if (!bonus || (bonus->Type != "coin" && bonus->Type != "gem")) return;
    int count = Random::Instance().Below(bonus->Min, bonus->Max);
    int reward = bonus->Type == "coin" ? coins : gems;
    CommonUtils::AddReward(reward, count, {ItemChangeReason::Ads});
    if (reward == gems) AdLogicManager::ReportReward(position, {.rewardAmount = count, .data2 = std::to_string(gems)});
    GiftController::Open("Common/Notice4", {{reward, count}}, Text("&key.UI_take_your_reward_text"));
}

bool RewardVideoController::Watch(RewardedVideoPositionEnum position) {
    return AdLogicManager::Instance().TryShowRewardedVideo(position, [position](bool watched) {
        if (watched) GiveReward(position);
    });
}

// ---- The question

void RewardVideoController::PrivateAwake() {
    isPlayDefaultOpenAudio = false;
    Sound::Instance().PlayEffect("sfx_button_l");
}

void RewardVideoController::Init(bool invite, RewardedVideoPositionEnum position) {
    view.PictureImage->SetSprite(invite ? "UICommon:lobby_friends" : "UICommon:icon_video");
    view.QuestionText->SetText(Text(invite ? "&key.UI_rewardVideo_invite_popup_text" : "&key.UI_rewardvideo_popup_desc1_text"));
    view.SureButtonButton->OnClick([this, invite, position] {
        if (invite) {
            AdLogicManager::Instance().specialOrder = inviting = true;
            ShareModel::Instance().MessengerInvite();
        } else {
            Watch(position);
            Close();
        }
    });
}

// After inviting a friend, the player is told when the invitation counts.
void RewardVideoController::OnPause(bool paused) {
    if (!paused && std::exchange(inviting, false)) {
        std::string level = CommonUtils::GetDisplayIDByLevelId(GameConfigManager::Instance().GlobalConfig.InviteRewardLevel);
        NoticeController::Open(UIManager::Instance(), {.DescString = Text("&key.UI_social_invite_howto_msg", level)});
    }
    if (!inviting) Close();
}
