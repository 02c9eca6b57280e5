// Questions to servers, and the files of this machine that are asked for in the same way. Each question gets exactly one
// outcome: on the main thread, in a later frame, whatever happens. No thread of its own: the frame moves it on.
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
    Finished,         // a whole reply came, whatever its status says
    Failed,           // `error` tells why
    Aborted,
    ConnectTimeOut,
    TimeOut,
};

struct HttpReply {
    HttpEnd end = HttpEnd::Finished;
    int status = 0;                     // 0 unless a whole reply came
    HttpHeaders headers;                // in the order in which they came, several of one name included
    std::string body;                   // untouched; of a reply that broke off, what had come
    std::string error;

    bool Ok() const { return end == HttpEnd::Finished && status >= 200 && status < 300; }
    // The first value under that name, in any case; none when it is missing.
    std::optional<std::string_view> Header(std::string_view name) const;
};

struct HttpRequest {
    std::string url;                    // https; plain http only to this machine, because tokens travel in headers
    bool plain = false;                 // http to others too: HttpCache's pictures, which need no secret
    HttpMethod method = HttpMethod::Get;
    HttpHeaders headers;
    std::string body;                   // only Post sends it
    std::string range;                  // "100-" or "100-250": the bytes wanted, the last one included
    float connectLimit = 5;             // seconds until the connection stands
    float limit = 60;                   // seconds from then to the end; neither runs while the game is paused
    int64_t maxSize = 64 << 20;         // a longer body fails

    // Takes the body of a 2xx reply in place of HttpReply::body: each frame what has come since the last one, all of it
    // before the outcome. `reply` already has its status and headers.
    std::function<void(const HttpReply& reply, std::string_view part)> onPart;
};

// Whether a header can carry it, as a name or a value.
bool FitsHeader(std::string_view text);

// A question under way. A Ref to it reads as none once its outcome is being told.
class HttpCall : public Object {
public:
    void Abort() { aborted = true; }    // the outcome is Aborted and comes in the next frame

protected:
    bool aborted = false;
};

class Http : public Service<Http> {
public:
    using Handler = std::function<void(HttpReply)>;

    Http();
    ~Http();

    // The question ends with its `owner`: a window that was closed is not called any more. What must arrive in any case is
    // sent by something that stays, a manager.
    Ref<HttpCall> Send(Object& owner, HttpRequest request, Handler handler);
    // A file by "file:///..." or its bare path, taken literally. Status 200; a missing file fails. Apart from Send, so that an
    // address from outside never reaches the disk.
    Ref<HttpCall> Read(Object& owner, std::string path, Handler handler);

    // The frame's own call: moves everything on and runs the handlers, one at a time.
    void Step();
    bool Idle() const;                  // nobody waits for an outcome

private:
    class Call;
    class Transfer;
    class FileRead;

    Ref<HttpCall> Add(std::unique_ptr<Call> call);

    void* multi = nullptr;              // libcurl's, from the first Send on
    std::vector<std::unique_ptr<Call>> calls;
};
