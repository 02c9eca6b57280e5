// A lasting connection on which both ends send messages whenever they like (WebSocket). As with Http, nothing arrives inside a
// call of its user: Step brings it. Either end may be the one that was called, so the server of the tests uses it too.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

class WebSocket {
public:
    WebSocket();
    ~WebSocket();                                           // without a word to the handlers

    // "https://host:port/path?query", and http only to this machine, for the address may hold a token: nothing here logs it.
    void Open(const std::string& address);
    void Accept(int socket);                                // which has connected, and is closed here. Pages in a browser are refused
    void Trust();                                           // who was accepted may send long messages from now on
    void Send(std::string message, bool binary);            // lost unless it is open
    void Close();
    void Finish();                                          // closes once all that was sent is on its way

    void Step();                                            // runs what has happened since the last one
    void Wait();                                            // the same, once something happens: for a thread of its own
    void Post(std::function<void()> work);                  // into the next Step; may be called on any thread

    // -- Each Open or Accept ends with one Closed, unless Close was called. Handlers may call everything here.
    std::function<void(const std::string& target)> Opened;  // "/path?query"
    std::function<void(std::string message, bool binary)> Received;
    std::function<void(const std::string& reason)> Closed;

    static constexpr size_t LargestMessage = 64 << 20, LargestOfStrangers = 64 << 10;

private:
    struct Loop;
    class Link;
    template <class Stream>
    class LinkOver;

    std::unique_ptr<Loop> loop;
    std::shared_ptr<Link> link;                             // none = closed
};
