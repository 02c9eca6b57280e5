// Keeps the server's copy of the save, the player's profile, in step with the one on this device.
//
// Each upload names the version that it is based on, and the server refuses it if it has another one. Usually that one came from here
// too, and only the reply was lost. Otherwise the player has played on another device, or has signed in to an account that has a game: if
// they have done nothing here since, the game goes on with the server's save; if they have, they choose which one to keep, and until then
// neither is overwritten.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/Profile.h"

#include <functional>

namespace Tessaly::Network::API::Protocol {
class Profile;
}

class ProfileSync : public Manager<ProfileSync> {
public:
    // Called when another device may have changed the server's copy: after a login, after an account was linked, when the session of an
    // earlier run is resumed, and when the player returns to the game. Calls back later, unless `owner` is gone: with true once it is clear
    // which copy the game goes on with, which may take the player's choice, or with false if that failed.
    void GetOrCreateProfile(Object& owner, std::function<void(bool)> callback);

    bool Busy() const { return syncLock; }          // a request to the server is under way
    bool InConflict() const { return conflict.has_value(); }
    // Whether the player has done anything here that the server does not have. What the game changes before they play does not count.
    bool HasUnsentProgress() const;
    // Ends the conflict as the player has chosen. Returns false if the server's save is unreadable: then nothing changes.
    bool ResolveProfileConflict(const ::Profile& serverProfile, bool useServer);
    void AskAgain() { conflictTaken = false; }      // the window with the choice is gone: raise the conflict again
    // Whether the conflict still shows the server's current save. The player may be able to choose only much later, while the other device
    // plays on: then this asks the server again and returns false, and the conflict is raised again.
    bool IsConflictFresh();

    // Called when the player closes the game: waits a moment for the last changes to be uploaded, while no game time passes. If the server
    // does not answer, the next start uploads them.
    void UploadLast();

    // Forgets which version on the server the save on this device is based on.
    void Forget();

    // Minimum seconds between two uploads of ordinary changes; setting 0 or less is ignored.
    float RemoteInterval() const { return remoteInterval; }
    void SetRemoteInterval(float seconds) { if (seconds > 0) remoteInterval = seconds; }

    uint64_t RemoteVersionACK() const { return acknowledged; }   // the newest version known to have reached the server
    uint64_t RemoteVersionSYN() const { return sent; }           // the first version sent after that, while there is no reply

private:
    // A save that went to the server, or came from it.
    struct BaseSave {
        std::string digest;
        uint64_t version = 0;                       // LocalVersion at that time
    };

    void Created() override;
    void Step() override;

    bool MayAsk() const;
    BaseSave Remember(std::string_view json, uint64_t version);   // adds this save to `baseSaves`
    // Fills the save into a message that is about to be sent, and remembers it.
    BaseSave AddSave(Tessaly::Network::API::Protocol::Profile& message);
    void Fetch();
    Routine CreateProfile();
    Routine UploadProfile();
    void OnServerProfileConflict(const ::Profile& serverProfile);
    void RaiseConflict();

    // Replies to a request are dropped once there is a later one.
    int BeginRequest();
    bool EndRequest(int number);

    void SetVersions(uint64_t ack, uint64_t syn);   // stores them at once
    // The save here is now based on this version of the server's; `changed` says whether it has changed since.
    void SetBaseVersion(uint64_t version, bool changed);

    uint64_t acknowledged = 0, sent = 0;
    // The saves that this one is based on: the last that the server confirmed, those sent since then, and those that the player gave up
    // for it. They are recognised by their digest, since other devices may use the same version numbers.
    std::vector<BaseSave> baseSaves;
    uint64_t player = 0;                            // the id of the player to whom `baseSaves` belongs

    Signal<bool> waiting;                           // callbacks that wait for the server, or for the player's choice
    std::optional<::Profile> conflict;              // the server's save, until the player has chosen
    bool conflictTaken = false;                     // a window lets the player choose
    float conflictTick = 0;                         // seconds since it was last raised
    double conflictTime = 0;                        // when the server was last asked about it; real time

    int request = 0;                                // number of the last one
    bool syncLock = false;                          // no reply to it yet
    float remoteInterval = 30;
    float remoteTickTime = 0;                       // seconds since the last upload
};
