#include "platform/DeepLinks.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Utf8.h"

#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

static constexpr size_t longest = 2000;

// Nullopt if the folder's path is too long for a socket.
static std::optional<sockaddr_un> AddressIn(const std::string& folder) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::string path = folder + "/links";
    if (path.size() >= sizeof address.sun_path) return std::nullopt;
    path.copy(address.sun_path, path.size());
    return address;
}
static const sockaddr* AnyAddress(const sockaddr_un& address) { return reinterpret_cast<const sockaddr*>(&address); }

bool DeepLinks::IsValid(std::string_view link) {
    return link.starts_with("game://") && link.size() <= longest && RepairedUtf8(std::string(link)) == link &&
           std::ranges::none_of(link, [](unsigned char letter) { return letter <= ' ' || letter == 127; });
}

void DeepLinks::Open(const std::string& link) {
    if (IsValid(link)) waiting.push_back(link);
    else Log::Warning("Link not opened: it is not a link into the game");
}

DeepLinks::~DeepLinks() {
    if (socket < 0) return;
    close(socket);
    unlink(socketPath.c_str());
}

// Only programs of the same user can send links here.
void DeepLinks::Listen() {
    std::optional<sockaddr_un> address = AddressIn(Files::DataFolder());
    socketPath = address ? address->sun_path : "none";
    if (!address) return;
    unlink(address->sun_path);                       // left over from a crash: no other game uses this folder
    socket = ::socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (socket < 0) return;
    if (bind(socket, AnyAddress(*address), sizeof *address) == 0 && chmod(address->sun_path, 0600) == 0) return;
    close(std::exchange(socket, -1));
}

void DeepLinks::Step() {
    if (socketPath.empty()) Listen();
    char text[longest + 1];
    if (ssize_t size = socket < 0 ? 0 : recv(socket, text, sizeof text, 0); size > 0) Open({text, static_cast<size_t>(size)});
    for (const std::string& link : std::exchange(waiting, {})) Opened(link);
}

bool DeepLinks::HandOver(const std::string& link) {
    std::optional<sockaddr_un> address = AddressIn(Files::DataFolder());
    int sender = address && IsValid(link) ? ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0) : -1;
    if (sender < 0) return false;
    bool sent = sendto(sender, link.data(), link.size(), MSG_DONTWAIT, AnyAddress(*address), sizeof *address) == static_cast<ssize_t>(link.size());
    close(sender);
    return sent;
}
