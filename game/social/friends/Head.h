// The head of somebody from the social network, in the kit's Avatar. It shows a guest until his picture has come, and when he has none.
#pragma once

#include <string>

struct FacebookFriendInfoModel;
class Image;

namespace CommonUtils {

// Asked again for another friend, the same picture shows that one, whenever the first one's comes.
void ShowFriend(Image& icon, const FacebookFriendInfoModel* person);

}  // namespace CommonUtils
