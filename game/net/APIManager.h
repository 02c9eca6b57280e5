// The game's only client of the game server, and its notion of the server's time.
//
//     APIManager::Instance().Send(*this, request, [this](const SGetProfile& reply) { ... },
//         [this](ErrorCode code, const std::string& text, const SGetProfile* reply) { ... });
#pragma once

#include "engine/core/Device.h"
#include "engine/core/Manager.h"
#include "engine/core/Signal.h"
#include "engine/net/Http.h"
#include "game/core/ServerClock.h"
#include "game/net/ErrorCode.h"

#include <deque>
#include <unordered_map>

class GameSocket;
class SocketChannel;
struct APIBody;

namespace google::protobuf {
class Message;
}

class APIManager : public Manager<APIManager> {
public:
    using Message = google::protobuf::Message;
    using OnResponse = std::function<void(const Message&)>;
    template <class Reply>
    using OnErrorOf = std::function<void(ErrorCode, const std::string&, const Reply*)>;
    using OnError = OnErrorOf<Message>;
    // The reply type that a handler takes: SGetProfile if its parameter is `const SGetProfile&`.
    template <class Result, class Reply>
    static const Reply* ReplyIn(const std::function<Result(const Reply&)>&);
    template <class Handler>
    using ReplyOf = std::remove_cvref_t<decltype(*ReplyIn(std::function(std::declval<Handler>())))>;

    APIManager();
    ~APIManager() override;

    bool HasNetwork() const { return networkStatus != NetworkKind::None; }   // at the last heartbeat
    bool HasLogin() const;

    // Exactly one of the two handlers runs, in a later frame; neither if `owner` is gone by then, for instance a closed window. So a
    // request whose reply must arrive in any case (claimed goods, an order) is sent by a manager. If the server refuses, `onError` gets
    // its reply; other failures have none. Nothing is sent twice. While a login is under way, requests that need one wait for it. If
    // another player has logged in by then, the request counts as refused, whatever the server replied.
    //
    // What players see without a connection: a window whose content is missing shows "UI_no_internet_tips" in its place; if they have
    // tapped something, CommonUtils::ShowCommonTip says it.
    //
    // Callers that know the types only at run time take a `const Message&`: it is the reply that belongs to the request.
    template <class Request, class OnReply>
    void Send(Object& owner, const Request& request, OnReply onReply, OnErrorOf<ReplyOf<OnReply>> onError = {}) {
        using Reply = ReplyOf<OnReply>;
        const Message* replyType = nullptr;
        if constexpr (!std::is_same_v<Reply, Message>) replyType = &Reply::default_instance();
        SendMessage(
            owner, request, replyType,
            [onReply = std::function(std::move(onReply))](const Message& reply) {
                if (onReply) onReply(static_cast<const Reply&>(reply));
            },
            [onError = std::move(onError)](ErrorCode code, const std::string& text, const Message* reply) {
                if (onError) onError(code, text, static_cast<const Reply*>(reply));
            });
    }

    // Asks for the server's time, as also happens every 30 seconds; `done` runs once, whether the server answered or not.
    void HeartBeat(std::function<void()> done = {});
    Signal<> ServerTimeReceived;                                // each time the server has told its time
    int64_t GetServerTime() const { return ServerClock::Instance().Now(); }
    bool KnowsServerTime() const { return ServerClock::Instance().HasServerTime(); }   // if false, GetServerTime may be behind

    // -- The socket. While it is open it carries all requests but the login. The setting Socket_IO_Enabled allows it.
    void SetSocket(std::unique_ptr<GameSocket> socket);
    void InitWebsocket();              // opens it as soon as there is a login, and again whenever it closes
    void CloseWebsocket();
    bool WebsocketConnected() const;
    // Handles messages that the server sends unasked. Each message type has only one handler: the one that was set last.
    template <class T>
    void OnPush(std::function<void(const T&)> callback) {
        auto typed = [callback = std::move(callback)](const Message& push) { callback(static_cast<const T&>(push)); };
        SetPush(T::default_instance(), typed);
    }

    // They identify the client and its session, over HTTP and over the socket. Never log them: the token is among them.
    static HttpHeaders ClientHeaders();

private:
    struct Request;
    struct Push {
        const Message* type = nullptr;
        OnResponse callback;
    };
    struct Delivery {
        std::string name;              // of the message, for reports
        std::function<void()> run;
    };

    void Created() override;
    void Step() override;

    void SendMessage(Object& owner, const Message& message, const Message* replyType, OnResponse onResponse, OnError onError);
    static void RefuseAfterPlayerChange(uint64_t player, Request& request);
    Routine SendOverHttp(std::shared_ptr<Request> request);
    Routine SendOverSocket(std::shared_ptr<Request> request);
    void HandleReply(Request& request, HttpReply reply);
    void HandleAnswer(Request& request, int code, const std::string& text, const APIBody& body);
    void Fail(Request& request, ErrorCode code, std::string text, std::shared_ptr<const Message> reply = {});
    void FailUnreadable(Request& request);

    void SetPush(const Message& type, OnResponse callback);
    void HandlePush(const std::string& name, const APIBody& body);

    NetworkKind networkStatus = NetworkKind::None;
    std::unique_ptr<SocketChannel> socketManager;
    std::unordered_map<std::string, Push> pushCallbacks;

    // Outcomes that wait to be delivered. Each frame takes one from each queue, so that a burst of replies does not hold it up.
    std::deque<Delivery> pushCallbackQueue, respCallbackQueue, errorCallbackQueue;

    float heartBeatTimer = 0;          // seconds
};
