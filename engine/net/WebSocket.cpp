/*
 * Runs each connection as coroutines on an io_context that advances only in Step and Wait, so
 * handlers are called on the thread that calls those. Open starts Connected and Accept starts
 * Accepted; both go on to Read, which loops until an error ends it. Send fills a queue that Write
 * empties, one message at a time. An exception in any of these coroutines reaches the handler in
 * Spawn, which reports it as Closed. So closing the socket is enough to end a connection: what is
 * pending fails, and the last coroutine to end frees the link.
 */
#include "engine/net/WebSocket.h"

#include "engine/core/Signal.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <curl/curl.h>

#include <deque>
#include <future>
#include <thread>

#include <unistd.h>

// Boost, although it takes long to compile: the libcurl of Debian 12 can't do this.
namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using Plain = asio::ip::tcp::socket;                        // Beast's own streams take 40% more memory to compile
using Secure = asio::ssl::stream<Plain>;
using Places = asio::ip::tcp::resolver::results_type;

namespace {

constexpr auto patience = std::chrono::seconds(10);         // limit for connecting, and for the first request of a client

struct Address {
    std::string scheme, host, port, target;

    static std::optional<Address> Read(const std::string& text) {
        std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), curl_url_cleanup);
        if (curl_url_set(parts.get(), CURLUPART_URL, text.c_str(), 0) != CURLUE_OK) return {};
        auto part = [&](CURLUPart which) {
            char* found = nullptr;
            // Without a port in the text, this flag gives that of the scheme, such as 443 for
            // https. A missing query leaves `found` null, which becomes "".
            curl_url_get(parts.get(), which, &found, CURLU_DEFAULT_PORT);
            std::string copy = found ? found : "";
            curl_free(found);
            return copy;
        };
        std::string query = part(CURLUPART_QUERY);
        Address read{part(CURLUPART_SCHEME), part(CURLUPART_HOST), part(CURLUPART_PORT), part(CURLUPART_PATH) + (query.empty() ? "" : "?" + query)};
        bool here = read.host == "127.0.0.1" || read.host == "localhost";
        // The host is compared as text, so http to the IPv6 loopback is refused.
        return read.scheme == "https" || (read.scheme == "http" && here) ? std::optional(read) : std::nullopt;
    }
};

// If the name server doesn't answer, a look-up takes many seconds, and nothing can end it. Asio's resolver would wait for that when the
// socket is destroyed, so the look-up gets a thread that nobody waits for.
std::future<Places> LookUp(const Address& address) {
    // The task has its own copies and its own io_context, since it may outlive the connection and
    // even the WebSocket. If resolve throws, the future keeps the exception until Connected calls
    // get.
    std::packaged_task<Places()> task([host = address.host, port = address.port] {
        asio::io_context io;
        return asio::ip::tcp::resolver(io).resolve(host, port);
    });
    std::future<Places> places = task.get_future();
    std::thread(std::move(task)).detach();
    return places;
}

}  // namespace

struct WebSocket::Loop {
    asio::ssl::context keys{asio::ssl::context::tls_client};
    asio::io_context io;
};

// One connection. Its operations keep it alive until they have ended; after Leave, no handler hears of them.
class WebSocket::Link {
public:
    explicit Link(WebSocket& user) : user(&user) {}
    virtual ~Link() = default;
    virtual void Send(std::string message, bool binary) = 0;
    virtual void Close() = 0;
    virtual void Finish() = 0;
    virtual void AllowLongMessages() = 0;
    void Leave() { user = nullptr; }

protected:
    bool HasLeft() const { return !user; }
    void TellOpened(const std::string& target) {
        if (user && user->Opened) Guarded("the handler of an opened websocket", [&] { user->Opened(target); });
    }
    void TellReceived(std::string message, bool binary) {
        if (user && user->Received) Guarded("the handler of a websocket message", [&] { user->Received(std::move(message), binary); });
    }
    void TellClosed(const std::string& reason) {
        // Read and Write can both fail when a connection breaks. Clearing `user` first lets only
        // one of them report it.
        WebSocket* told = std::exchange(user, nullptr);
        if (!told) return;
        // The link is cleared before the handler is called, so that the handler can call Open or
        // Accept without its new link being lost. `kept` holds this object until the end.
        std::shared_ptr<Link> kept = std::exchange(told->link, nullptr);
        if (told->Closed) Guarded("the handler of a closed websocket", [&] { told->Closed(reason); });
    }

private:
    WebSocket* user;
};

template <class Stream>
class WebSocket::LinkOver : public Link, public std::enable_shared_from_this<LinkOver<Stream>> {
public:
    // Nothing can be spawned here: shared_from_this works only once a shared_ptr owns the object.
    // Hence Connect and Accept are separate calls.
    template <class... Made>
    explicit LinkOver(WebSocket& user, Made&&... made) : Link(user), stream(std::forward<Made>(made)...) {
        stream.read_message_max(LargestMessage);
    }

    void Connect(Address address) { Spawn(Connected(this->shared_from_this(), std::move(address))); }
    void Accept() {
        // A message over the limit makes the read fail, which ends the connection.
        // AllowLongMessages raises it from 64 KB to 64 MB.
        stream.read_message_max(LargestShortMessage);
        Spawn(Accepted(this->shared_from_this()));
    }
    void AllowLongMessages() override { stream.read_message_max(LargestMessage); }

    void Send(std::string message, bool binary) override {
        if (!stream.is_open()) return;
        waiting.push_back({std::move(message), binary});
        // Write leaves a message in the queue while it is being sent, so a size of 1 means that no
        // Write is running. Of three quick calls, the first starts it and the other two only add
        // to its queue. Two at once would overlap their writes, which Beast forbids.
        if (waiting.size() == 1) Spawn(Write(this->shared_from_this()));
    }

    void Close() override {
        // Must come before the errors that Cut causes, or they would be reported as Closed.
        this->Leave();
        Cut();                                              // ends its operations, after which it is destroyed
    }

    void Finish() override {
        // Unlike Close, this keeps the user, who still hears Closed when the read fails. If
        // messages are waiting, Write cuts the connection after the last one.
        finishing = true;
        if (waiting.empty()) Cut();
    }

private:
    using Self = std::shared_ptr<LinkOver>;

    void Spawn(asio::awaitable<void> work) {
        auto ended = [self = this->shared_from_this()](std::exception_ptr problem) {
            if (!problem) return;
            try {
                std::rethrow_exception(problem);
            } catch (const boost::system::system_error& error) {
                self->TellClosed(error.code().message());   // what() may contain the address
            } catch (const std::exception& error) {
                self->TellClosed(error.what());
            }
        };
        asio::co_spawn(stream.get_executor(), std::move(work), std::move(ended));
    }

    void Cut() {
        boost::system::error_code ignored;
        beast::get_lowest_layer(stream).close(ignored);
    }

    void StartLimit() {
        limit.expires_after(patience);
        // A weak pointer, so that the timer alone doesn't keep the link alive. When time is up,
        // Cut makes the pending step fail, and that error is reported as Closed.
        limit.async_wait([link = this->weak_from_this()](boost::system::error_code cancelled) {
            if (Self self = link.lock(); self && !cancelled) self->Cut();
        });
    }

    static asio::awaitable<void> Connected(Self self, Address address) {
        std::future<Places> found = LookUp(address);
        // A future can't be awaited, so it is checked every 5 ms, which leaves the thread free for
        // other work. This uses the same timer as StartLimit, which therefore starts only
        // afterwards: the ten seconds don't include the look-up.
        while (!self->HasLeft() && found.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
            self->limit.expires_after(std::chrono::milliseconds(5));
            co_await self->limit.async_wait(use_awaitable);
        }
        // The loop also ends when the user has left, with the look-up perhaps still running. Then
        // get would block the thread.
        if (self->HasLeft()) co_return;
        Places places = found.get();
        self->StartLimit();
        co_await asio::async_connect(beast::get_lowest_layer(self->stream), places, use_awaitable);
        if constexpr (std::is_same_v<Stream, Secure>) {
            Secure& secure = self->stream.next_layer();
            // Must precede the handshake: a server with several names chooses its certificate by
            // this one.
            SSL_set_tlsext_host_name(secure.native_handle(), address.host.c_str());
            secure.set_verify_mode(asio::ssl::verify_peer);
            // Without this, a valid certificate of any other host would be accepted.
            secure.set_verify_callback(asio::ssl::host_name_verification(address.host));
            co_await secure.async_handshake(asio::ssl::stream_base::client, use_awaitable);
        }
        self->limit.cancel();
        // From here on, the stream's own timeouts replace `limit`.
        self->stream.set_option(websocket::stream_base::timeout::suggested(beast::role_type::client));
        co_await self->stream.async_handshake(address.host + ":" + address.port, address.target, use_awaitable);
        self->TellOpened(address.target);
        co_await Read(self);
    }

    static asio::awaitable<void> Accepted(Self self) {
        beast::flat_buffer buffer;
        beast::http::request<beast::http::empty_body> request;
        self->StartLimit();
        // The request is read here rather than by async_accept, so that its origin can be checked
        // before the upgrade is answered, and its target passed to Opened.
        co_await beast::http::async_read(self->stream.next_layer(), buffer, request, use_awaitable);
        if (request.count(beast::http::field::origin)) co_return self->TellClosed("a page in a browser");   // only browsers send an origin
        self->limit.cancel();
        self->stream.set_option(websocket::stream_base::timeout::suggested(beast::role_type::server));
        co_await self->stream.async_accept(request, use_awaitable);
        std::string target(request.target());
        self->TellOpened(target);
        co_await Read(self);
    }

    // Never returns normally: the other end's closing also arrives as an exception. If a handler
    // calls Close, the next read fails and ends the loop.
    static asio::awaitable<void> Read(Self self) {
        for (;;) {
            beast::flat_buffer buffer;
            co_await self->stream.async_read(buffer, use_awaitable);
            std::string message = beast::buffers_to_string(buffer.cdata());
            self->TellReceived(std::move(message), self->stream.got_binary());
        }
    }

    static asio::awaitable<void> Write(Self self) {
        while (!self->waiting.empty()) {
            self->stream.binary(self->waiting.front().second);
            // The buffer only points to the message, which must stay in place until the write has
            // ended. Adding to the end of a deque doesn't move its other elements.
            co_await self->stream.async_write(asio::buffer(self->waiting.front().first), use_awaitable);
            self->waiting.pop_front();
        }
        if (self->finishing) self->Cut();
    }

    websocket::stream<Stream, false> stream;                // never compresses
    // Uses the stream's executor, so it must be declared after the stream.
    asio::steady_timer limit{stream.get_executor()};
    std::deque<std::pair<std::string, bool>> waiting;       // the first one is being sent
    bool finishing = false;
};

WebSocket::WebSocket() : loop(std::make_unique<Loop>()) {}
WebSocket::~WebSocket() { Close(); }

void WebSocket::Open(const std::string& text) {
    Close();
    std::optional<Address> address = Address::Read(text);
    if (!address) {
        // Posted, so that Closed is called by Step or Wait and not within Open. If another
        // connection has been started by then, the refusal no longer matters and is dropped.
        auto refuse = [this] {
            if (Closed && !link) Closed("only https is allowed, and http to this machine");
        };
        return Post(refuse);
    }
    auto start = [&](auto made) {
        // Set before the work starts, since TellClosed clears it if that fails.
        link = made;
        made->Connect(std::move(*address));
    };
    if (address->scheme == "http") return start(std::make_shared<LinkOver<Plain>>(*this, loop->io));
    loop->keys.set_default_verify_paths();
    start(std::make_shared<LinkOver<Secure>>(*this, loop->io, loop->keys));
}

void WebSocket::Accept(int socket) {
    Close();
    asio::ip::tcp::socket copy(loop->io);                   // throws if too many files are open; a copy made before would stay open
    // The caller keeps its own descriptor and has to close it; closing this one doesn't affect it.
    copy.assign(asio::ip::tcp::v4(), dup(socket));
    auto made = std::make_shared<LinkOver<Plain>>(*this, std::move(copy));
    link = made;
    made->Accept();
}

void WebSocket::Send(std::string message, bool binary) {
    if (link) link->Send(std::move(message), binary);
}

void WebSocket::AllowLongMessages() {
    if (link) link->AllowLongMessages();
}

void WebSocket::Finish() {
    if (link) link->Finish();
}

void WebSocket::Close() {
    // `link` is already null while the old one closes, and `old` keeps that alive during the call.
    if (std::shared_ptr<Link> old = std::exchange(link, nullptr)) old->Close();
}

void WebSocket::Step() {
    // Once an io_context has run out of work it counts as stopped, and poll would return at once
    // without this.
    loop->io.restart();
    loop->io.poll();
}

void WebSocket::Wait() {
    loop->io.restart();
    // Runs a single handler, which may be just one step of a longer operation, so a call needn't
    // deliver a message. With no connection and nothing posted, it returns at once.
    loop->io.run_one();
}

// Also wakes a thread that is blocked in Wait, so others can hand it work such as a Send.
void WebSocket::Post(std::function<void()> work) { asio::post(loop->io, std::move(work)); }
