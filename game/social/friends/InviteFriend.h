// The places for invited friends, and what each of them earns the player. Sits on the list that shows them.
#pragma once

#include "engine/core/Component.h"

#include <memory>

namespace Tessaly::Network::API::Protocol {
class SListInvited;
}

class InviteFriend : public Component {
public:
    // Asks the server who has joined, until it has answered once, and pays for friends who have played far enough.
    void EnterInviteFriend();
    bool IsLoading() const { return loading; }

private:
    struct Place {
        uint64_t player = 0;
        bool finished = false;
        int diamonds = 0;
    };
    void SetPlaces(const Tessaly::Network::API::Protocol::SListInvited& reply);
    void Pay();
    void Show();
    int FirstFree() const;

    std::vector<Place> places;                               // the free ones last
    bool loading = false, acquireData = false;
};
