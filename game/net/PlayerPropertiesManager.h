// What the server knows about the player, and how likely they are to buy something: what they are offered depends on it.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <memory>

namespace Tessaly::Network::API::Protocol {
class Personas;
}

enum class PlayerPurchaseType : int {   // campaigns may set further values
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

    // Called after a login. Uses what was last known at once, and asks the server now and every two minutes from then on. `done` is called
    // later, with true if the server has answered.
    void Init(std::function<void(bool)> done = {});
    void Sync(std::function<void(bool)> done = {});
    void ForgetPlayer();                                    // called when another player has logged in

    // Empty at first. Its fields are in "proto/personas/personas_common.pb.h": what the player has paid, when they were last here ...
    const Tessaly::Network::API::Protocol::Personas& PlayerProperties() const { return *personas; }
    bool IsInitialized() const { return isInitialized; }    // the server has answered in this run
    PlayerPurchaseType m_PlayerType{};

private:
    void Step() override;

    void Load();
    void FetchPlayerPurchaseType();
    void FetchMarketingOverrides();
    void ReadCampaigns(const std::string& json);

    std::unique_ptr<Tessaly::Network::API::Protocol::Personas> personas;
    bool isInitialized = false, syncLock = false;
    float syncTimer = 0;                                    // seconds since Step last asked the server
};
