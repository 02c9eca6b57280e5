// A game server and a resource server in one, for this machine only. The program "orlenta-server" runs it for playing; a test starts its
// own on a free port and can make its replies fail:
//
//     GameServer server({.secret = "test"});
//     server.Fail("PUT /api/profile", {.lost = true});
//     ... the game uploads to server.Address() ...
//     EXPECT_EQ(server.FindProfile(1)->version, 7);
//     server.Change([&](Stores& stores) { stores.Of<Player>().Find(1)->mails.push_back(mail); });   // with server/Player.h
//
// All of this is thread-safe, even while requests are being answered.
#pragma once

#include "server/Fault.h"
#include "server/StoredProfile.h"
#include "server/Stores.h"

#include <functional>

struct GameServerOptions {
    std::string secret;     // encryption key, shared with the game; without it the server doesn't start
    std::string data;       // folder for players and all other records; if empty, they are lost when the server ends
    std::string content;    // folder whose "android" subfolder can be downloaded
    std::string seasons;    // folder of seasons, sales and other limited events: see Seasons.h; without it there are none
    std::string people;     // folder of the made-up people: see People.h; without it there are none
    std::string accounts;   // file with the social network's accounts: [{"id":"1001","name":"Anna","email":"","token":"dev-1001"}]
    std::string folders;    // where everything about the player is kept, one a line, for texts that say how to delete it
    int port = 0;           // 0: any free port
    bool developers = false;   // allows requests that only developers may send
    // For TakeRequests. The program turns this off, or its memory would grow without end.
    bool keepRequests = true;
};

// A request that has arrived, decrypted and unpacked.
struct ServerRequest {
    std::string route;                            // "PUT /api/profile", "HEAD /android/ui/map2.ab"
    std::string message;
    std::map<std::string, std::string> headers;   // by name in lower case

    template <class Message>
    Message As() const {
        Message read;
        read.ParseFromString(message);
        return read;
    }
};

class GameServer {
public:
    explicit GameServer(GameServerOptions options);
    ~GameServer();

    int Port() const;              // 0 if the server could not start; the reason is logged
    std::string Address() const;   // "http://127.0.0.1:8000"

    // The next request of this route gets the fault; an empty route means any. Several faults for a route are used up in turn. Logs an
    // error if the route doesn't exist.
    void Fail(std::string route, Fault fault);
    // Removes all faults and sends the replies that are held back.
    void ClearFaults();

    // Requests that have arrived since the last call, in order, even if they are still being answered.
    std::vector<ServerRequest> TakeRequests();
    std::vector<std::string> TakeRoutes();   // the same, only the routes

    // Every CGetShopConfig now gets this SGetShopConfig. For replies that are always the same; for others see server/Answer.h.
    void SetAnswer(const google::protobuf::Message& reply);
    void Push(const google::protobuf::Message& message);   // to every player with an open channel
    void SetConfig(const std::string& name, std::string json);   // "common", "minSupportAppVer", ...

    // Reads or changes any of the server's records, between two requests. Player ids start at 1.
    void Change(const std::function<void(Stores&)>& change);
    // The same for a player's save. To the game, a save set here looks like an upload from another device.
    std::optional<StoredProfile> FindProfile(uint64_t player) const;
    void SetProfile(uint64_t player, StoredProfile profile);

    // If only one session is allowed, a login ends the player's earlier ones: their requests get error 16, their renewals error 17.
    void SetOneSession(bool value);
    void SetTime(uint64_t utc);   // stops the server's clock at this time, in ms; local time is UTC from then on

private:
    class Listener;
    std::unique_ptr<Listener> listener;
};
