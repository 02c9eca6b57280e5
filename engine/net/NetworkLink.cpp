/*
 * Goes through the system's network interfaces and looks for one that is running, isn't loopback
 * and has an IPv4 or IPv6 address.
 */
#include "engine/net/NetworkLink.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

static bool HasInterface() {
    ifaddrs* all = nullptr;
    // If the list can't be read, assume a connection.
    if (getifaddrs(&all) != 0) return true;
    bool found = false;
    for (const ifaddrs* each = all; each; each = each->ifa_next) {
        constexpr unsigned runs = IFF_UP | IFF_RUNNING;
        // The loopback bit is in the mask but not in the result, so it must be clear.
        bool leadsOut = (each->ifa_flags & (runs | IFF_LOOPBACK)) == runs;
        found |= leadsOut && each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6);
    }
    freeifaddrs(all);
    return found;
}

NetworkLink::NetworkLink() : isConnected(HasInterface) {}
