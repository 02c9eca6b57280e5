#include "game/social/friends/Head.h"

#include "engine/draw/Pixels.h"
#include "engine/ui/Image.h"
#include "game/core/NetworkFileIOManager.h"
#include "game/net/FacebookManager.h"

namespace {

// Waits for the picture on the icon's own node, and goes with it.
class FriendHeadController : public Component {
public:
    void Show(const std::string& url) {
        loading = {};
        Owner().Get<Image>()->SetSprite("UICommon:icon_guest");
        if (url.empty()) return;
        loading = NetworkFileIOManager::Instance().GetFileBytesWithUrl(url, [this](bool success, const NetworkFileIOManager::Bytes& bytes, int) {
            std::optional<Pixels> pixels = success && bytes ? Pixels::DecodeForeign(*bytes) : std::nullopt;
            if (pixels) Owner().Get<Image>()->SetSprite(Sprite::Of(std::move(*pixels)));
        });
    }

private:
    Subscription loading;
};

}  // namespace

void CommonUtils::ShowFriend(Image& icon, const FacebookFriendInfoModel* person) {
    icon.Owner().GetOrAdd<FriendHeadController>().Show(person ? person->AvatarUrl : "");
}
