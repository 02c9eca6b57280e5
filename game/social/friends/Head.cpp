#include "game/social/friends/Head.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pixels.h"
#include "game/character/role/RoleManager.h"
#include "game/core/NetworkFileIOManager.h"
#include "game/core/OwnedBy.h"
#include "game/net/FacebookManager.h"

namespace {

// Loads the picture on behalf of the icon's node, and ends with that node.
class FriendHeadController : public Component {
public:
    void Show(const FacebookFriendInfoModel& person) {
        loading = {};
        int asked = ++shown;
        SpriteRef before = Owner().Get<Image>()->Sprite();   // in use until the end of this call: often it is the same head
        Set(nullptr);
        if (!person.AvatarUrl.empty())
            loading = NetworkFileIOManager::Instance().GetFileBytesWithUrl(
                person.AvatarUrl, [this](bool success, const NetworkFileIOManager::Bytes& bytes, int) {
                    std::optional<Pixels> pixels = success && bytes ? Pixels::DecodeUntrusted(*bytes) : std::nullopt;
                    if (pixels) Set(Sprite::Of(std::move(*pixels)));
                });
        else if (!person.Look.empty())
            RoleManager::Instance().GetTempIconAsync(person.Look, OwnedBy(*this, [this, asked](SpriteRef head) {
                if (head && asked == shown) Set(std::move(head));
            }));
    }

private:
    void Set(SpriteRef head) {
        Image& icon = *Owner().Get<Image>();
        if (head) icon.SetSprite(std::move(head));
        else icon.SetSprite("UICommon:icon_guest");
    }

    Subscription loading;
    int shown = 0;                                           // number of calls to Show; answers to earlier ones are ignored
};

}  // namespace

void CommonUtils::ShowFriend(Image& icon, const FacebookFriendInfoModel* person) {
    icon.Owner().GetOrAdd<FriendHeadController>().Show(person ? *person : FacebookFriendInfoModel());
}
