// The player's friends, and what they send.
#pragma once

#include "engine/core/Manager.h"

class FBModel : public Manager<FBModel> {
public:
    bool HasGifts() const;
    bool CheckIsNoReadHaveFriendGifts();                     // some are unread
    bool ShouldShowFBBindingIcon() const;                    // the account is not linked yet
    void ClearFriendListAndGiftList();

    bool IsFirstBindPop = false;                             // he is to be asked to link it
};
