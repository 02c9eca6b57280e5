// What kind of buyer the player is: judged by their payments if there is enough data, else by the server's forecast.
#include "engine/core/Ascii.h"
#include "engine/data/Preferences.h"
#include "game/config/GameConfigManager.h"
#include "game/core/GameDay.h"
#include "game/core/TimeUtils.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/PlayerPropertiesManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/shop/store/StoreUIModel.h"

int StoreUIModel::GetClientType() const {
    bool known = Preferences::Instance().GetInt("RFMWeight") > 1 && !GameConfigManager::Instance().CountryRfmMap.Empty();
    return static_cast<int>(known ? GetClientTypeByRFM() : GetClientTypeByFirebase());
}

// Recency, frequency and money, each against what is usual in the player's country.
ClientType StoreUIModel::GetClientTypeByRFM() const {
    const GameConfigManager& tables = GameConfigManager::Instance();
    const auto& player = StorageManager::Instance().GetStorage<StorageCommon>();
    const CountryRFMConfig* country = tables.CountryRfmMap.Find(UpperCase(player.Country.Get()));
    const CountryRFMConfig& usual = country ? *country : tables.DefaultRFMConfig;

    auto daysSince = [](uint64_t time) {
        return static_cast<float>(Utils::GetDayInterval(GameDay::Now() / 1000, static_cast<int64_t>(time / 1000)));
    };
    bool payer = player.RevenueCount > 0;
    float recency = payer ? daysSince(player.LastRevenueTime) : player.InstalledAt ? daysSince(player.InstalledAt) : 0;
    float frequency = payer ? static_cast<float>(player.RevenueCount) /
                                  std::max(1.0f, daysSince(static_cast<uint64_t>(PlayerSave().FirstRevenueTime.Get())))
                            : 0;
    float money = payer ? static_cast<float>(player.RevenueUSDCents) / 100 : 0;

    bool recent = recency <= usual.RFMModelRAverage, frequent = frequency >= usual.RFMModelFAverage,
         spender = money >= usual.RFMModelMAverage;
    if (spender)
        return recent ? (frequent ? ClientType::HighValue : ClientType::HighDeep) : frequent ? ClientType::HighBack : ClientType::HighStay;
    return recent ? (frequent ? ClientType::Potential : ClientType::New) : frequent ? ClientType::NormalMaintenance : ClientType::Lose;
}

ClientType StoreUIModel::GetClientTypeByFirebase() const {
    switch (PlayerPropertiesManager::Instance().m_PlayerType) {
        case PlayerPurchaseType::PAID: return ClientType::HighDeep;
        case PlayerPurchaseType::HIGH_POSSIBILITY_TO_PAY: return ClientType::Potential;
        case PlayerPurchaseType::NO_POSSIBILITY_TO_PAY: return ClientType::NormalMaintenance;
        default: return ClientType::New;
    }
}

std::string StoreUIModel::GetPlayerPurchaseTypeName() const {
    static constexpr const char* names[] = {"UNKNOWN", "PAID", "HIGH_POSSIBILITY_TO_PAY", "LOW_POSSIBILITY_TO_PAY",
                                            "NO_POSSIBILITY_TO_PAY"};
    if (!ChangeableConfig::Instance().HasNewRemoteData) return "NULL";
    auto type = static_cast<size_t>(PlayerPropertiesManager::Instance().m_PlayerType);
    return type < std::size(names) ? names[type] : std::to_string(type);   // campaigns have groups of their own
}
