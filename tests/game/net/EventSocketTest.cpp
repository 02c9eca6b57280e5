// The persistent connection to the server, with both of its ends.
#include "game/net/EventSocket.h"

#include "proto/others.pb.h"
#include "proto/profile.pb.h"
#include "tests/game/net/ServerFixture.h"

using namespace Tessaly::Network::API::Protocol;
using testing::ElementsAre;
using testing::IsEmpty;

class EventSocketTest : public ServerFixture {
protected:
    // The constructor runs after that of ServerFixture but before SetUp and the test body, so the
    // switch is already on when Connect calls InitWebsocket.
    EventSocketTest() { ConfigurationController::Instance().Socket_IO_Enabled = true; }

    void Connect() {
        // ASSERT_TRUE leaves only Connect when the login fails; the test body that called it goes
        // on, without a socket.
        ASSERT_TRUE(LogIn());
        AwaitNoRequests();                           // it also asks for the time
        api.InitWebsocket();
        Await([&] { return api.WebsocketConnected(); });
    }

    APIManager& api = APIManager::Instance();
};

TEST_F(EventSocketTest, CarriesRequestsAndPushes) {
    int64_t pushed = 0;
    api.OnPush<SHeartBeat>([&](const SHeartBeat& push) { pushed = static_cast<int64_t>(push.timestamp()); });
    Connect();
    server.SetProfile(1, {.version = 9, .json = "{\"long\":\"" + std::string(3'000, 'x') + "\"}"});   // long enough to be sent compressed
    // Drops what the login and the connecting left in the server's list, so that the single
    // request counted below is the one made by Ask.
    server.TakeRequests();
    // The extra parentheses keep the comma between the template arguments from splitting the
    // macro's arguments.
    EXPECT_THAT((Ask<CGetProfile, SGetProfile>()), testing::HasSubstr("xxxx"));
    std::vector<ServerRequest> requests = server.TakeRequests();
    // ASSERT rather than EXPECT, because the next line reads requests[0].
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_THAT(requests[0].headers, IsEmpty()) << "it must not be sent over HTTP";

    SHeartBeat push;
    push.set_timestamp(7);
    server.Push(push);
    Await([&] { return pushed == 7; });

    api.CloseWebsocket();
    EXPECT_FALSE(api.WebsocketConnected());
    // With the socket closed, the same question must still be answered: sending may not depend on
    // an open connection.
    EXPECT_THAT((Ask<CGetProfile, SGetProfile>()), testing::HasSubstr("xxxx"));
}

TEST_F(EventSocketTest, StrangersAreDisconnected) {
    std::vector<std::string> events;
    EventSocket socket;
    socket.Received = [&](const std::string& event, const GameSocket::Packet&) { events.push_back(event); };
    auto open = [&](const std::string& address) {
        // Emptied for each attempt, so that ElementsAre sees the events of one address only. The
        // wait ends at the first event of whatever name, and the check then demands that it was an
        // error and came alone.
        events.clear();
        socket.Open(address, {{"x-token", "t-1-1-made up"}});
        Await([&] {
            socket.Step(0);
            return !events.empty();
        });
    };
    open(server.Address() + "/socket.io/");
    EXPECT_THAT(events, ElementsAre("error"));
    open(server.Address() + "/api/");                       // there is no socket at this address
    EXPECT_THAT(events, ElementsAre("error"));
    open("http://game.example/socket.io/");                 // not encrypted: the token could be read on its way
    EXPECT_THAT(events, ElementsAre("error"));
    EXPECT_FALSE(socket.IsOpen());

    WebSocket stranger;                                     // does not identify itself, and sends a lot
    bool ended = false;
    // One byte "6" and 1,048,576 spaces. EventReader finds Nothing in a packet of type 6, so the
    // message asks for nothing and is merely big.
    stranger.Opened = [&](const std::string&) { stranger.Send("6" + std::string(1 << 20, ' '), false); };
    // Nothing on this side closes the connection, so the wait below can end only when Closed
    // reports that it is over.
    stranger.Closed = [&](const std::string&) { ended = true; };
    stranger.Open(server.Address() + "/socket.io/");
    Await([&] {
        stranger.Step();
        return ended;
    });
}

TEST(EventReaderTest, ParsesPackets) {
    using Found = EventReader::Found;
    struct Case {
        std::vector<std::string> messages;                  // the first is text, the others are bytes
        Found found;
        std::string arguments = {}, bytes = {};
        std::optional<uint64_t> id = {};
    };
    // The leading digits are the packet's type, then come an optional count of attachments with a
    // dash, an optional id, and the arguments. So 4317[0] is type 43 with id 17, and 461-5[0] is
    // type 46 with one attachment and id 5. With 452- the packet is complete only after two byte
    // messages, and the first of them is the one kept; after one message the result is still
    // Nothing.
    for (const Case& each : std::vector<Case>{
             {{R"(42["a",1])"}, Found::Packet, R"(["a",1])"},
             {{R"(4317[0])"}, Found::Packet, "[0]", "", 17},
             {{R"(461-5[0])", "bytes"}, Found::Packet, "[0]", "bytes", 5},
             {{R"(452-["a"])", "one", "two"}, Found::Packet, R"(["a"])", "one"},
             {{R"(452-["a"])", "one"}, Found::Nothing},
             {{R"(0{"sid":1})"}, Found::Hello, R"({"sid":1})"},
             {{"2"}, Found::Ping},
             {{"6"}, Found::Nothing},
             {{""}, Found::Garbage},
             {{"4"}, Found::Garbage},
             {{"49[]"}, Found::Garbage},
             {{"45[]"}, Found::Garbage},
             {{"45999999999999999999999-[]"}, Found::Garbage},
             {{"459-[]"}, Found::Garbage},
             {{"2", "bytes for nobody"}, Found::Garbage},
         }) {
        SCOPED_TRACE(each.messages[0]);
        // A new reader for each case, since a reader remembers a packet that still waits for its
        // bytes.
        EventReader reader;
        Found found = Found::Nothing;
        // Only the result of the last message is compared; those before it just bring the reader
        // into the right state.
        for (size_t i = 0; i < each.messages.size(); ++i) found = reader.Take(each.messages[i], i > 0);
        EXPECT_EQ(found, each.found);
        if (found != Found::Packet && found != Found::Hello) continue;
        EXPECT_EQ(reader.packet.arguments, each.arguments);
        // Missing bytes and empty bytes count as equal here, so cases without an attachment can
        // leave the field out.
        EXPECT_EQ(reader.packet.bytes.value_or(""), each.bytes);
        EXPECT_EQ(reader.packet.id, each.id);
    }
}
