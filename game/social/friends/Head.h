// Shows the picture of somebody from the social network in an Avatar template. Until it has loaded, and if there is none, shows a guest.
#pragma once

#include <string>

struct FacebookFriendInfoModel;
class Image;

namespace CommonUtils {

// Can be called again with another friend: a picture of the earlier one that arrives late is ignored.
void ShowFriend(Image& icon, const FacebookFriendInfoModel* person);

}  // namespace CommonUtils
