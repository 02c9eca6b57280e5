// Requests to servers, and local files that are read in the same way. Each has exactly one outcome: on the main thread,
// in a later Step, whatever happens, unless its owner is destroyed before. There is no separate thread: each frame moves them on.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Ref.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

enum class HttpMethod { Get, Head, Post };

enum class HttpEnd {
    Finished,         // the reply is complete, whatever its status is
    Failed,           // `error` tells why
    Aborted,
    ConnectTimeOut,
    TimeOut,
};

struct HttpReply {
    HttpEnd end = HttpEnd::Finished;
    int status = 0;                     // 0 unless the reply is complete
    HttpHeaders headers;                // in the order of arrival; a name can occur several times
    std::string body;                   // not decoded; if the reply broke off, the part that arrived
    std::string error;

    bool Ok() const { return end == HttpEnd::Finished && status >= 200 && status < 300; }
    // The first header of that name, ignoring case; nullopt if there is none.
    std::optional<std::string_view> Header(std::string_view name) const;
};

struct HttpRequest {
    std::string url;                    // https; plain http only to this machine, because headers contain tokens
    bool plain = false;                 // allows http to other machines, too: for HttpCache's pictures, which aren't secret
    HttpMethod method = HttpMethod::Get;
    HttpHeaders headers;
    std::string body;                   // only Post sends it
    std::string range;                  // "100-" or "100-250": the bytes wanted, the last one included
    float connectTimeout = 5;           // seconds to connect
    float timeout = 60;                 // seconds from then to the end; neither timeout runs while the game is paused
    int64_t maxSize = 64 << 20;         // bytes; a longer body fails

    // If set, gets the body of a 2xx reply instead of HttpReply::body: each frame what has arrived since the last one, and all
    // of it before the outcome. `reply` already has its status and headers.
    std::function<void(const HttpReply& reply, std::string_view part)> onPart;
};

// Whether the text can be the name or value of a header.
bool FitsHeader(std::string_view text);

// A request under way. A Ref to it reads as null as soon as its handler is called.
class HttpCall : public Object {
public:
    void Abort() { aborted = true; }    // the outcome is Aborted and comes in the next Step

protected:
    bool aborted = false;
};

class Http : public Service<Http> {
public:
    using Handler = std::function<void(HttpReply)>;

    Http();
    ~Http();

    // The request ends with its `owner`, so that a closed window isn't called any more. If it must arrive in any case, the owner
    // has to be something that stays, like a manager.
    Ref<HttpCall> Send(Object& owner, HttpRequest request, Handler handler);
    // Reads a file by "file:///..." or its plain path, taken literally. Status 200; a missing file fails. Separate from Send, so
    // that an address from a server can never read a file.
    Ref<HttpCall> Read(Object& owner, std::string path, Handler handler);

    // Called once a frame: moves everything on and calls the handlers, one at a time.
    void Step();
    bool Idle() const;

    std::string userAgent;              // how each request names this program to the server; empty: not at all

private:
    class Call;
    class Transfer;
    class FileRead;

    Ref<HttpCall> Add(std::unique_ptr<Call> call);

    void* multi = nullptr;              // libcurl's handle, from the first Send on
    std::vector<std::unique_ptr<Call>> calls;
};
