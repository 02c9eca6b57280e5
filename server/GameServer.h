// A game server and a resource server in one, on this machine only. The program "orlenta-server" runs it to play with; a
// test starts its own on a free port and may break its answers:
//
//     GameServer server({.secret = "test"});
//     server.Fail("PUT /api/profile", {.lost = true});
//     ... the game uploads to server.Address() ...
//     EXPECT_EQ(server.FindProfile(1)->version, 7);
//     server.Change([&](Stores& stores) { stores.Of<Player>().Find(1)->mails.push_back(mail); });   // with server/Player.h
//
// Everything here may be called while requests are under way.
#pragma once

#include "server/Fault.h"
#include "server/StoredProfile.h"
#include "server/Stores.h"

#include <functional>

struct GameServerOptions {
    std::string secret;     // shared with the game, which enciphers with it; there is no server without one
    std::string data;       // folder of the players and all else that is kept; without one it is forgotten at the end
    std::string content;    // folder whose "android" part can be downloaded
    std::string seasons;    // folder with what runs for a time: see Seasons.h; without one nothing does
    std::string people;     // folder with those whom the server plays: see People.h; without one nobody else is there
    std::string accounts;   // file with the social network's accounts: [{"id":"1001","name":"Anna","email":"","token":"dev-1001"}]
    int port = 0;           // 0: any free one
    bool developers = false;   // may ask for what nobody else gets
    // For TakeRequests. A server that is played with would grow for ever.
    bool keepRequests = true;
};

// A request as it arrived, deciphered and unpacked.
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

    int Port() const;              // 0 when it could not start, which is logged
    std::string Address() const;   // "http://127.0.0.1:8000"

    // The next request of this route meets the fault; an empty route is any. Several wait for their turn. A route that does
    // not exist is an error.
    void Fail(std::string route, Fault fault);
    // Ends all faults and lets go of the replies that are held.
    void Mend();

    // What has arrived since the last call, in order; also what is still being answered.
    std::vector<ServerRequest> TakeRequests();
    std::vector<std::string> TakeRoutes();   // the same, only the routes

    // From now on each CGetShopConfig gets this SGetShopConfig. For what needs no memory; the others see server/Answer.h.
    void SetAnswer(const google::protobuf::Message& reply);
    void Push(const google::protobuf::Message& message);   // to everybody who is connected for longer than a request
    void SetConfig(const std::string& name, std::string json);   // "common", "minSupportAppVer", ...

    // Reads or changes whatever the server keeps, between two requests. Players count from 1.
    void Change(const std::function<void(Stores&)>& change);
    // The same for a player's save. What is set here looks to the game like the upload of another device.
    std::optional<StoredProfile> FindProfile(uint64_t player) const;
    void SetProfile(uint64_t player, StoredProfile profile);

    // With one session for each player, a login ends the earlier ones: 16 to their requests, 17 to their renewals.
    void SetOneSession(bool value);
    void SetTime(uint64_t utc);   // a clock that stands still, in Greenwich

private:
    class Listener;
    std::unique_ptr<Listener> listener;
};
