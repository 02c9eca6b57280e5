#include "server/HttpServer.h"

#include "engine/core/Ascii.h"
#include "engine/core/Signal.h"

#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/string_body.hpp>
#include <curl/curl.h>

#include <chrono>
#include <sstream>

#include <linux/inet_diag.h>
#include <linux/netlink.h>
#include <linux/sock_diag.h>
#include <sys/socket.h>
#include <unistd.h>

namespace http = boost::beast::http;

static constexpr timeval patience{.tv_sec = 5};              // for a client that sends nothing, or takes nothing
static constexpr uint32_t largestHeader = 64 << 10;
static constexpr std::string_view channelBegin = "GET /socket.io/";   // how a client asks for a lasting connection

static std::string Decoded(const std::string& text) {
    int size = 0;
    char* plain = curl_easy_unescape(nullptr, text.c_str(), static_cast<int>(text.size()), &size);
    std::string copy(plain, static_cast<size_t>(size));
    curl_free(plain);
    return copy;
}

static void Send(int socket, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t sent = TEMP_FAILURE_RETRY(send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL));
        if (sent <= 0) return;
        bytes.remove_prefix(static_cast<size_t>(sent));
    }
}

// Whose program has this end of a connection. If it was closed meanwhile, the system names root, or nobody: nullopt. It also names nobody if
// a firewall changes the address.
static std::optional<uid_t> UserOf(const sockaddr_in& end, const sockaddr_in& other, int system) {
    struct {
        nlmsghdr header{.nlmsg_len = sizeof(nlmsghdr) + sizeof(inet_diag_req_v2), .nlmsg_type = SOCK_DIAG_BY_FAMILY, .nlmsg_flags = NLM_F_REQUEST};
        inet_diag_req_v2 about{.sdiag_family = AF_INET, .sdiag_protocol = IPPROTO_TCP};
    } question;
    constexpr uint32_t loopback = 1;   // else an end that is bound to this device would not be found
    question.about.id = {.idiag_sport = end.sin_port, .idiag_dport = other.sin_port, .idiag_src = {end.sin_addr.s_addr},
                         .idiag_dst = {other.sin_addr.s_addr}, .idiag_if = loopback,
                         .idiag_cookie = {INET_DIAG_NOCOOKIE, INET_DIAG_NOCOOKIE}};
    struct {
        nlmsghdr header;
        inet_diag_msg found;
    } answer{};
    bool told = send(system, &question, sizeof question, 0) > 0 && recv(system, &answer, sizeof answer, MSG_DONTWAIT) == sizeof answer;
    if (!told || answer.header.nlmsg_type != SOCK_DIAG_BY_FAMILY) return std::nullopt;
    return answer.found.idiag_uid;
}

std::string HttpServer::Request::Header(const std::string& name) const {
    auto found = headers.find(name);
    return found == headers.end() ? "" : found->second;
}

std::string HttpServer::Reply::Bytes(std::string_view method) const {
    std::string_view reason = http::obsolete_reason(http::int_to_status(static_cast<unsigned>(status)));
    std::string bytes = fmt::format("HTTP/1.1 {} {}\r\nConnection: close\r\nContent-Length: {}\r\n", status, reason, body.size());
    for (auto& [name, value] : headers) bytes += name + ": " + value + "\r\n";
    bytes += "\r\n";
    if (method != "HEAD") bytes += body;
    return bytes;
}

HttpServer::Values HttpServer::ReadQuery(const std::string& target) {
    Values values;
    size_t mark = target.find('?');
    std::istringstream query(mark == target.npos ? "" : target.substr(mark + 1));
    for (std::string pair; std::getline(query, pair, '&');) {
        std::ranges::replace(pair, '+', ' ');
        size_t equals = pair.find('=');
        values.emplace(Decoded(pair.substr(0, equals)), equals == pair.npos ? "" : Decoded(pair.substr(equals + 1)));
    }
    return values;
}

HttpServer::~HttpServer() {
    if (listening < 0) return;
    shutdown(listening, SHUT_RDWR);
    if (thread.joinable()) thread.join();
    close(listening);
    close(system);
    std::unique_lock lock(guard);
    for (int socket : sockets) shutdown(socket, SHUT_RDWR);  // whoever waits for the client now finds that it has ended
    ended.wait(lock, [this] { return sockets.empty(); });
}

int HttpServer::Listen(int port) {
    address = {.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    auto* place = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof address;
    int yes = 1;
    listening = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    setsockopt(listening, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);   // else a port stays taken for a minute after its server has ended
    bool free = !bind(listening, place, size) && !listen(listening, SOMAXCONN) && !getsockname(listening, place, &size);
    system = socket(AF_NETLINK, SOCK_RAW | SOCK_CLOEXEC, NETLINK_SOCK_DIAG);
    if (UserOf(address, {}, system) != getuid()) close(std::exchange(system, -1));
    return free ? ntohs(address.sin_port) : 0;
}

void HttpServer::Start() {
    thread = std::thread([this] { Accept(); });
}

void HttpServer::Accept() {
    for (;;) {
        sockaddr_in client{};
        socklen_t size = sizeof client;
        int socket = accept4(listening, reinterpret_cast<sockaddr*>(&client), &size, SOCK_CLOEXEC);
        if (socket < 0 && errno == EINVAL) return;           // the destructor has shut it down
        if (socket < 0) {                                    // too many are open
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            continue;
        }
        // Every user of this computer can reach the port. Root could read everything anyway.
        if (auto user = UserOf(client, address, system); user && *user != getuid() && *user != 0) {
            close(socket);
            continue;
        }
        for (int way : {SO_RCVTIMEO, SO_SNDTIMEO}) setsockopt(socket, SOL_SOCKET, way, &patience, sizeof patience);
        {
            std::lock_guard lock(guard);
            sockets.insert(socket);
        }
        bool served = Guarded("a new connection", [&] { std::thread([this, socket] { Serve(socket); }).detach(); });
        if (!served) Close(socket);                          // the machine allows no more threads
    }
}

void HttpServer::Serve(int socket) {
    std::string reply;
    if (!Guarded("a request to the server", [&] { reply = ReplyTo(socket); })) reply = Reply{.status = 500}.Bytes("");
    Send(socket, reply);
    shutdown(socket, SHUT_WR);
    // A client that is still sending could not read the reply if its connection was closed now.
    for (char rest[4096]; recv(socket, rest, sizeof rest, 0) > 0;) {}
    Close(socket);
}

void HttpServer::Close(int socket) {
    std::lock_guard lock(guard);
    close(socket);
    sockets.erase(socket);
    ended.notify_all();
}

// Empty if nothing is to be sent.
std::string HttpServer::ReplyTo(int socket) const {
    char begin[channelBegin.size()];
    ssize_t size = TEMP_FAILURE_RETRY(recv(socket, begin, sizeof begin, MSG_PEEK | MSG_WAITALL));
    if (size <= 0) return "";                                // browsers open connections that they may never use
    if (std::string_view(begin, static_cast<size_t>(size)) == channelBegin) {
        ServeChannel(socket);
        return "";
    }
    Request request;
    int status = Read(socket, request);
    return status == 200 ? Answer(request) : Reply{.status = status}.Bytes(request.method);
}

// Returns 200, or the status that refuses the request.
int HttpServer::Read(int socket, Request& request) const {
    http::request_parser<http::string_body> parser;
    parser.eager(true);
    parser.header_limit(largestHeader);
    parser.body_limit(LargestBody);
    std::vector<char> part(64 << 10);
    std::string unread;
    while (!parser.is_done()) {
        ssize_t size = TEMP_FAILURE_RETRY(recv(socket, part.data(), part.size(), 0));
        if (size <= 0) return 400;
        unread.append(part.data(), static_cast<size_t>(size));
        boost::beast::error_code problem;
        unread.erase(0, parser.put(boost::asio::buffer(unread), problem));
        if (problem == http::error::body_limit) return 413;
        if (problem && problem != http::error::need_more) return 400;
        if (unread.size() > largestHeader) return 400;       // the parser limits no lines between the chunks of a body
        if (!request.method.empty() || !parser.is_header_done()) continue;   // the header is read once, when all of it is there

        const auto& header = parser.get();
        std::string target(header.target());
        request.method = header.method_string();
        request.path = Decoded(target.substr(0, target.find('?')));
        request.query = ReadQuery(target);
        for (const auto& field : header) request.headers.emplace(LowerCase(field.name_string()), field.value());
        if (!IsAllowed(request)) return 403;
        if (!parser.is_done() && request.Header("expect") == "100-continue") Send(socket, "HTTP/1.1 100 Continue\r\n\r\n");
    }
    request.body = std::move(parser.get().body());
    return 200;
}
