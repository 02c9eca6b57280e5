// Collects events for analytics, and sends them to the server in batches: in order, and none twice, even if the program is killed in
// between. The oldest are dropped if too many wait, or if the server keeps refusing them. Nothing is sent before the player has agreed,
// and nothing waits for the server.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/CommonGameEventType.h"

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
    enum class AdEventType { Fill = 2, PlayStart, PlayFinish };                   // numbered like those in the protobuf messages
    struct Advert {
        std::string kind, network, place;                                         // "RewardVideo" or "Interstitial"; place in the game
        float ecpm = 0;
    };
    void SendAdEvent(AdEventType type, const Advert& advert);
    void SendErrorEvent(const std::string& number, const std::string& message);   // `number` names the kind of fault
    // Reports an exception that was caught; `request` names the message that was being handled, if any.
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
    void OnUploadFailed(ErrorCode code, const std::string& message);
    void TickSession();

    std::deque<std::unique_ptr<Batch>> batches;  // the oldest first
    int nextNumber = 1;
    bool sending = false;                        // the first batch is being sent
    int failures = 0;                            // failed attempts in a row to send the first batch
    float sendTimer = 0, backupTimer = 0, sessionTimer = 0;   // seconds since the last sending, backup and session check
    uint64_t errorWindow = 0;                    // the last period of ten seconds with errors,
    int errorsInWindow = 0;                      // and how many there were
};
