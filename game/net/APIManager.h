// The game's only client of the game server.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/ErrorCode.h"

#include <functional>
#include <string>

namespace google::protobuf {
class Message;
}

class APIManager : public Manager<APIManager> {
public:
    bool HasNetwork() const;
    int64_t GetServerTime() const;   // milliseconds since 1970

    // Exactly one of the two runs, later, on the main thread: Send<CGetProfile, SGetProfile>(request, ...). A failure comes
    // with the server's reply when there was one.
    template <class T1, class T2>
    void Send(const T1& request, std::function<void(const T2&)> onResponse,
              std::function<void(ErrorCode, const std::string&, const T2*)> onError) {
        SendMessage(
            request,
            [onResponse = std::move(onResponse)](const Message& reply) {
                if (onResponse) onResponse(static_cast<const T2&>(reply));
            },
            [onError = std::move(onError)](ErrorCode code, const std::string& text, const Message* reply) {
                if (onError) onError(code, text, static_cast<const T2*>(reply));
            });
    }

private:
    using Message = google::protobuf::Message;
    void SendMessage(const Message& request, std::function<void(const Message&)> onResponse,
                     std::function<void(ErrorCode, const std::string&, const Message*)> onError);
};
