// Collects what analytics wants to know, and sends it to the server in batches: in order, each event once, also when the program
// was killed in between. Nothing leaves before the player has agreed, and nobody waits for it.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/CommonGameEventType.h"

#include <deque>
#include <exception>
#include <memory>
#include <string>
#include <vector>

enum class ErrorCode : int;

namespace google::protobuf {
class Message;
}

class BIManager : public Manager<BIManager> {
public:
    BIManager();
    ~BIManager() override;

    void SendCommonGameEvent(CommonGameEventType type, const std::vector<std::string>& params = {});
    void SendEvent(const google::protobuf::Message& event);
    enum class AdEventType { Fill = 2, PlayStart, PlayFinish };                   // the numbers are those of the messages
    struct Advert {
        std::string kind, network, place;                                         // "RewardVideo" or "Interstitial"; where in the game
        float ecpm = 0;
    };
    void SendAdEvent(AdEventType type, const Advert& advert);
    void SendErrorEvent(const std::string& number, const std::string& message);   // `number` names the kind of fault
    // Reports a fault that was caught; `request` names the message that it happened with.
    void SendException(const std::exception& error, const std::string& request = {});

private:
    struct Batch;

    void Created() override;
    void Started() override { TickSession(); }
    void Step() override;
    void OnPause(bool paused) override { if (paused) Store(); }
    void OnQuit() override { Store(); }

    void Load();
    void Store();                                // what has changed since it was last stored
    void Drop(size_t place);
    Routine Upload();
    void Refused(ErrorCode code, const std::string& message);
    void TickSession();

    std::deque<std::unique_ptr<Batch>> batches;  // the oldest first
    int nextNumber = 1;
    bool sending = false;                        // the first one is under way
    int failures = 0;                            // of its attempts, one after the other
    float sendTimer = 0, backupTimer = 0, sessionTimer = 0;   // seconds since then
    uint64_t errorWindow = 0;                    // the last ten seconds in which there were faults,
    int errorsInWindow = 0;                      // and how many
};
