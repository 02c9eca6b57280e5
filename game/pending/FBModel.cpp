/*
 * Reports no gifts, read or unread, yet keeps the FB binding icon showing.
 */
#include "game/social/FBModel.h"

bool FBModel::HasGifts() const { return false; }

bool FBModel::CheckIsNoReadHaveFriendGifts() { return false; }

bool FBModel::ShouldShowFBBindingIcon() const { return true; }

void FBModel::ClearFriendListAndGiftList() {}
