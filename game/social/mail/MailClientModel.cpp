#include "game/social/mail/MailClientModel.h"

#include "engine/core/Log.h"
#include "engine/core/Signal.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/economy/GiftController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"

static const ClientMailConfig* ValidMail(int id) {
    const ClientMailConfig* mail = GameConfigManager::Instance().ClientMailConfigs.Find(id);
    if (!mail || (mail->rewardId && mail->rewardNumber && mail->rewardId->size() == mail->rewardNumber->size())) return mail;
    Log::Error("Letter {} needs one rewardNumber for each rewardId", id);
    return nullptr;
}

void MailClientModel::Send(int mailId) {
    if (ValidMail(mailId)) PlayerSave().ClientMailSet.Add(mailId);
}

static void Give(const ClientMailConfig& mail) {
    RewardList rewards = CommonUtils::SumOfRewards(*mail.rewardId, *mail.rewardNumber);
    for (auto& [id, count] : rewards)
        Guarded("a reward of a letter", [&, id = id, count = count] { CommonUtils::AddReward(id, count, {ItemChangeReason::Iap}); });
    GiftController::Open("Common/MailClient", rewards, Text("UI_Mail_Letters"), Text(mail.Desc));
}

// Each letter leaves the save before its rewards are given: if one of them fails, the others aren't given again and again.
bool MailClientModel::Trigger() {
    auto& waiting = PlayerSave().ClientMailSet;
    bool delivered = false;
    for (int id : std::vector<int>(waiting.begin(), waiting.end()))
        if (const ClientMailConfig* mail = ValidMail(id)) {
            waiting.Remove(id);
            Give(*mail);
            delivered = true;
        }
    return delivered;
}

CHECK_STEP(CheckClientMail) { return MailClientModel::Trigger(); }

// Players who were away for some days get a letter.
CHECK_STEP(CheckCycleEnergy) {
    auto& due = PlayerSave().LastLoginDate;
    int64_t now = GameDay::Now(), before = due;
    due = now + int64_t{GameConfigManager::Instance().GlobalConfig.GiveEnergyPushTime} * 1000;
    if (before <= 0 || now < before) return false;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRecallReward);
    MailClientModel::Send(1);
    return MailClientModel::Trigger();
}
