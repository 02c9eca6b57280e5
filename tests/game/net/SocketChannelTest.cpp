/*
 * Drives the websocket side of APIManager with a fake socket, whose replies and pushes the tests
 * hand in themselves. A test opens the channel, sends a request and feeds packets to the answer
 * callback that the fake has kept, or to Received. Bodies are sealed with the secret that
 * ServerFixture gives the game. Pushes are handled in a later frame, so frames must run before
 * their effect is checked.
 */
#include "game/net/SocketChannel.h"

#include "game/core/ConfigurationController.h"
#include "proto/others.pb.h"
#include "proto/profile.pb.h"
#include "tests/game/net/ServerFixture.h"

using namespace Tessaly::Network::API::Protocol;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct TestSocket : GameSocket {
    // Connects inside the call. The query is written into the address as " name=value", so that a
    // test can look for a token there.
    void Open(const std::string& to, const std::vector<std::pair<std::string, std::string>>& query) override {
        address = to;
        for (auto& [name, value] : query) address += " " + name + "=" + value;
        open = true;
        Received("connect", {});
    }
    // The cleared address shows that Close was called, even if the socket was not open yet.
    void Close() override {
        open = false;
        address.clear();
    }
    bool IsOpen() const override { return open; }
    // The answer is kept and not called: a test decides when it comes, how often, or whether it
    // comes at all.
    void Emit(const std::string& event, const std::string& bytes, bool gzip, Answer answer) override {
        emitted.push_back(event);
        body = {bytes, gzip};
        answers.push_back(std::move(answer));
    }

    bool open = false;
    std::string address;
    std::vector<std::string> emitted;
    APIBody body;
    std::vector<Answer> answers;
};

class SocketChannelTest : public ServerFixture {
protected:
    SocketChannelTest() {
        auto made = std::make_unique<TestSocket>();
        // The pointer is taken before the move, since APIManager owns the socket afterwards.
        socket = made.get();
        api.SetSocket(std::move(made));
        ConfigurationController::Instance().Socket_IO_Enabled = true;
    }
    // Sets the login state by hand, so no login request reaches the server.
    void Open() {
        AccountManager::Instance().token = "t";
        AccountManager::Instance().loginStatus = LoginStatus::LOGIN;
        api.InitWebsocket();
    }
    static std::string Sealed(const google::protobuf::Message& message) {
        return APIBody::Seal(message.SerializeAsString(), false, "test").bytes;
    }

    APIManager& api = APIManager::Instance();
    TestSocket* socket;
};

TEST_F(SocketChannelTest, OpensAfterALoginAndAgainIfClosed) {
    api.InitWebsocket();
    EXPECT_FALSE(socket->open) << "nobody is logged in";
    EXPECT_TRUE(LogIn());
    EXPECT_FALSE(socket->open);
    Until([&] { return api.WebsocketConnected(); }, 10.1f);
    EXPECT_THAT(socket->address, testing::StartsWith(server.Address() + "/socket.io/ x-type=protobuf"));
    EXPECT_THAT(socket->address, testing::HasSubstr(" x-token=" + AccountManager::Instance().token));

    // A connection that the server drops does not pass through Close(), so the flag is cleared by
    // hand before the event.
    socket->open = false;
    socket->Received("disconnect", {});
    EXPECT_FALSE(socket->open) << "otherwise a server that closes every connection would be asked without a pause";
    Play(10.1f);
    EXPECT_TRUE(socket->open);
}

// Another player signs in while the socket is still connecting.
TEST_F(SocketChannelTest, ASocketThatIsStillConnectingForgetsItsSession) {
    Open();
    socket->open = false;
    socket->address = "with the token of who was here before";
    api.CloseWebsocket();
    EXPECT_EQ(socket->address, "");
}

TEST_F(SocketChannelTest, EachRequestHasOneOutcome) {
    Open();
    SGetProfile reply;
    reply.mutable_profile()->set_version(5);
    std::string body = Sealed(reply), json = WriteMessageJson(reply);
    struct Case {
        const char* what;
        std::vector<GameSocket::Packet> packets;
        std::string outcome;
    };
    // The arguments are a JSON array that begins with the code and the text; what is left out at
    // the end does no harm, as "[0]" shows. A code may be a number in quotes, but "0x" is refused.
    // In the case "twice", the refusal with code 18 comes after the good reply and must change
    // nothing.
    for (const Case& each : std::vector<Case>{
             {"a good reply", {{R"([0,"",null,false])", body}}, json},
             {"short", {{R"(["0"])", body}}, json},
             {"a refusal", {{R"([50,"later"])", body}}, "ProfileVersionConflictionError: later " + json},
             {"a code below 0 is a failure here", {{R"([-1,"no"])", ""}}, R"(-1: no {"Profile":null})"},
             {"twice", {{"[0]", body}, {"[18]", body}}, json},
             {"without a code", {{"[]", body}}, "UnknownError: the reply to CGetProfile cannot be read"},
             {"a code that is no number", {{R"(["0x"])", body}}, "UnknownError: the reply to CGetProfile cannot be read"},
             {"a flag that is no boolean", {{R"([0,"",null,"yes"])", body}}, "UnknownError: the reply to CGetProfile cannot be read"},
             {"silence", {}, "HttpTimeoutError: websocket timeout"},
         }) {
        SCOPED_TRACE(each.what);
        if (each.outcome.ends_with("cannot be read")) ExpectLog("the reply to CGetProfile cannot be read");
        auto outcomes = Send<CGetProfile, SGetProfile>();
        EXPECT_EQ(socket->emitted.back(), "CGetProfile");
        for (auto& packet : each.packets) socket->answers.back()(packet);
        // Without a packet, 15.1 seconds must be enough for the request to time out.
        Play(each.packets.empty() ? 15.1f : 0.1f);
        EXPECT_THAT(*outcomes, ElementsAre(each.outcome));
    }
    // Nothing was sent over HTTP as well.
    EXPECT_THAT(server.TakeRoutes(), IsEmpty());
}

// The lobby waits for the window that the reply about a present will open. It must not wait if that fails.
TEST_F(SocketChannelTest, AFailedRequestReleasesItsHandlers) {
    Open();
    for (bool refused : {true, false}) {
        auto window = std::make_shared<int>();
        api.Send(api, CGetProfile(), [window](const SGetProfile&) {});
        if (refused) socket->answers.back()({R"([18,"no"])", ""});
        Play(refused ? 0.1f : 15.1f);
        // The handler's capture is the second owner, so a count of 1 means that the handler is
        // gone. The fake still keeps its answer callback, which therefore must not hold the
        // handler either.
        EXPECT_EQ(window.use_count(), 1) << (refused ? "refused" : "silence");
    }
}

TEST_F(SocketChannelTest, AServerTimeOfZeroIsIgnored) {
    ServerClock::Instance().ContinueFrom(Clock::Instance().UtcNow() - 1'000'000);   // the player returns after a while
    Open();
    api.HeartBeat();
    // An SHeartBeat without any field set has the timestamp 0.
    socket->answers.back()({"[0]", Sealed(SHeartBeat())});
    Frames(2);
    // The server's time stays about 1,000 seconds behind the device's; had the reply set it to the
    // present, it would fail this limit of 900 seconds.
    EXPECT_LT(api.GetServerTime(), Clock::Instance().UtcNow() - 900'000);
    EXPECT_EQ(ServerClock::Instance().Guess(), Clock::Instance().UtcNow()) << "energy must be refilled all the same";
}

TEST_F(SocketChannelTest, PushesReachTheLastHandler) {
    std::vector<std::string> pushes;
    api.OnPush<SHeartBeat>([&](const SHeartBeat&) { pushes.push_back("replaced"); });
    // Takes the place of the handler above, so "replaced" must never appear in the list.
    api.OnPush<SHeartBeat>([&](const SHeartBeat& push) { pushes.push_back(std::to_string(push.timestamp())); });
    SHeartBeat push;
    push.set_timestamp(7);
    ExpectLog("The server sent SHeartBeat, which cannot be read");
    for (auto& [arguments, bytes] : std::vector<std::pair<std::string, std::string>>{
             {R"(["SHeartBeat"])", Sealed(push)},
             {"[]", Sealed(push)},
             {R"(["SNothing"])", Sealed(push)},
             {R"(["SHeartBeat"])", "spoilt"},
         })
        socket->Received("/push", {arguments, bytes});
    // Received does not call the handler itself; that happens in a later frame, and only the first
    // of the four pushes can be used.
    EXPECT_THAT(pushes, IsEmpty());
    Frames(3);
    EXPECT_THAT(pushes, ElementsAre("7"));
}

}  // namespace
