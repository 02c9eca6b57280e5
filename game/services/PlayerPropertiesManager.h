// What the server knows of the player, and how likely he is to buy something: by that others choose what they offer him.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <memory>

namespace Tessaly::Network::API::Protocol {
class Personas;
}

enum class PlayerPurchaseType : int {   // a campaign may set further ones
    UNKNOWN,
    PAID,
    HIGH_POSSIBILITY_TO_PAY,
    LOW_POSSIBILITY_TO_PAY,
    NO_POSSIBILITY_TO_PAY,
};

class PlayerPropertiesManager : public Manager<PlayerPropertiesManager> {
public:
    PlayerPropertiesManager();
    ~PlayerPropertiesManager() override;

    // After a login. What was known last counts at once; the server is asked now, and again every two minutes. `done` hears later
    // whether it has answered.
    void Init(std::function<void(bool)> done = {});
    void Sync(std::function<void(bool)> done = {});
    void ForgetPlayer();                                    // another one has logged in

    // Empty at first. "proto/personas/personas_common.pb.h" has its fields: what he has paid, when he was here last ...
    const Tessaly::Network::API::Protocol::Personas& PlayerProperties() const { return *personas; }
    bool IsInitialized() const { return isInitialized; }    // the server has answered in this run
    PlayerPurchaseType m_PlayerType{};

private:
    void Step() override;

    void Load();
    void FetchPlayerPurchaseType();
    void FetchMarketingOverrides();
    void TakeCampaigns(const std::string& json);

    std::unique_ptr<Tessaly::Network::API::Protocol::Personas> personas;
    bool isInitialized = false, syncLock = false;
    float syncTimer = 0;                                    // seconds since the server was last asked
};
