// A real HTTP server on this machine, as long as a test lasts.
#pragma once

#include "engine/Engine.h"
#include "tests/VisibleCanvases.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <chrono>
#include <ctime>
#include <future>
#include <thread>

// The processor time that the test itself has used. Time limits count by this, so that no test fails because the machine is busy.
inline std::chrono::nanoseconds CpuTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

// Set its handlers before the first request; they run on other threads.
template <class Server = httplib::Server>
class HttpPeer {
public:
    template <class... Args>
    explicit HttpPeer(Args... args) : server(args...), port(server.bind_to_any_port("127.0.0.1")) {
        server.set_keep_alive_max_count(1);   // else the destructor would wait for connections that are still open
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~HttpPeer() {
        ending.set_value();
        server.stop();
        thread.join();
    }

    Server* operator->() { return &server; }
    std::string Url(const std::string& path, const char* scheme = "http") const {
        return fmt::format("{}://127.0.0.1:{}{}", scheme, port, path);
    }

    // For a handler that never answers: returns when the peer ends.
    void Hang() { ended.wait(); }

    // Runs frames until `reached` is true, without advancing the game's time. Real time passes only as the network needs it.
    static void Await(const std::function<bool()>& reached) {
        auto end = CpuTime() + std::chrono::minutes(2);
        while (!reached()) {
            if (CpuTime() > end) {
                ADD_FAILURE() << "nothing came over the network; open are" << VisibleCanvases();
                return;
            }
            Engine::Current().Frame(0);
            std::this_thread::yield();
        }
    }

private:
    std::promise<void> ending;
    std::shared_future<void> ended = ending.get_future();
    Server server;
    int port;
    std::thread thread;
};
