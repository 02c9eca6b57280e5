#include "game/net/APIManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/net/NetworkLink.h"
#include "game/core/ConfigurationController.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/net/APIConfig.h"
#include "game/net/AccountManager.h"
#include "game/net/BIManager.h"
#include "game/net/EventSocket.h"
#include "game/net/SocketChannel.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCommon.h"
#include "proto/others.pb.h"

using Tessaly::Network::API::Protocol::CHeartBeat;
using Tessaly::Network::API::Protocol::SHeartBeat;

namespace {

ConfigurationController& Settings() { return ConfigurationController::Instance(); }
const std::string& Secret() { return Settings().APIServerSecret(); }

constexpr float heartBeatInterval = 30;

// The type of the reply that belongs to a request. If there is none, returns the request's own type, which SendMessage refuses.
const google::protobuf::Message* ReplyTypeOf(const google::protobuf::Descriptor& request) {
    const std::string &path = request.full_name(), &name = request.name();
    std::string wanted = path.substr(0, path.size() - name.size()) + "S" + name.substr(1);
    const google::protobuf::Descriptor* reply = request.file()->pool()->FindMessageTypeByName(wanted);
    return google::protobuf::MessageFactory::generated_factory()->GetPrototype(reply ? reply : &request);
}

constexpr const char* anotherPlayer = "the player has changed";

// A player who had no id yet is still the same after getting one.
bool IsAnotherPlayer(uint64_t player) { return player != 0 && player != CurrentPlayerId(); }

}  // namespace

// A request to the server, until it has its one outcome.
struct APIManager::Request {
    Ref<Object> owner;
    std::string name;                  // of its message
    std::string message;               // its bytes
    const Message& replyType;
    OnResponse onResponse;
    OnError onError;
    const APIEntry* route = nullptr;
    uint64_t player = 0;               // who asked; 0 if the server did not know them yet, or if it does not matter
    int timeout = 0;                   // seconds
    std::string token;                 // the one that it was sent with
    bool callbackInvoked = false;      // it has its outcome; what comes later is dropped
};

APIManager::APIManager() {
    auto onPush = [this](const std::string& name, const APIBody& body) { HandlePush(name, body); };
    socketManager = std::make_unique<SocketChannel>(onPush);
    SetSocket(std::make_unique<EventSocket>());
}

APIManager::~APIManager() = default;

// A server on this machine can be reached without a network.
static NetworkKind FindNetwork() {
    NetworkKind& network = Device::Instance().network;
    const std::string& server = Settings().APIServerURL();
    bool here = server.empty() || server.starts_with("http://127.0.0.1") || server.starts_with("http://localhost");
    if (!here && !Secret().empty()) network = NetworkLink::Instance().isConnected() ? NetworkKind::Local : NetworkKind::None;
    return network;
}

void APIManager::Created() {
    // Without a server and its secret in the settings, the game runs as if there were no network.
    if (!Settings().APIServerURL().empty() && !Secret().empty()) Device::Instance().network = NetworkKind::Local;
    networkStatus = FindNetwork();
    if (!HasNetwork()) ServerClock::Instance().NoteNoAnswer();
}

bool APIManager::HasLogin() const { return AccountManager::Instance().HasLogin(); }

// ---- Each frame

void APIManager::Step() {
    float passed = Clock::Instance().RealDelta();
    heartBeatTimer += passed;
    if (heartBeatTimer > heartBeatInterval) {
        heartBeatTimer = 0;
        networkStatus = FindNetwork();
        HeartBeat();
    }
    socketManager->Step(passed);

    for (auto* queue : {&pushCallbackQueue, &respCallbackQueue, &errorCallbackQueue}) {
        if (queue->empty()) continue;
        Delivery first = std::move(queue->front());
        queue->pop_front();
        try {
            first.run();
        } catch (const std::exception& error) {
            LogHandlerError(first.name.c_str());
            BIManager::Instance().SendException(error, first.name);
        }
    }
}

void APIManager::HeartBeat(std::function<void()> done) {
    Send(
        *this, CHeartBeat(),
        [this, done](const SHeartBeat& reply) {
            if (ServerClock::Instance().SetServerTime(reply.timestamp())) ServerTimeReceived();
            else ServerClock::Instance().NoteNoAnswer();
            if (done) done();
        },
        [done](ErrorCode, const std::string&, const SHeartBeat*) {
            ServerClock::Instance().NoteNoAnswer();
            if (done) done();
        });
}

// ---- A request

void APIManager::SendMessage(Object& owner, const Message& message, const Message* replyType, OnResponse onResponse, OnError onError) {
    if (!replyType) replyType = ReplyTypeOf(*message.GetDescriptor());
    auto request = std::make_shared<Request>(Request{owner, message.GetDescriptor()->name(), message.SerializeAsString(), *replyType,
                                                     OwnedBy(owner, std::move(onResponse)), OwnedBy(owner, std::move(onError))});
    const std::string &name = request->name, &reply = replyType->GetDescriptor()->name();
    if (name[0] != 'C' || reply[0] != 'S' || name.substr(1) != reply.substr(1)) {
        Log::Error("request type {} response type {} not match", name, reply);
        return Fail(*request, ErrorCode::ParameterError, "request and response type not match");
    }
    request->route = APIConfig::Find(name);
    if (!request->route) return Fail(*request, ErrorCode::ApiNotExistsError, "api mapping dosen't contain the " + name);
    if (!request->route->ignoreAuth) RefuseAfterPlayerChange(CurrentPlayerId(), *request);
    request->timeout = std::max(request->route->timeout, Settings().APIServerTimeout());
    Run(WebsocketConnected() && name != "CLogin" ? SendOverSocket(request) : SendOverHttp(request));
}

// A reply for one player must not reach the next. The caller gets a refusal instead, since some would ask again if they heard nothing.
void APIManager::RefuseAfterPlayerChange(uint64_t player, Request& request) {
    request.player = player;
    auto refuse = [failed = request.onError, &none = request.replyType] { failed(ErrorCode::TokenExpireError, anotherPlayer, &none); };
    request.onResponse = [player, refuse, take = std::move(request.onResponse)](const Message& reply) {
        if (IsAnotherPlayer(player)) refuse();
        else take(reply);
    };
    request.onError = [player, refuse, failed = std::move(request.onError)](ErrorCode code, const std::string& text, const Message* reply) {
        if (IsAnotherPlayer(player)) refuse();
        else failed(code, text, reply);
    };
}

Routine APIManager::SendOverHttp(std::shared_ptr<Request> request) {
    const APIEntry& route = *request->route;
    if (Secret().empty()) co_return Fail(*request, ErrorCode::NetworkError, "no secret: ORLENTA_SERVER_SECRET is not set");
    if (!HasNetwork()) co_return Fail(*request, ErrorCode::NetworkError, "no network");

    auto& account = AccountManager::Instance();
    if (!route.ignoreAuth) {
        int64_t frames = int64_t{request->timeout} * Clock::Instance().TargetFrameRate();
        while (account.loginStatus == LoginStatus::LOGIN_LOCKING || account.loginStatus == LoginStatus::TOKEN_EXPIRED) {
            if (frames-- <= 0) co_return Fail(*request, ErrorCode::HttpTimeoutError, "timeout wating for login lock");
            co_await NextFrame();
        }
        if (!account.HasLogin()) co_return Fail(*request, ErrorCode::TokenExpireError, "not login");
        if (!request->owner) co_return;   // nobody is left to receive what the server would give
        if (IsAnotherPlayer(request->player)) co_return Fail(*request, ErrorCode::TokenExpireError, anotherPlayer);
    }

    APIBody body = APIBody::Seal(std::move(request->message), route.gzip, Secret());
    HttpRequest http{.method = HttpMethod::Post, .headers = ClientHeaders()};
    http.url = fmt::format("{}{}", Settings().APIServerURL(), route.uri);
    http.headers.emplace_back("content-type", "application/octet-stream");
    http.headers.emplace_back("x-method", route.method);
    if (body.gzip) http.headers.emplace_back("x-gzip", "1");
    http.body = std::move(body.bytes);
    http.timeout = static_cast<float>(request->timeout);
    request->token = account.token;
    Http::Instance().Send(*this, std::move(http), [this, request](HttpReply reply) { HandleReply(*request, std::move(reply)); });
}

HttpHeaders APIManager::ClientHeaders() {
    HttpHeaders headers{{"x-type", "protobuf"},
                        {"x-accept-gzip", "1"},
                        {"x-platform", DeviceHelper::GetPlatformString()},
                        {"x-client-version-name", Device::Instance().version},
                        {"x-client-version-code", std::to_string(Device::Instance().versionCode)},
                        {"User-Agent", DeviceHelper::GetUserAgent()}};
    const std::string& token = AccountManager::Instance().token;
    if (!token.empty()) headers.emplace_back("x-token", token);
    return headers;
}

void APIManager::HandleReply(Request& request, HttpReply reply) {
    switch (reply.end) {
    case HttpEnd::Failed: return Fail(request, ErrorCode::UnknownError, reply.error);
    case HttpEnd::Aborted: return Fail(request, ErrorCode::HttpError, "http request aborted");
    case HttpEnd::ConnectTimeOut:
    case HttpEnd::TimeOut: return Fail(request, ErrorCode::HttpTimeoutError, "http request timeout");
    case HttpEnd::Finished: break;
    }
    if (!reply.Ok() && reply.status != 304) return Fail(request, ErrorCode::HttpError, std::to_string(reply.status));
    // A negative code counts as 0; a reply without a readable code is a failure.
    int code = std::max(ParseNumber<int>(reply.Header("x-errno").value_or("")).value_or(1), 0);
    std::string text(reply.Header("x-errmsg").value_or("Unknow"));
    HandleAnswer(request, code, text, {std::move(reply.body), reply.Header("x-gzip").has_value()});
}

Routine APIManager::SendOverSocket(std::shared_ptr<Request> request) {
    request->token = AccountManager::Instance().token;
    auto answered = [this, request](const std::optional<SocketChannel::Answer>& answer) {
        if (answer) HandleAnswer(*request, answer->code, answer->text, answer->body);
        else FailUnreadable(*request);
    };
    socketManager->Send(request->name, APIBody::Seal(std::move(request->message), request->route->gzip, Secret()), answered);
    co_await RealSeconds(static_cast<float>(request->timeout));
    Fail(*request, ErrorCode::HttpTimeoutError, "websocket timeout");
}

void APIManager::HandleAnswer(Request& request, int code, const std::string& text, const APIBody& body) {
    std::shared_ptr<Message> reply(request.replyType.New());
    std::optional<std::string> bytes = body.Open(Secret());
    if (!bytes || !reply->ParseFromString(*bytes)) return FailUnreadable(request);
    if (code == 0) {
        if (std::exchange(request.callbackInvoked, true)) return;
        request.onError = {};                        // frees what it holds: a socket keeps the request until its timeout
        respCallbackQueue.push_back({request.name, [take = std::move(request.onResponse), reply] { take(*reply); }});
        return;
    }
    auto& account = AccountManager::Instance();
    bool current = request.token == account.token;   // otherwise the reply is about a session that was renewed or ended since
    if (ErrorCode(code) == ErrorCode::TokenExpireError && current) account.OnTokenExpire();
    // The login that renews the session was sent with the refresh token, so it does not matter whether `token` has changed since.
    if (ErrorCode(code) == ErrorCode::RefreshTokenExpireError && (current || request.name == "CLogin")) account.OnRefreshTokenExpire();
    Fail(request, ErrorCode(code), text, reply);
}

void APIManager::Fail(Request& request, ErrorCode code, std::string text, std::shared_ptr<const Message> reply) {
    if (std::exchange(request.callbackInvoked, true)) return;
    request.onResponse = {};                         // frees what it holds: a socket keeps the request until its timeout
    auto deliver = [take = std::move(request.onError), code, text = std::move(text), reply = std::move(reply)] {
        take(code, text, reply.get());
    };
    errorCallbackQueue.push_back({request.name, deliver});
}

void APIManager::FailUnreadable(Request& request) {
    std::runtime_error problem("the reply to " + request.name + " cannot be read");
    Log::Warning("{}", problem.what());
    BIManager::Instance().SendException(problem, request.name);
    Fail(request, ErrorCode::UnknownError, problem.what());
}

// ---- The socket

void APIManager::SetSocket(std::unique_ptr<GameSocket> socket) { socketManager->SetSocket(std::move(socket)); }
void APIManager::InitWebsocket() { socketManager->Init(); }
void APIManager::CloseWebsocket() { socketManager->Close(); }
bool APIManager::WebsocketConnected() const { return socketManager->Connected(); }

void APIManager::SetPush(const Message& type, OnResponse callback) {
    pushCallbacks[type.GetDescriptor()->name()] = {&type, std::move(callback)};
}

void APIManager::HandlePush(const std::string& name, const APIBody& body) {
    auto found = pushCallbacks.find(name);
    if (found == pushCallbacks.end()) return;
    std::shared_ptr<Message> push(found->second.type->New());
    std::optional<std::string> bytes = body.Open(Secret());
    if (!bytes || !push->ParseFromString(*bytes)) return Log::Warning("The server sent {}, which cannot be read", name);
    pushCallbackQueue.push_back({name, [take = found->second.callback, push] { take(*push); }});
}
