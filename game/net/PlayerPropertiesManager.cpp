#include "game/net/PlayerPropertiesManager.h"

#include "engine/core/Ascii.h"
#include "engine/core/Clock.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "game/core/SecretUtils.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/ChangeableConfig.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "platform/RemoteConfiguration.h"
#include "proto/others.pb.h"
#include "proto/personas/personas_api.pb.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr float SYNC_INTERVAL = 120;   // seconds
static const std::string PLAYER_PROPERTIES_KEY = "PlayerPropertiesPb";

static StorageCommon& Common() { return StorageManager::Instance().GetStorage<StorageCommon>(); }

PlayerPropertiesManager::PlayerPropertiesManager() : personas(std::make_unique<Personas>()) {}
PlayerPropertiesManager::~PlayerPropertiesManager() = default;

void PlayerPropertiesManager::Init(std::function<void(bool)> done) {
    Load();
    Sync(std::move(done));
    FetchPlayerPurchaseType();
}

void PlayerPropertiesManager::ForgetPlayer() {
    personas->Clear();
    m_PlayerType = PlayerPurchaseType::UNKNOWN;
    isInitialized = syncLock = false;
    Preferences::Instance().Delete(PLAYER_PROPERTIES_KEY);
}

void PlayerPropertiesManager::Step() {
    syncTimer += Clock::Instance().Delta();
    if (syncTimer < SYNC_INTERVAL || !APIManager::Instance().HasLogin()) return;
    syncTimer = 0;
    Sync();
    FetchPlayerPurchaseType();
    if (m_PlayerType != PlayerPurchaseType::PAID) FetchMarketingOverrides();
}

// ---- What the server knows

void PlayerPropertiesManager::Load() {
    Personas known;
    if (known.ParseFromString(Utils::ReadFromLocal(PLAYER_PROPERTIES_KEY)) && known.ByteSizeLong() > 0) *personas = known;
}

void PlayerPropertiesManager::Sync(std::function<void(bool)> done) {
    auto answer = [done = std::move(done)](bool success) {
        if (done) done(success);
    };
    if (std::exchange(syncLock, true)) return MainLoop::Instance().Post([answer] { answer(false); });
    ChangeableConfig::Instance().FetchDataAsync(false);
    APIManager::Instance().Send(
        *this, CGetPersonas(),
        [this, answer](const SGetPersonas& reply) {
            syncLock = false;
            if (!reply.has_personas()) return answer(false);
            *personas = reply.personas();
            Utils::SaveToLocal(PLAYER_PROPERTIES_KEY, personas->SerializeAsString());
            isInitialized = true;
            answer(true);
        },
        [this, answer](ErrorCode, const std::string& text, const SGetPersonas*) {
            Log::Info("The player's properties were not updated: {}", text);
            syncLock = false;
            answer(false);
        });
}

// ---- How likely the player is to buy

void PlayerPropertiesManager::FetchPlayerPurchaseType() {
    const StorageCommon& common = Common();
    auto stored = static_cast<PlayerPurchaseType>(common.AdsPredictUserGroup.Get());
    if (m_PlayerType == PlayerPurchaseType::UNKNOWN) m_PlayerType = stored;
    if (common.RevenueUSDCents > 0u) {
        m_PlayerType = PlayerPurchaseType::PAID;
        return;
    }
    if (common.AdsUserGroupMarketingOverride && stored > PlayerPurchaseType::UNKNOWN) {
        m_PlayerType = stored;
        return;
    }
    RemoteConfiguration& remote = RemoteConfiguration::Instance();
    if (!remote.Ready()) return;
    ChangeableConfig::Instance().FetchDataAsync(false);
    for (auto [flag, type] : {std::pair{"purchase_probability_most_likely", PlayerPurchaseType::HIGH_POSSIBILITY_TO_PAY},
                              {"purchase_probability_middle", PlayerPurchaseType::LOW_POSSIBILITY_TO_PAY},
                              {"purchase_probability_least_likely", PlayerPurchaseType::NO_POSSIBILITY_TO_PAY}}) {
        if (!remote.IsTrue(flag)) continue;
        m_PlayerType = type;
        return;
    }
}

// Players who came through a campaign may belong to a group of their own.
void PlayerPropertiesManager::FetchMarketingOverrides() {
    if (Common().Marketing.Campaign->empty()) return;
    CGetConfig request;
    request.set_route("campaigns_group");
    APIManager::Instance().Send(
        *this, request,
        [this](const SGetConfig& reply) { ReadCampaigns(reply.config().json()); },
        [](ErrorCode, const std::string& text, const SGetConfig*) { Log::Info("No campaign groups: {}", text); });
}

// {"summer sale": "2"} is group 2 for all campaigns whose names contain these words, regardless of case and spaces.
void PlayerPropertiesManager::ReadCampaigns(const std::string& json) {
    auto plain = [](std::string_view name) {
        std::string text = LowerCase(name);
        std::erase_if(text, [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); });
        return text;
    };
    std::string campaign = plain(Common().Marketing.Campaign.Get());
    auto groups = JsonDocument::Parse(json.empty() ? "{}" : json);
    for (size_t i = 0; groups && i < groups->Root().Size(); ++i) {
        auto [name, value] = groups->Root().At(i);
        if (campaign.find(plain(name)) == campaign.npos) continue;
        auto group = ParseNumber<int>(value.AsPlainText());
        if (!group) return Log::Warning("The group of campaign {} is not a number", name);
        if (*group < 1) continue;
        if (m_PlayerType == PlayerPurchaseType::PAID) return;
        m_PlayerType = static_cast<PlayerPurchaseType>(*group);
        Common().AdsPredictUserGroup = *group;
        Common().AdsUserGroupMarketingOverride = true;
        return;
    }
}
