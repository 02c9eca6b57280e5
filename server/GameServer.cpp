#include "server/GameServer.h"

#include "engine/core/Log.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Files.h"
#include "engine/data/Gzip.h"
#include "proto/Messages.h"
#include "proto/Routes.h"
#include "proto/error_code.pb.h"
#include "server/Channel.h"
#include "server/GameRules.h"
#include "server/HttpServer.h"
#include "server/Pages.h"
#include "server/Seasons.h"

#include <charconv>
#include <chrono>
#include <condition_variable>
#include <mutex>

using Tessaly::Network::API::Protocol::ErrorCode;

namespace {

constexpr size_t LargestShortMessage = 256 << 10;   // bytes, of all messages but saves, reports and pictures
constexpr size_t WorthPacking = 1024;

// What arrives of a reply that has this fault.
std::string Damaged(std::string reply, const Fault& fault) {
    if (fault.lost) return "";
    if (!fault.instead.empty()) reply = fault.instead;
    size_t end = reply.find("\r\n\r\n");
    size_t body = end == std::string::npos ? reply.size() : end + 4;
    if (fault.spoil && body + *fault.spoil < reply.size()) reply[body + *fault.spoil] ^= 1;
    if (fault.cut) reply.resize(std::min(reply.size(), body + *fault.cut));
    return reply;
}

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
bool IsFromGame(const HttpServer::Request& request) { return request.method == "POST" && request.headers.contains("x-method"); }

// Any page open in a browser can send requests here. Refuse those to another host name of this machine, which would let the page read the
// replies, and POST requests other than from the game or the buttons on the server's own pages.
bool IsAllowed(const HttpServer::Request& request) {
    std::string host = request.Header("host"), name = host.substr(0, host.find(':')), length = request.Header("content-length");
    if (name != "127.0.0.1" && name != "localhost") return false;
    if (request.method == "GET" || request.method == "HEAD" || IsFromGame(request)) return true;
    return request.method == "POST" && request.Header("origin") == "http://" + host && (length.empty() || length == "0");
}

// An answer as it is sent over HTTP.
HttpServer::Reply Wrapped(Channel::Answer answer) {
    HttpServer::Reply reply{.headers = {{"Content-Type", "application/octet-stream"}, {"x-errno", std::to_string(answer.code)}},
                            .body = std::move(answer.bytes)};
    if (answer.code) reply.headers["x-errmsg"] = answer.text;
    if (answer.packed) reply.headers["x-gzip"] = "1";
    return reply;
}

// "PUT /api/profile", or a file such as "HEAD /android/ui/map2.ab".
bool RouteExists(std::string_view route) {
    size_t space = route.find(' ');
    if (space == route.npos) return false;
    std::string_view method = route.substr(0, space), path = route.substr(space + 1);
    return FindRoute(method, path) || ((method == "GET" || method == "HEAD") && path.starts_with("/android/"));
}

}  // namespace

class GameServer::Listener {
public:
    explicit Listener(GameServerOptions options)
        : options(std::move(options)),
          rules(this->options.data, {.secret = this->options.secret, .accounts = ReadAccounts(this->options.accounts),
                                     .content = this->options.content, .seasons = this->options.seasons,
                                     .people = this->options.people, .folders = this->options.folders,
                                     .shares = this->options.data.empty() ? "" : this->options.data + "/shares",
                                     .events = this->options.data.empty() ? "" : this->options.data + "/events.log",
                                     .developers = this->options.developers}) {
        if (this->options.secret.empty()) {
            Log::Error("The server has no secret: pass --secret FILE or set ORLENTA_SERVER_SECRET");
            return;
        }
        port = http.Listen(this->options.port);
        if (!port) {
            Log::Error("The server cannot listen on port {}", this->options.port);
            return;
        }
        rules.settings.address = fmt::format("http://127.0.0.1:{}", port);
        http.IsAllowed = IsAllowed;
        http.Answer = [this](const HttpServer::Request& request) { return Answer(request); };
        http.ServeChannel = [this](int socket) { ServeChannel(socket); };
        http.Start();
    }

    ~Listener() { ClearFaults(); }

    void ClearFaults() {
        std::lock_guard lock(guard);
        faults.clear();
        ++clearCount;
        faultsCleared.notify_all();
    }

    std::mutex guard;   // for the members below that change while the server runs
    std::condition_variable faultsCleared;
    const GameServerOptions options;
    GameRules rules;
    std::vector<std::pair<std::string, Fault>> faults;
    std::vector<ServerRequest> requests;
    std::optional<uint64_t> time;
    std::vector<Channel*> channels;                       // those open now
    int clearCount = 0;
    int port = 0;

private:
    uint64_t Now() const {
        auto now = std::chrono::system_clock::now().time_since_epoch();
        return time ? *time : static_cast<uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
    }

    void ServeChannel(int socket) {
        Channel channel(socket);
        channel.IsValidToken = [this](const std::string& token) {
            std::lock_guard lock(guard);
            return FindByToken(rules.stores.Of<Player>(), token, 't', rules.settings.oneSession) != nullptr;
        };
        channel.HandleRequest = [this](const Channel::Request& request) { return Answer(request); };
        {
            std::lock_guard lock(guard);
            channels.push_back(&channel);
        }
        channel.Run();
        std::lock_guard lock(guard);
        std::erase(channels, &channel);
    }

    std::string Answer(const HttpServer::Request& request) {
        bool game = IsFromGame(request);
        std::string method = game ? request.Header("x-method") : request.method;
        ServerRequest arrived{.route = method + " " + request.path, .headers = request.headers};
        bool readable = !game || Decode(request.body, request.headers.contains("x-gzip"), arrived.message);

        std::unique_lock lock(guard);
        if (options.keepRequests) requests.push_back(arrived);
        Fault fault = TakeFault(arrived.route);
        HttpServer::Reply reply;
        if (fault.status) reply.status = fault.status;
        else if (!game) reply = FindFile(request, fault.whole);
        else reply = Wrapped(Reply(FindRoute(method, request.path), readable ? &arrived.message : nullptr, request.Header("x-token"),
                                   request.headers.contains("x-accept-gzip"), fault));
        if (fault.held) faultsCleared.wait(lock, [this, before = clearCount] { return clearCount != before; });
        lock.unlock();
        return Damaged(reply.Bytes(request.method), fault);
    }

    // The same for a request on a channel. There, no reply is sent if a fault sets a status, or loses, cuts or replaces the reply.
    std::optional<Channel::Answer> Answer(const Channel::Request& request) {
        const APIEntry* route = FindRoute(request.name);
        ServerRequest arrived{.route = route ? fmt::format("{} {}", route->method, route->uri) : request.name};
        bool readable = Decode(request.bytes, request.packed, arrived.message);
        std::lock_guard lock(guard);
        if (options.keepRequests) requests.push_back(arrived);
        Fault fault = TakeFault(arrived.route);
        if (fault.status || fault.lost || fault.cut || !fault.instead.empty()) return {};
        return Reply(route, readable ? &arrived.message : nullptr, request.token, true, fault);
    }

    // `message`: null if it couldn't be decrypted or unpacked.
    Channel::Answer Reply(const APIEntry* route, const std::string* message, std::string_view token, bool mayPack, const Fault& fault) {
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
        if (bytes && packed) bytes = Gunzip(*bytes, HttpServer::LargestBody);
        message = bytes.value_or("");
        return bytes.has_value();
    }

    // `whole`: whatever range is requested.
    HttpServer::Reply FindFile(const HttpServer::Request& request, bool whole) {
        Visit visit{nullptr, rules.stores, rules.settings, Now()};
        PageValues values = request.query;
        values.emplace("locale", request.Header("accept-language"));
        std::optional<WebPage> page = FindPage(request.path, values, request.method == "POST", visit);
        HttpServer::Reply reply;
        reply.headers["Content-Security-Policy"] = "frame-ancestors 'none'";   // no other page may frame this one to steal taps
        if (page && rules.stores.Save()) {
            reply.headers["Content-Type"] = page->type;
            reply.body = std::move(page->content);
            return reply;
        }
        std::string_view name = request.path;
        if (name.starts_with('/')) name.remove_prefix(1);
        std::optional<std::string> file;
        if (name.starts_with("android/") && IsSafeRelativePath(name)) file = Files::Read(options.content + "/" + std::string(name));
        if (!file && (name.starts_with("android/activities/") || name.starts_with("android/bundles/")))
            if (std::string bundle = FindSeasonBundle(options.content, name); !bundle.empty()) file = Files::Read(bundle);
        if (!file) {
            reply.status = 404;
            return reply;
        }
        auto range = whole ? std::nullopt : ReadRange(request.Header("range"));
        if (range && (range->first >= file->size() || range->first > range->second)) {
            reply.status = 416;
            reply.headers["Content-Range"] = fmt::format("bytes */{}", file->size());
            return reply;
        }
        if (range) {
            size_t last = std::min(range->second, file->size() - 1);
            reply.status = 206;
            reply.headers["Content-Range"] = fmt::format("bytes {}-{}/{}", range->first, last, file->size());
            file = file->substr(range->first, last + 1 - range->first);
        }
        reply.headers["Content-Type"] = "application/octet-stream";
        reply.body = std::move(*file);
        return reply;
    }

    // One without effect if there is none for this request.
    Fault TakeFault(const std::string& route) {
        auto found = std::ranges::find_if(faults, [&](auto& each) { return each.first.empty() || each.first == route; });
        if (found == faults.end() || ++found->second.passed % found->second.every) return {};
        Fault fault = found->second;
        if (found->second.times != Fault::Always && --found->second.times <= 0) faults.erase(found);
        return fault;
    }

    HttpServer http;   // the last member, as it must end before what its threads use
};

GameServer::GameServer(GameServerOptions options) : listener(std::make_unique<Listener>(std::move(options))) {}
GameServer::~GameServer() = default;

int GameServer::Port() const { return listener->port; }

std::string GameServer::Address() const { return fmt::format("http://127.0.0.1:{}", listener->port); }

void GameServer::Fail(std::string route, Fault fault) {
    if (!route.empty() && !RouteExists(route)) return Log::Error("Unknown route {}", route);
    std::lock_guard lock(listener->guard);
    listener->faults.emplace_back(std::move(route), std::move(fault));
}

void GameServer::ClearFaults() { listener->ClearFaults(); }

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
