#include "engine/net/WebSocket.h"

#include <gtest/gtest.h>

#include <dlfcn.h>
#include <netdb.h>

#include <atomic>
#include <future>

namespace {

struct SilentServer {
    std::promise<void> asked, abandoned;
    std::atomic<bool> waited = false;                       // for as long as the look-up takes
};
std::shared_ptr<SilentServer> silent;

}  // namespace

// Replaces the system's look-up in this program, to have a name server that doesn't answer.
extern "C" int getaddrinfo(const char* name, const char* port, const addrinfo* hints, addrinfo** found) {
    static auto* system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (!name || name != std::string_view("silent.example")) return system(name, port, hints, found);
    std::shared_ptr<SilentServer> server = silent;          // this thread outlives the test
    server->asked.set_value();
    server->waited = server->abandoned.get_future().wait_for(std::chrono::seconds(10)) == std::future_status::timeout;
    return EAI_AGAIN;
}

// Else the game's window would not close until the look-up is given up.
TEST(WebSocketTest, CanBeDestroyedDuringALookUp) {
    silent = std::make_shared<SilentServer>();
    auto socket = std::make_unique<WebSocket>();
    socket->Open("https://silent.example");
    socket->Step();
    silent->asked.get_future().wait();
    socket.reset();
    EXPECT_FALSE(silent->waited);
    silent->abandoned.set_value();
}
