// The friends' window: send them energy, ask for some, invite new ones.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/InviteBackgroundView.h"

enum class InviteTab { Send = 1, Ask, Invite };

class InviteFriend;

class InviteBackgroundController : public WindowOf<InviteBackgroundView> {
public:
    // Without a linked social account it opens on the invitations. Only an opening with an `entrance` is reported.
    static InviteBackgroundController* Open(InviteTab tab, const std::string& entrance = {});

private:
    void PrivateAwake() override;
    void OnReloadWindow() override;
    void OnPause(bool paused) override;

    void SelectTab(InviteTab tab);
    void Refresh();
    void ShowFriends();
    void OnButtonAllClick();
    void Invite(bool bySocialNetwork);
    std::string HowTo() const;
    Routine RunGuide();
    void ShowGuide(int step);

    InviteTab selectTabType{};
    std::vector<std::string> friends;                        // by row
    Ref<InviteFriend> inviteFriend;
    bool inviteMessengerSuccess = false;                     // the player has left the game to send an invitation
};
