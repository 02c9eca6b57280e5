// A lasting connection on which both ends send messages whenever they like (WebSocket). As with Http, handlers are called only by
// Step or Wait. It can be either end, so the game server uses it, too.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

class WebSocket {
public:
    WebSocket();
    ~WebSocket();                                           // calls no handler

    // "https://host:port/path?query"; http only to this machine. The address may contain a token, so it is never logged here.
    void Open(const std::string& address);
    void Accept(int socket);                                // uses a copy of a connected socket. Refuses pages in a browser
    void AllowLongMessages();                               // from now on, the client that was accepted may send long messages
    void Send(std::string message, bool binary);            // does nothing unless it is open
    void Close();
    void Finish();                                          // closes once all messages have been sent

    void Step();                                            // handles what has happened since the last call
    void Wait();                                            // waits until something happens, and handles that: for a separate thread
    void Post(std::function<void()> work);                  // runs in the next Step or Wait; may be called on any thread

    // -- Each Open or Accept ends with one Closed, unless Close or the next of them comes first. Handlers may call all functions of
    //    this class.
    std::function<void(const std::string& target)> Opened;  // "/path?query"
    std::function<void(std::string message, bool binary)> Received;
    std::function<void(const std::string& reason)> Closed;

    static constexpr size_t LargestMessage = 64 << 20, LargestShortMessage = 64 << 10;

private:
    struct Loop;
    class Link;
    template <class Stream>
    class LinkOver;

    std::unique_ptr<Loop> loop;
    std::shared_ptr<Link> link;                             // null = closed
};
