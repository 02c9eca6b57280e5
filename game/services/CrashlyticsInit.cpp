#include "game/services/CrashlyticsInit.h"

#include "engine/core/CrashReports.h"
#include "game/core/EventManager.h"
#include "game/core/OwnedBy.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/PrivacyModel.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "platform/Analytics.h"
#include "platform/Messaging.h"

void CrashlyticsInit::Created() {
    std::function<void(const std::string&)> known = [](const std::string& token) {
        StorageManager::Instance().GetStorage<StorageCommon>().FirebaseInstanceId = token;
        EventManager::Instance().Raise(FirebaseInstanceIdReceived{token});
    };
    Messaging::Instance().Start(OwnedBy(*this, known));
    // Now, so that the first loading reads new values. It asks for them itself once a new player has agreed.
    if (!PrivacyModel::Instance().ShouldShowPrivacy()) ChangeableConfig::Instance().FetchDataAsync(false);
}

// The player has an id only after the first login.
void CrashlyticsInit::Step() {
    if (userIdSet || !StorageManager::Instance().Inited()) return;
    uint64_t player = CurrentPlayerId();
    if (player == 0) return;
    userIdSet = true;
    CrashReports::SetUser(std::to_string(player));
    if (Analytics::Instance().Ready()) Analytics::Instance().SetUser(std::to_string(player));
}
