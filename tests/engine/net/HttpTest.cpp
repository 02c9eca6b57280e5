/*
 * Sends requests through Http to servers in this same process, and checks what comes back and
 * when. Handlers are registered on the peer first. Ask then sends one request and waits for its
 * outcome, while the tests about time, aborting and order call Send themselves and move the frames
 * on. Outcomes come after Send has returned, so they are stored in variables that the handlers
 * capture by reference. The peer's handlers run on the server's threads, so the counters and flags
 * they change are atomic.
 */
#include "engine/net/Http.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"
#include "tests/HttpPeer.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509.h>

namespace {

using httplib::Request;
using httplib::Response;
using testing::HasSubstr;

struct Asker : Component {};

class HttpTest : public Fixture {
protected:
    HttpPeer<> peer;
    Asker& owner = Scene::Instance().Make("owner").Add<Asker>();

    // Returns a request's outcome, which must not arrive before Send has returned.
    HttpReply Ask(HttpRequest request) {
        std::optional<HttpReply> outcome;
        Http::Instance().Send(owner, std::move(request), [&](HttpReply reply) { outcome = std::move(reply); });
        EXPECT_FALSE(outcome);
        peer.Await([&] { return outcome.has_value(); });
        // If no outcome came, the caller gets a default reply that it can still check, instead of
        // an error from the empty optional.
        return std::move(outcome).value_or(HttpReply{});
    }
};

TEST_F(HttpTest, BytesArriveUnchanged) {
    // The length is given because of the zero byte: without it, the string would end after two
    // bytes instead of six.
    const std::string bytes("\x1f\x8b\0\r\n\xff", 6);
    peer->Post("/echo", [](const Request& request, Response& response) {
        // Sends each request header back under a new name, so that the test can read from the
        // reply what really went over the wire.
        for (auto& [name, value] : request.headers) response.headers.emplace("Got-" + name, value);
        // The body isn't a gzip stream. A client that decoded it because of this header would fail
        // or change the bytes.
        response.headers.emplace("Content-Encoding", "gzip");
        response.headers.emplace("Twice", "a");
        response.headers.emplace("Twice", "b");
        response.set_content(request.body, "application/octet-stream");
    });
    HttpRequest request{.url = peer.Url("/echo"), .method = HttpMethod::Post};
    // A POST without a body must still state its length.
    EXPECT_EQ(Ask(request).Header("got-content-length"), "0");
    request.headers = {{"x-token", "t"}};
    request.body = bytes;
    HttpReply reply = Ask(request);
    EXPECT_TRUE(reply.Ok()) << reply.error;
    EXPECT_EQ(reply.body, bytes);
    // The peer sent this name as "Got-x-token", so the look-up ignores case.
    EXPECT_EQ(reply.Header("GOT-X-TOKEN"), "t");
    EXPECT_THAT(reply.Header("twice").value_or(""), testing::AnyOf("a", "b"));   // the peer sends them in any order
    request.body = std::string(3 << 20, 'x');   // large enough for libcurl to add an "Expect" header
    reply = Ask(request);
    EXPECT_EQ(reply.body.size(), request.body.size());
    // libcurl can add these to a POST by itself. As the peer echoes what it gets, a missing "got-"
    // header shows that the request went out without it.
    for (const char* unwanted : {"got-expect", "got-content-type", "got-accept-encoding"})
        EXPECT_FALSE(reply.Header(unwanted)) << unwanted;
}

TEST_F(HttpTest, EachErrorHasItsOutcome) {
    // Both answers have ten bytes. Which one comes tells whether the token reached this path.
    peer->Get("/whole", [](const Request& request, Response& response) {
        response.set_content(request.has_header("x-token") ? "with token" : "0123456789", "text/plain");
    });
    peer->Get("/cut", [](const Request&, Response& response) {
        // Promises 1000 bytes, sends 5 and then ends the connection, so the client misses 995.
        // That number is looked for in the error text below.
        response.set_content_provider(1000, "text/plain", [](size_t, size_t, httplib::DataSink& sink) {
            sink.write("01234", 5);
            return false;
        });
    });
    // Each of these paths answers with a redirect, status 302. The target is captured by value
    // because the handler is called long after this loop has ended.
    for (auto [path, target] : std::initializer_list<std::pair<const char*, std::string>>{
             {"/moved", "/whole"},
             {"/round", "/round"},
             {"/ftp", "ftp://127.0.0.1/whole"},
             {"/file", "file:///etc/hostname"},
             {"/plain", "http://pictures.example/"},
             {"/here", peer.Url("/whole")},
         })
        peer->Get(path, [target](const Request&, Response& response) { response.set_redirect(target); });

    // One request and what must come of it. The error is only a part of the expected text, and an
    // empty one matches anything, so it checks nothing.
    struct Case {
        HttpRequest request;
        HttpEnd end;
        int status;
        const char *body, *error;
    };
    auto at = [&](const char* path) { return peer.Url(path); };
    // An address that names another server, but leads to this machine.
    auto outside = [&](const char* path) { return peer.Url(path).replace(7, 9, "pictures.localhost"); };
    const Case cases[] = {
        {{.url = at("/whole")}, HttpEnd::Finished, 200, "0123456789", ""},
        {{.url = at("/whole"), .method = HttpMethod::Head, .maxSize = 5}, HttpEnd::Finished, 200, "", ""},
        {{.url = at("/whole"), .range = "7-10"}, HttpEnd::Finished, 206, "789", ""},
        {{.url = at("/whole"), .maxSize = 10}, HttpEnd::Finished, 200, "0123456789", ""},
        {{.url = at("/whole"), .maxSize = 9}, HttpEnd::Failed, 0, "", "more than 9 bytes"},
        {{.url = at("/missing")}, HttpEnd::Finished, 404, "", ""},
        {{.url = at("/cut")}, HttpEnd::Failed, 0, "01234", "995 bytes"},
        {{.url = at("/moved"), .headers = {{"x-token", "t"}}}, HttpEnd::Finished, 200, "0123456789", ""},
        {{.url = at("/round")}, HttpEnd::Finished, 302, "", ""},
        {{.url = at("/ftp")}, HttpEnd::Failed, 0, "", "only https"},
        {{.url = at("/file")}, HttpEnd::Failed, 0, "", "only https"},
        {{.url = at("/plain")}, HttpEnd::Failed, 0, "", "only https"},
        {{.url = outside("/whole")}, HttpEnd::Failed, 0, "", "only https"},
        {{.url = outside("/whole"), .plain = true}, HttpEnd::Finished, 200, "0123456789", ""},
        {{.url = outside("/here"), .plain = true}, HttpEnd::Failed, 0, "", "from outside to this machine"},
        {{.url = "http://127.0.0.1.example.invalid/"}, HttpEnd::Failed, 0, "", "only https"},
        {{.url = "/etc/hostname"}, HttpEnd::Failed, 0, "", "not a web address"},
        {{.url = at("/whole"), .headers = {{"x", "a\r\nx-token: b"}}}, HttpEnd::Failed, 0, "", "line break"},
        {{.url = "http://127.0.0.1:1/"}, HttpEnd::Failed, 0, "", "connect"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.request.url);
        HttpReply reply = Ask(each.request);
        EXPECT_EQ(reply.end, each.end);
        // A failed request has status 0, even when a 200 had already arrived, as with /cut.
        EXPECT_EQ(reply.status, each.status);
        EXPECT_EQ(reply.body, each.body);
        EXPECT_THAT(reply.error, HasSubstr(each.error));
    }
}

TEST_F(HttpTest, TimeoutsFollowTheGameClock) {
    std::atomic<bool> asked = false;
    peer->Get("/silent", [&](const Request&, Response&) {
        asked = true;
        peer.Hang();
    });
    std::optional<HttpReply> outcome;
    auto take = [&](HttpReply reply) { outcome = std::move(reply); };
    Http::Instance().Send(owner, {.url = peer.Url("/silent"), .timeout = 1}, take);
    // Goes on only when the request is at the server, so that the frames below pass while the
    // reply is awaited.
    peer.Await([&] { return asked.load(); });
    // Three frames make 0.9 s, just short of the timeout of 1 s. The 100 paused frames would add
    // 30 s but must not count. The single frame after them makes 1.2 s and ends the request.
    Frames(3, 0.3f);
    engine->Pause(true);
    Frames(100, 0.3f);
    engine->Pause(false);
    EXPECT_FALSE(outcome);
    Frames(1, 0.3f);
    ASSERT_TRUE(outcome);
    EXPECT_EQ(outcome->end, HttpEnd::TimeOut);

    // A port that accepts connections but never answers, so no secure connection can be made.
    int silent = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    // The port stays 0, so the system picks a free one, and getsockname reads it back for the
    // address below.
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), size), 0);
    // The system completes connections to a listening port by itself, without a call to accept.
    // The client therefore connects, and then waits in vain for the TLS handshake.
    ASSERT_EQ(listen(silent, 1), 0);
    getsockname(silent, reinterpret_cast<sockaddr*>(&address), &size);
    // Else the first request's outcome would be taken for the second one's.
    outcome.reset();
    std::string url = fmt::format("https://127.0.0.1:{}/", ntohs(address.sin_port));
    // The connect timeout must cover the handshake too, not just the TCP connection, which
    // succeeds at once.
    Http::Instance().Send(owner, {.url = url, .connectTimeout = 1}, take);
    Frames(3, 0.3f);
    EXPECT_FALSE(outcome);
    Frames(1, 0.3f);
    ASSERT_TRUE(outcome);
    EXPECT_EQ(outcome->end, HttpEnd::ConnectTimeOut);
    close(silent);
}

TEST_F(HttpTest, StreamsWhatArrivedOfABrokenReply) {
    const std::string whole(2 << 20, 'w');
    peer->Get("/whole", [&](const Request&, Response& response) { response.set_content(whole, "text/plain"); });
    peer->Get("/cut", [&](const Request&, Response& response) {
        response.set_content_provider(whole.size(), "text/plain", [&](size_t, size_t, httplib::DataSink& sink) {
            sink.write(whole.data(), 100'000);
            return false;
        });
    });
    std::string parts;
    // The status and headers must be known by the first part. The stated length is that of the
    // whole text, also for the reply that breaks off.
    auto collect = [&](const HttpReply& reply, std::string_view part) {
        EXPECT_EQ(reply.status, 200);
        EXPECT_EQ(reply.Header("content-length"), fmt::to_string(whole.size()));
        parts += part;
    };
    // What went to onPart isn't gathered a second time in the reply's body.
    EXPECT_EQ(Ask({.url = peer.Url("/whole"), .onPart = collect}).body, "");
    EXPECT_TRUE(parts == whole);
    parts.clear();
    EXPECT_EQ(Ask({.url = peer.Url("/cut"), .onPart = collect}).end, HttpEnd::Failed);
    // The parts that came before the break have been handed over, and none is repeated or lost.
    EXPECT_EQ(parts.size(), 100'000u);
    // The body of an error reply isn't part of the requested file.
    peer->set_error_handler([](const Request&, Response& response) { response.set_content("sorry", "text/plain"); });
    // A call of collect would fail on its check for status 200, so the text must arrive in the
    // body alone, and the size of the parts stays as it was.
    EXPECT_EQ(Ask({.url = peer.Url("/missing"), .onPart = collect}).body, "sorry");
    EXPECT_EQ(parts.size(), 100'000u);

    Ref<HttpCall> call;
    int calls = 0;
    std::optional<HttpReply> outcome;
    // Uses the variable that Send's result is assigned to further down. This works because no part
    // arrives before Send has returned.
    auto abort = [&](const HttpReply&, std::string_view) {
        ++calls;
        call->Abort();
    };
    call = Http::Instance().Send(owner, {.url = peer.Url("/whole"), .onPart = abort}, [&](HttpReply reply) {
        // The reference is already empty when the outcome is told, so a handler can't abort a call
        // that has ended.
        EXPECT_FALSE(call);
        outcome = std::move(reply);
    });
    peer.Await([&] { return outcome.has_value(); });
    EXPECT_EQ(outcome->end, HttpEnd::Aborted);
    // Nothing of the 2 MiB is handed over after the abort.
    EXPECT_EQ(calls, 1);
}

TEST_F(HttpTest, HandlersMaySendAbortDestroyAndThrow) {
    peer->Get("/silent", [&](const Request&, Response&) { peer.Hang(); });
    Http& http = Http::Instance();
    Asker& window = Scene::Instance().Make("window").Add<Asker>();
    std::vector<std::string> told;
    auto tell = [&](HttpReply reply) { told.push_back(reply.error); };
    Ref<HttpCall> silent = http.Send(owner, {.url = peer.Url("/silent")}, tell);
    // This handler does everything at once that could disturb the delivery of outcomes: it
    // destroys the owner of one that is due, aborts a call, sends another and throws.
    http.Send(owner, {.url = "nonsense"}, [&](HttpReply) {
        window.Destroy();
        silent->Abort();
        http.Send(owner, {.url = "nonsense"}, tell);
        // Neither Abort nor Send may call a handler from within. Both outcomes wait until this
        // handler is done.
        EXPECT_TRUE(told.empty());
        // The exception must end up in the log and not keep the other outcomes from their
        // handlers.
        throw std::runtime_error("broken");
    });
    // Due after the handler above, which destroys its owner first.
    http.Send(window, {.url = "nonsense"}, [&](HttpReply) { ADD_FAILURE() << "called although its window is destroyed"; });
    ExpectLog(HasSubstr("broken"));
    Frames(2);
    EXPECT_THAT(told, testing::ElementsAre("aborted", "not a web address"));
}

// Keeps a connection after the first reply, and closes it when the next request comes.
struct ClosingServer : httplib::Server {
    std::atomic<int> arrived = 0;

    bool process_and_close_socket(socket_t socket) override {
        char request[4096];
        std::string_view reply = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
        // Handles one connection until the client closes it, when recv returns 0.
        for (bool first = true; recv(socket, request, sizeof request, 0) > 0; first = false) {
            ++arrived;
            // The second request is counted but gets no answer. On a connection used before, that
            // is where libcurl would normally send the request again on a new one.
            if (!first) break;
            send(socket, reply.data(), reply.size(), 0);
        }
        close(socket);
        return true;
    }
};

TEST_F(HttpTest, NothingIsPostedTwice) {
    HttpPeer<ClosingServer> closing;
    for (int i = 0; i < 2; ++i) Ask({.url = closing.Url("/"), .method = HttpMethod::Post, .body = "an order"});
    // One arrival for each order. A repeated POST would make it three.
    EXPECT_EQ(closing->arrived, 2);
    engine.reset();   // closes the connections, which the server waits for
}

TEST_F(HttpTest, UnknownCertificatesAreRejected) {
    std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    std::unique_ptr<X509, void (*)(X509*)> certificate(X509_new(), X509_free);
    // Valid from now on for an hour, so it can't be refused for its dates. It is signed with its
    // own key, so no authority vouches for it.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    const std::string pem = folder + "/stranger.pem";
    std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(pem.c_str(), "w"), std::fclose);
    // The certificate and its key go into one file, which is why the server gets the same path
    // twice.
    PEM_write_X509(file.get(), certificate.get());
    PEM_write_PrivateKey(file.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    // Closes the file, which writes out what is still buffered, before the server reads it.
    file.reset();
    HttpPeer<httplib::SSLServer> stranger(pem.c_str(), pem.c_str());
    HttpReply reply = Ask({.url = stranger.Url("/", "https")});
    EXPECT_EQ(reply.end, HttpEnd::Failed);
    EXPECT_THAT(reply.error, HasSubstr("certificate"));
}

TEST_F(HttpTest, ReadsFilesByBothFormsOfTheirPath) {
    // The name really contains "%25". If either form were decoded, a file "100%.txt" would be
    // looked for and not found.
    std::string path = folder + "/100%25.txt";
    Files::Replace(path, "content");
    std::vector<std::string> told;
    auto tell = [&](HttpReply reply) { told.push_back(reply.Ok() ? reply.body : "none"); };
    for (const std::string& each : {path, "file://" + path, folder + "/absent"}) Http::Instance().Read(owner, each, tell);
    // Even a local file is never handed over within Read. The outcomes come with the next frame,
    // in the order of the calls.
    EXPECT_TRUE(told.empty());
    Frames();
    EXPECT_THAT(told, testing::ElementsAre("content", "content", "none"));
}

}  // namespace
