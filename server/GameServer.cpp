#include "server/GameServer.h"

#include "engine/core/Log.h"
#include "engine/data/Ascii.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Files.h"
#include "engine/data/Gzip.h"
#include "proto/Messages.h"
#include "proto/Routes.h"
#include "proto/error_code.pb.h"
#include "server/Channel.h"
#include "server/GameRules.h"
#include "server/Pages.h"
#include "server/Seasons.h"

#include <httplib.h>

#include <charconv>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <set>
#include <thread>

#include <poll.h>

using Tessaly::Network::API::Protocol::ErrorCode;

namespace {

constexpr size_t LargestMessage = 64 << 20, LargestShortMessage = 256 << 10;   // bytes: of saves, reports and pictures; of all others
constexpr size_t WorthPacking = 1024;

// Collects the whole reply, so that a fault can damage it before it is sent.
class BufferedStream : public httplib::Stream {
public:
    explicit BufferedStream(httplib::Stream& peer) : peer(peer) {}

    bool is_readable() const override { return peer.is_readable(); }
    bool is_writable() const override { return true; }
    ssize_t read(char* to, size_t size) override { return peer.read(to, size); }
    ssize_t write(const char* from, size_t size) override {
        reply.append(from, size);
        return static_cast<ssize_t>(size);
    }
    void get_remote_ip_and_port(std::string& ip, int& port) const override { peer.get_remote_ip_and_port(ip, port); }
    void get_local_ip_and_port(std::string& ip, int& port) const override { peer.get_local_ip_and_port(ip, port); }
    socket_t socket() const override { return peer.socket(); }

    void Send(const Fault& fault) {
        if (!fault.instead.empty()) reply = fault.instead;
        size_t end = reply.find("\r\n\r\n");
        size_t body = end == std::string::npos ? reply.size() : end + 4;
        if (fault.spoil && body + *fault.spoil < reply.size()) reply[body + *fault.spoil] ^= 1;
        if (fault.cut) reply.resize(std::min(reply.size(), body + *fault.cut));
        for (std::string_view rest = reply; !rest.empty();) {
            ssize_t sent = peer.write(rest.data(), rest.size());
            if (sent <= 0) return;
            rest.remove_prefix(static_cast<size_t>(sent));
        }
    }

private:
    httplib::Stream& peer;
    std::string reply;
};

// "bytes=5-9" as the first and last index; the last may lie beyond the end of the file.
std::optional<std::pair<size_t, size_t>> ReadRange(std::string_view header) {
    size_t first = 0, last = SIZE_MAX;
    if (!header.starts_with("bytes=")) return std::nullopt;
    const char* end = header.data() + header.size();
    auto [dash, error] = std::from_chars(header.data() + 6, end, first);
    if (error != std::errc() || dash == end || *dash != '-') return std::nullopt;
    std::from_chars(dash + 1, end, last);
    return std::pair{first, last};
}

// Only the game sends this header; a page in a browser can't.
bool IsFromGame(const httplib::Request& request) { return request.method == "POST" && request.has_header("x-method"); }

// Any page open in a browser can send requests here. Refuse those to another host name of this machine, which would let the page read the
// replies, and POST requests other than from the game or the buttons on the server's own pages.
bool IsAllowed(const httplib::Request& request) {
    std::string host = request.get_header_value("Host"), name = host.substr(0, host.find(':'));
    if (name != "127.0.0.1" && name != "localhost") return false;
    if (request.method == "GET" || request.method == "HEAD" || IsFromGame(request)) return true;
    return request.method == "POST" && request.get_header_value("Origin") == "http://" + host && request.get_header_value("Content-Length") == "0";
}

// "PUT /api/profile", or a file such as "HEAD /android/ui/map2.ab".
bool RouteExists(std::string_view route) {
    size_t space = route.find(' ');
    if (space == route.npos) return false;
    std::string_view method = route.substr(0, space), path = route.substr(space + 1);
    return FindRoute(method, path) || ((method == "GET" || method == "HEAD") && path.starts_with("/android/"));
}

// A thread for each connection, so that a silent one blocks no other.
class Threads : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> answer) override {
        std::lock_guard lock(guard);
        std::thread([this, answer = std::move(answer)] {
            answer();
            std::lock_guard lock(guard);
            --running;
            ended.notify_all();
        }).detach();
        ++running;
    }
    void shutdown() override {
        std::unique_lock lock(guard);
        ended.wait(lock, [this] { return running == 0; });
    }

private:
    std::mutex guard;
    std::condition_variable ended;
    int running = 0;
};

}  // namespace

class GameServer::Listener : public httplib::Server {
public:
    explicit Listener(GameServerOptions options)
        : options(std::move(options)),
          rules(this->options.data, {.secret = this->options.secret, .accounts = ReadAccounts(this->options.accounts),
                                     .content = this->options.content, .seasons = this->options.seasons,
                                     .people = this->options.people,
                                     .shares = this->options.data.empty() ? "" : this->options.data + "/shares",
                                     .events = this->options.data.empty() ? "" : this->options.data + "/events.log",
                                     .developers = this->options.developers}) {
        new_task_queue = [] { return new Threads; };
        set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {   // before the request's body is read
            if (IsAllowed(request)) return HandlerResponse::Unhandled;
            response.status = 403;
            return HandlerResponse::Handled;
        });
        auto answer = [this](const httplib::Request& request, httplib::Response& response) { Answer(request, response); };
        Get(".*", answer);
        Post(".*", answer);
        set_payload_max_length(LargestMessage);
        // Without this, two servers could share a port, and each would get some of the requests.
        set_socket_options([](socket_t socket) {
            int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        if (this->options.secret.empty()) {
            Log::Error("The server has no secret: pass --secret FILE or set ORLENTA_SERVER_SECRET");
            return;
        }
        port = this->options.port;
        if (port) port = bind_to_port("127.0.0.1", port) ? port : 0;
        else port = std::max(0, bind_to_any_port("127.0.0.1"));
        if (!port) {
            Log::Error("The server cannot listen on port {}", this->options.port);
            return;
        }
        rules.settings.address = fmt::format("http://127.0.0.1:{}", port);
        ::listen(svr_sock_, SOMAXCONN);   // the default queue is so short that a burst of connections is delayed by a second
        thread = std::thread([this] { listen_after_bind(); });
    }

    ~Listener() override {
        if (!thread.joinable()) return;
        {
            std::lock_guard lock(guard);
            ending = true;
            for (Channel* channel : channels) channel->End();
            for (socket_t socket : requestSockets) ::shutdown(socket, SHUT_RD);
        }
        faultsCleared.notify_all();
        while (!is_running()) std::this_thread::yield();   // stop() does nothing before the server runs
        stop();
        thread.join();
    }

    std::mutex guard;   // for the members below that change while the server runs
    std::condition_variable faultsCleared;
    const GameServerOptions options;
    GameRules rules;
    std::vector<std::pair<std::string, Fault>> faults;
    std::vector<ServerRequest> requests;
    std::optional<uint64_t> time;
    std::vector<Channel*> channels;                       // those open now
    std::set<socket_t> requestSockets;                    // may have sent no request yet; the destructor shuts them down instead of waiting
    int clearCount = 0;
    int port = 0;

private:
    uint64_t Now() const {
        auto now = std::chrono::system_clock::now().time_since_epoch();
        return time ? *time : static_cast<uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
    }

    // A client that wants a lasting connection begins with this request.
    bool WantsChannel(socket_t socket) const {
        constexpr std::string_view sign = "GET /socket.io/";
        char begin[sign.size()];
        pollfd waiting{.fd = socket, .events = POLLIN, .revents = 0};
        if (poll(&waiting, 1, static_cast<int>(read_timeout_sec_ * 1000)) <= 0) return false;
        ssize_t size = recv(socket, begin, sizeof begin, MSG_PEEK);
        return size > 0 && std::string_view(begin, static_cast<size_t>(size)) == sign;
    }

    void ServeChannel(socket_t socket) {
        Channel channel;
        channel.IsValidToken = [this](const std::string& token) {
            std::lock_guard lock(guard);
            return FindByToken(rules.stores.Of<Player>(), token, 't', rules.settings.oneSession) != nullptr;
        };
        channel.HandleRequest = [this](const Channel::Request& request) { return Answer(request); };
        {
            std::lock_guard lock(guard);
            if (ending) {
                httplib::detail::close_socket(socket);
                return;
            }
            channels.push_back(&channel);
        }
        channel.Run(socket);
        std::lock_guard lock(guard);
        std::erase(channels, &channel);
    }

    // One request per connection: a connection kept open would occupy its thread while silent.
    bool process_and_close_socket(socket_t socket) override {
        {
            std::lock_guard lock(guard);
            requestSockets.insert(socket);
            if (ending) ::shutdown(socket, SHUT_RD);
        }
        bool isChannel = WantsChannel(socket);
        if (!isChannel) ServeRequest(socket);
        {
            std::lock_guard lock(guard);
            requestSockets.erase(socket);
        }
        if (isChannel) {
            ServeChannel(socket);
        } else {
            ::shutdown(socket, SHUT_RDWR);
            httplib::detail::close_socket(socket);
        }
        return true;
    }

    void ServeRequest(socket_t socket) {
        httplib::detail::process_client_socket(
            socket, read_timeout_sec_, read_timeout_usec_, write_timeout_sec_, write_timeout_usec_, [this](httplib::Stream& peer) {
                BufferedStream stream(peer);
                bool closed = false;
                fault = {};
                process_request(stream, true, closed, [](httplib::Request& request) {
                    request.ranges.clear();   // SendFile handles them, as a file server would
                    if (!request.has_header("Content-Length")) request.set_header("Content-Length", "0");
                });
                WaitWhileHeld();
                if (!fault.lost) stream.Send(fault);
                return true;
            });
    }

    void WaitWhileHeld() {
        std::unique_lock lock(guard);
        if (fault.held) faultsCleared.wait(lock, [&] { return ending || clearCount != clearCountBefore; });
    }

    void Answer(const httplib::Request& request, httplib::Response& response) {
        ServerRequest arrived;
        for (const auto& [name, value] : request.headers) arrived.headers[LowerCase(name)] = value;
        bool game = IsFromGame(request);
        std::string method = game ? request.get_header_value("x-method") : request.method;
        arrived.route = method + " " + request.path;
        bool readable = !game || Decode(request.body, request.has_header("x-gzip"), arrived.message);

        std::lock_guard lock(guard);
        if (options.keepRequests) requests.push_back(arrived);
        clearCountBefore = clearCount;
        TakeFault(arrived.route);
        response.status = fault.status ? fault.status : 200;
        if (fault.status) return;
        if (!game) return SendFile(request, response);
        Channel::Answer reply = Reply(FindRoute(method, request.path), readable ? &arrived.message : nullptr, request.get_header_value("x-token"),
                                      request.has_header("x-accept-gzip"));
        response.set_header("x-errno", std::to_string(reply.code));
        if (reply.code) response.set_header("x-errmsg", reply.text);
        if (reply.packed) response.set_header("x-gzip", "1");
        response.set_content(reply.bytes, "application/octet-stream");
    }

    // The same for a request on a channel. There, no reply is sent if a fault sets a status, or loses, cuts or replaces the reply.
    std::optional<Channel::Answer> Answer(const Channel::Request& request) {
        const APIEntry* route = FindRoute(request.name);
        ServerRequest arrived{.route = route ? fmt::format("{} {}", route->method, route->uri) : request.name};
        bool readable = Decode(request.bytes, request.packed, arrived.message);
        std::lock_guard lock(guard);
        if (options.keepRequests) requests.push_back(arrived);
        fault = {};
        TakeFault(arrived.route);
        if (fault.status || fault.lost || fault.cut || !fault.instead.empty()) return {};
        return Reply(route, readable ? &arrived.message : nullptr, request.token, true);
    }

    // `message`: null if it couldn't be decrypted or unpacked.
    Channel::Answer Reply(const APIEntry* route, const std::string* message, std::string_view token, bool mayPack) {
        GameReply reply;
        if (fault.error) reply.error = *fault.error;
        else if (!route) reply.error = ErrorCode::API_NOT_EXISTS_ERROR;
        else if (!message || (!route->gzip && message->size() > LargestShortMessage)) reply.error = ErrorCode::PARAMETER_ERROR;
        else reply = rules.Answer(*route, *message, token, Now());
        if (fault.empty) reply.message.clear();
        bool packed = mayPack && reply.message.size() > WorthPacking;
        std::string text = reply.error ? EnumName(static_cast<ErrorCode>(reply.error)) : "";
        return {reply.error, text, ApplyRc4(packed ? Gzip(reply.message) : reply.message, options.secret).value_or(""), packed};
    }

    bool Decode(const std::string& body, bool packed, std::string& message) const {
        auto bytes = ApplyRc4(body, options.secret);
        if (bytes && packed) bytes = Gunzip(*bytes, LargestMessage);
        message = bytes.value_or("");
        return bytes.has_value();
    }

    void SendFile(const httplib::Request& request, httplib::Response& response) {
        Visit visit{nullptr, rules.stores, rules.settings, Now()};
        PageValues values(request.params.begin(), request.params.end());
        if (!values.contains("locale")) values.emplace("locale", request.get_header_value("Accept-Language"));
        std::optional<Page> page = FindPage(request.path, values, request.method == "POST", visit);
        response.set_header("Content-Security-Policy", "frame-ancestors 'none'");   // no other page may frame this one to steal taps
        if (page && rules.stores.Save()) return response.set_content(page->content, page->type);
        std::string_view name = std::string_view(request.path).substr(1);
        std::optional<std::string> file;
        if (name.starts_with("android/") && IsSafeRelativePath(name)) file = Files::Read(options.content + "/" + std::string(name));
        if (!file && (name.starts_with("android/activities/") || name.starts_with("android/bundles/")))
            if (std::string bundle = FindSeasonBundle(options.content, name); !bundle.empty()) file = Files::Read(bundle);
        if (!file) {
            response.status = 404;
            return;
        }
        auto range = fault.whole ? std::nullopt : ReadRange(request.get_header_value("Range"));
        if (range && range->first >= file->size()) {
            response.status = 416;
            response.set_header("Content-Range", fmt::format("bytes */{}", file->size()));
            return;
        }
        if (range) {
            size_t last = std::min(range->second, file->size() - 1);
            response.status = 206;
            response.set_header("Content-Range", fmt::format("bytes {}-{}/{}", range->first, last, file->size()));
            file = file->substr(range->first, last + 1 - range->first);
        }
        response.set_content(*file, "application/octet-stream");
    }

    void TakeFault(const std::string& route) {
        auto found = std::ranges::find_if(faults, [&](auto& each) { return each.first.empty() || each.first == route; });
        if (found == faults.end() || ++found->second.passed % found->second.every) return;
        fault = found->second;
        if (found->second.times != Fault::Always && --found->second.times <= 0) faults.erase(found);
    }

    std::thread thread;
    bool ending = false;

    // For the request that this thread is answering.
    static thread_local Fault fault;
    static thread_local int clearCountBefore;
};

thread_local Fault GameServer::Listener::fault;
thread_local int GameServer::Listener::clearCountBefore = 0;

GameServer::GameServer(GameServerOptions options) : listener(std::make_unique<Listener>(std::move(options))) {}
GameServer::~GameServer() = default;

int GameServer::Port() const { return listener->port; }

std::string GameServer::Address() const { return fmt::format("http://127.0.0.1:{}", listener->port); }

void GameServer::Fail(std::string route, Fault fault) {
    if (!route.empty() && !RouteExists(route)) return Log::Error("Unknown route {}", route);
    std::lock_guard lock(listener->guard);
    listener->faults.emplace_back(std::move(route), std::move(fault));
}

void GameServer::ClearFaults() {
    std::lock_guard lock(listener->guard);
    listener->faults.clear();
    ++listener->clearCount;
    listener->faultsCleared.notify_all();
}

std::vector<ServerRequest> GameServer::TakeRequests() {
    std::lock_guard lock(listener->guard);
    return std::exchange(listener->requests, {});
}

std::vector<std::string> GameServer::TakeRoutes() {
    std::vector<std::string> routes;
    for (ServerRequest& request : TakeRequests()) routes.push_back(std::move(request.route));
    return routes;
}

void GameServer::SetAnswer(const google::protobuf::Message& reply) {
    const std::string& name = reply.GetDescriptor()->name();
    const APIEntry* route = name.starts_with('S') ? FindRoute("C" + name.substr(1)) : nullptr;
    if (!route) return Log::Error("No route has the reply {}", name);
    std::lock_guard lock(listener->guard);
    listener->rules.fixedReplies[route] = reply.SerializeAsString();
}

void GameServer::Push(const google::protobuf::Message& message) {
    std::lock_guard lock(listener->guard);
    std::string bytes = ApplyRc4(message.SerializeAsString(), listener->options.secret).value_or("");
    for (Channel* channel : listener->channels) channel->Push(message.GetDescriptor()->name(), bytes);
}

void GameServer::SetConfig(const std::string& name, std::string json) {
    std::lock_guard lock(listener->guard);
    listener->rules.settings.configs[name] = std::move(json);
}

void GameServer::Change(const std::function<void(Stores&)>& change) {
    std::lock_guard lock(listener->guard);
    change(listener->rules.stores);
    listener->rules.stores.Save();
}

std::optional<StoredProfile> GameServer::FindProfile(uint64_t player) const {
    std::lock_guard lock(listener->guard);
    Player* found = listener->rules.stores.Of<Player>().Find(player);
    return found ? found->profile : std::nullopt;
}

void GameServer::SetProfile(uint64_t player, StoredProfile profile) {
    Change([&](Stores& stores) {
        if (Player* found = stores.Of<Player>().Find(player)) found->profile = std::move(profile);
        else Log::Error("There is no player {}", player);
    });
}

void GameServer::SetOneSession(bool value) {
    std::lock_guard lock(listener->guard);
    listener->rules.settings.oneSession = value;
}

void GameServer::SetTime(uint64_t utc) {
    std::lock_guard lock(listener->guard);
    listener->time = utc;
    listener->rules.settings.utc = true;
}
