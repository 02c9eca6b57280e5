// Keeps the server's copy of the save, the player's profile, in step with the one on this device.
//
// Each upload names the version that it follows on, and the server refuses it when it has another one. Mostly that one came
// from here too, and only the answer was lost. Else another device has played on. Who has done nothing here since goes on with its
// save; else the player chooses which one lives, and until then neither is overwritten.
#pragma once

#include "engine/core/Manager.h"
#include "game/save/Profile.h"

#include <functional>

namespace Tessaly::Network::API::Protocol {
class Profile;
}

class ProfileSync : public Manager<ProfileSync> {
public:
    // After each login, and when the session of an earlier run goes on. Answers later, unless `owner` is gone: true once both copies
    // are in step, which may take the player's choice.
    void GetOrCreateProfile(Object& owner, std::function<void(bool)> callback);

    bool Busy() const { return syncLock; }          // the server is being asked
    bool InConflict() const { return conflict.has_value(); }
    // Whether he has done anything on this device that the server has not had. What the game does by itself before he plays is nothing.
    bool HasNews() const;
    // The choice. False when the server's save cannot be read: the conflict goes on, and nothing has changed.
    bool ResolveProfileConflict(const ::Profile& serverProfile, bool useServer);
    void AskAgain() { conflictTaken = false; }      // who was to let him choose has gone
    // Whether the conflict shows what the server has now. The moment in which the player can choose may come late, and the other
    // device plays on: then the server is asked, and the conflict is reported anew.
    bool IsConflictFresh();

    // The player has closed the game: the server still gets what he did last, in frames that take no time of the game. One that
    // does not answer holds him up for a moment only; the next start uploads it then.
    void UploadLast();

    // The save on this device follows on no version of the server's any more.
    void Forget();

    // Least seconds between two uploads of ordinary changes; 0 or less is ignored.
    float RemoteInterval() const { return remoteInterval; }
    void SetRemoteInterval(float seconds) { if (seconds > 0) remoteInterval = seconds; }

    uint64_t RemoteVersionACK() const { return acknowledged; }   // the newest one that the server is known to have had
    uint64_t RemoteVersionSYN() const { return sent; }           // the first one sent after it, while no answer came

private:
    // A save that went to the server, or came from it.
    struct Known {
        std::string digest;
        uint64_t version = 0;                       // of the save on this device, then
    };

    void Created() override;
    void Step() override;

    bool MayAsk() const;
    Known Remember(std::string_view json, uint64_t version);   // as ours
    // Fills the save into a message that is about to be sent, and remembers it.
    Known AddSave(Tessaly::Network::API::Protocol::Profile& message);
    void Fetch();
    Routine CreateProfile();
    Routine UploadProfile();
    void OnServerProfileConflict(const ::Profile& serverProfile);
    void RaiseConflict();

    // Replies to a request are dropped once there is a later one.
    int BeginRequest();
    bool EndRequest(int number);

    void SetVersions(uint64_t ack, uint64_t syn);   // stores them at once
    // The server has this version, and the save here follows on it: `changed` says whether it has gone on since.
    void Follow(uint64_t version, bool changed);

    uint64_t acknowledged = 0, sent = 0;
    // The saves that this one follows on: those that were sent, since the last that the server confirmed, and those that the
    // player gave up for it. A version alone proves nothing, for other devices count too.
    std::vector<Known> ours;
    uint64_t player = 0;                            // whose they are

    Signal<bool> waiting;                           // for the server, or for the player's choice
    std::optional<::Profile> conflict;              // the server's save, until the player has chosen
    bool conflictTaken = false;                     // somebody lets the player choose
    float conflictTick = 0;                         // seconds since it was last raised
    double conflictTime = 0;                        // when the server was last asked about it; real time

    int request = 0;                                // number of the last one
    bool syncLock = false;                          // its answer has not come
    float remoteInterval = 30;
    float RemoteTickTime = 0;                       // seconds since the last upload
};
