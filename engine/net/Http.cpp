#include "engine/net/Http.h"

#include "engine/core/Ascii.h"
#include "engine/core/Clock.h"
#include "engine/core/Signal.h"
#include "engine/data/Files.h"

#include <curl/curl.h>

namespace {

constexpr int maxRedirects = 5;

// An address as libcurl writes it.
struct Address {
    std::string url;      // empty if nothing may be sent there; `problem` says why
    bool here = false;    // names this machine
    std::string problem;
};

Address Checked(const std::string& url, bool plain) {
    std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), curl_url_cleanup);
    auto part = [&](CURLUPart which) {
        char* text = nullptr;
        curl_url_get(parts.get(), which, &text, 0);
        std::string copy = text ? text : "";
        curl_free(text);
        return copy;
    };
    if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), CURLU_URLENCODE) != CURLUE_OK) {
        return {.problem = "not a web address"};
    }
    std::string scheme = part(CURLUPART_SCHEME), host = part(CURLUPART_HOST);
    bool here = host == "127.0.0.1" || host == "localhost" || host == "[::1]";
    if (scheme == "https" || (scheme == "http" && (here || plain))) return {.url = part(CURLUPART_URL), .here = here};
    return {.problem = "only https is allowed, and http to this machine"};
}

bool IsSecure(const std::string& url) { return url.starts_with("https:"); }

}  // namespace

// With a line break, whoever wrote the text could add other headers; servers reject the other control characters.
bool FitsHeader(std::string_view text) {
    return std::ranges::none_of(text, [](unsigned char each) { return (each < 32 && each != '\t') || each == 127; });
}

std::optional<std::string_view> HttpReply::Header(std::string_view name) const {
    for (auto& [key, value] : headers)
        if (EqualIgnoringCase(key, name)) return value;
    return std::nullopt;
}

class Http::Call : public HttpCall {
public:
    Call(Object& owner, Handler handler) : owner(owner), handler(std::move(handler)) {}

    // Passes on what has arrived; returns true once `reply` is complete.
    virtual bool Advance() = 0;

    void Step() {
        if (!owner) return InvalidateRefs();
        bool ended = false;
        if (!aborted && !Guarded("a part of an HTTP reply", [&] { ended = Advance(); })) {
            reply = {.end = HttpEnd::Failed, .error = "its handler threw an exception"};
            ended = true;
        }
        if (!owner) return InvalidateRefs();
        if (aborted) reply = {.end = HttpEnd::Aborted, .error = "aborted"};
        if (!ended && !aborted) return;
        InvalidateRefs();
        if (!handler) return;
        Guarded("the answer to an HTTP request", [this] { handler(std::move(reply)); });
    }

protected:
    HttpReply reply;

private:
    Ref<Object> owner;
    Handler handler;
};

// Reads the file only when its turn comes, so that many requested files aren't all in memory at once.
class Http::FileRead : public Call {
public:
    FileRead(Object& owner, std::string path, Handler handler) : Call(owner, std::move(handler)), path(std::move(path)) {}

    bool Advance() override {
        if (auto bytes = Files::Read(path)) {
            reply.status = 200;
            reply.body = std::move(*bytes);
        } else {
            reply.end = HttpEnd::Failed;
            reply.error = "cannot read " + path;
        }
        return true;
    }

private:
    std::string path;
};

class Http::Transfer : public Call {
public:
    Transfer(Object& owner, HttpRequest asked, Handler handler, CURLM* multi, const std::string& userAgent)
        : Call(owner, std::move(handler)), request(std::move(asked)), multi(multi), easy(curl_easy_init()) {
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_NOSIGNAL, 1L);
        if (!userAgent.empty()) Set(CURLOPT_USERAGENT, userAgent.c_str());
        // Else a request that ends during the look-up of its server's name would block the frame until that is done.
        Set(CURLOPT_QUICK_EXIT, 1L);
        // Advance checks the timeouts by the game's clock, which stands still while the game is paused.
        Set(CURLOPT_CONNECTTIMEOUT, 24L * 60 * 60);
        Set(CURLOPT_ERRORBUFFER, problem);
        Set(CURLOPT_PREREQFUNCTION, &Transfer::Connected);
        Set(CURLOPT_PREREQDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &Transfer::TakeHeader);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &Transfer::TakeBody);
        Set(CURLOPT_WRITEDATA, this);
        if (request.method == HttpMethod::Head) Set(CURLOPT_NOBODY, 1L);
        if (request.method == HttpMethod::Post) {
            Set(CURLOPT_POST, 1L);
            // A reused connection may just be closing, and libcurl would then send everything twice.
            Set(CURLOPT_FRESH_CONNECT, 1L);
            Set(CURLOPT_POSTFIELDS, request.body.data());
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        }
        if (!request.range.empty()) Set(CURLOPT_RANGE, request.range.c_str());
        if (SetHeaders()) Start(request.url);
        else Fail(HttpEnd::Failed, "a header with a line break or another control character");
    }

    ~Transfer() override {
        curl_multi_remove_handle(multi, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(lines);
    }

    // Takes the result from libcurl. A redirect that is followed only starts the next transfer.
    void Finish(CURLcode result) {
        if (result == CURLE_OK && Redirected()) return;
        if (result == CURLE_OK) {
            reply.status = Status();
            ended = true;
        } else {
            Fail(HttpEnd::Failed, tooLarge   ? fmt::format("the reply has more than {} bytes", request.maxSize)
                                  : sentHere ? "redirected from outside to this machine"
                                  : *problem ? problem
                                             : curl_easy_strerror(result));
        }
    }

    bool Advance() override {
        if (!part.empty()) request.onPart(reply, std::exchange(part, {}));
        float timeout = connected ? request.timeout : request.connectTimeout;
        if (!ended && Clock::Instance().RealTime() - since > timeout)
            Fail(connected ? HttpEnd::TimeOut : HttpEnd::ConnectTimeOut, "no answer in time");
        if (reply.end != HttpEnd::Finished) reply.status = 0;
        return ended;
    }

private:
    template <class T>
    void Set(CURLoption option, T value) { curl_easy_setopt(easy, option, value); }

    int Status() const {
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        return static_cast<int>(status);
    }

    bool SetHeaders() {
        // "Expect" makes large uploads wait for an answer that many servers never give.
        lines = curl_slist_append(lines, "Expect:");
        bool typed = false;
        for (auto& [name, value] : request.headers) {
            if (!FitsHeader(name) || !FitsHeader(value)) return false;
            typed |= EqualIgnoringCase(name, "Content-Type");
            lines = curl_slist_append(lines, (value.empty() ? name + ";" : name + ": " + value).c_str());
        }
        if (!typed) lines = curl_slist_append(lines, "Content-Type:");
        Set(CURLOPT_HTTPHEADER, lines);
        return true;
    }

    void Start(const std::string& url) {
        Address address = Checked(url, request.plain);
        if (address.url.empty()) return Fail(HttpEnd::Failed, address.problem);
        fromOutside = redirects > 0 && !here;
        here = address.here;
        request.url = address.url;
        Set(CURLOPT_URL, request.url.c_str());
        Set(CURLOPT_NOPROXY, here || !IsSecure(request.url) ? "*" : nullptr);
        curl_multi_add_handle(multi, easy);
    }

    // Redirects are followed here, so that each address is checked. Our own headers may contain tokens, so they aren't sent there.
    bool Redirected() {
        char* target = nullptr;
        curl_easy_getinfo(easy, CURLINFO_REDIRECT_URL, &target);
        if (!target || request.method == HttpMethod::Post || redirects++ == maxRedirects) return false;
        std::string next = target;
        if (IsSecure(request.url) && !IsSecure(next)) {
            Fail(HttpEnd::Failed, "redirected from https to another scheme");
            return true;
        }
        reply = {};
        received = 0;
        Set(CURLOPT_HTTPHEADER, nullptr);
        curl_multi_remove_handle(multi, easy);
        Start(next);
        return true;
    }

    void Fail(HttpEnd end, std::string error) {
        reply.end = end;
        reply.error = std::move(error);
        ended = true;
    }

    static int Connected(void* self, char* peer, char* own, int, int) {
        auto& transfer = *static_cast<Transfer*>(self);
        // Checks where the name leads. With https that isn't necessary: no program here could pretend to be that server.
        bool isHere = std::string_view(peer) == own || std::string_view(peer).starts_with("127.");
        if (transfer.fromOutside && isHere && !IsSecure(transfer.request.url)) {
            transfer.sentHere = true;
            return CURL_PREREQFUNC_ABORT;
        }
        if (!std::exchange(transfer.connected, true)) transfer.since = Clock::Instance().RealTime();
        return CURL_PREREQFUNC_OK;
    }

    static size_t TakeHeader(char* data, size_t, size_t size, void* self) {
        auto& headers = static_cast<Transfer*>(self)->reply.headers;
        std::string_view line(data, size);
        size_t colon = line.find(':');
        if (line.starts_with("HTTP/")) headers.clear();   // earlier headers belong to a preliminary reply
        else if (colon != line.npos) headers.emplace_back(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
        return size;
    }

    static size_t TakeBody(char* data, size_t, size_t size, void* self) {
        auto& transfer = *static_cast<Transfer*>(self);
        transfer.received += static_cast<int64_t>(size);
        transfer.tooLarge = transfer.received > transfer.request.maxSize;
        if (transfer.tooLarge) return 0;
        transfer.reply.status = transfer.Status();
        bool streams = transfer.request.onPart && transfer.reply.status / 100 == 2;
        (streams ? transfer.part : transfer.reply.body).append(data, size);
        return size;
    }

    HttpRequest request;
    CURLM* multi;
    CURL* easy;
    curl_slist* lines = nullptr;
    char problem[CURL_ERROR_SIZE] = "";
    std::string part;                                  // what has arrived since onPart was last called
    int64_t received = 0;
    double since = Clock::Instance().RealTime();       // when the current timeout began
    int redirects = 0;
    bool here = false, fromOutside = false;            // the address names this machine; another machine has redirected to it
    bool connected = false, ended = false, tooLarge = false, sentHere = false;
};

Http::Http() = default;

Http::~Http() {
    calls.clear();
    if (multi) curl_multi_cleanup(multi);
}

Ref<HttpCall> Http::Send(Object& owner, HttpRequest request, Handler handler) {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (!multi && ready == CURLE_OK) multi = curl_multi_init();
    return Add(std::make_unique<Transfer>(owner, std::move(request), std::move(handler), multi, userAgent));
}

Ref<HttpCall> Http::Read(Object& owner, std::string path, Handler handler) {
    if (path.starts_with("file://")) path.erase(0, 7);
    return Add(std::make_unique<FileRead>(owner, std::move(path), std::move(handler)));
}

Ref<HttpCall> Http::Add(std::unique_ptr<Call> call) {
    calls.push_back(std::move(call));
    return calls.back().get();
}

bool Http::Idle() const { return calls.empty(); }

void Http::Step() {
    if (calls.empty()) return;
    if (multi) {
        int count = 0;
        curl_multi_perform(multi, &count);
        while (CURLMsg* message = curl_multi_info_read(multi, &count)) {
            Transfer* transfer = nullptr;
            CURLcode result = message->data.result;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            transfer->Finish(result);
        }
    }
    // Only those that are there now, and by index: handlers may send more.
    for (size_t i = 0, count = calls.size(); i < count; ++i) calls[i]->Step();
    std::erase_if(calls, [](auto& call) { return !call->Alive(); });
}
