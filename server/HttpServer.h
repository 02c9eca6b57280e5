// HTTP on a port of this machine, for programs of the same user. Each connection carries one request, on a thread of its own, so that a
// silent client blocks no other.
#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <thread>

#include <netinet/in.h>

class HttpServer {
public:
    using Values = std::map<std::string, std::string>;       // of several with the same name, the first counts

    struct Request {
        std::string method, path;                            // "GET", "/android/ui/map 2.ab"
        Values query, headers;                               // headers by name in lower case
        std::string body;

        std::string Header(const std::string& name) const;   // "" if there is none
    };

    struct Reply {
        int status = 200;
        Values headers;
        std::string body;

        std::string Bytes(std::string_view method) const;    // as it is sent; the reply to "HEAD" has no body
    };

    HttpServer() = default;
    ~HttpServer();                                           // ends all connections; waits only for answers that are under way

    int Listen(int port);                                    // 0: any free port. Returns the port, or 0 if it is taken
    void Start();                                            // begins to answer, with the functions below

    // -- Called on the threads of the connections.
    std::function<bool(const Request&)> IsAllowed;           // is asked before the body arrives
    std::function<std::string(const Request&)> Answer;       // returns what is sent: see Reply::Bytes
    // Serves a client that wants a lasting connection, until it ends. The client's request is still to be read.
    std::function<void(int socket)> ServeChannel;

    static Values ReadQuery(const std::string& target);      // "/path?name=Soup+%26+Co"
    static constexpr size_t LargestBody = 64 << 20;

private:
    void Accept();
    void Serve(int socket);
    void Close(int socket);
    std::string ReplyTo(int socket) const;
    int Read(int socket, Request& request) const;

    int listening = -1;
    int system = -1;                                         // tells whose programs connect; -1 if it doesn't
    sockaddr_in address{};
    std::thread thread;
    std::mutex guard;
    std::set<int> sockets;                                   // of all connections
    std::condition_variable ended;                           // one of them
};
