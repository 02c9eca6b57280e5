// The badge's workshop: a frame, a sign, and a colour for each.
#pragma once

#include "game/social/guild/GuildMessages.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildEditBadgeUIView.h"

#include <memory>

struct BadgeConfig;

class GuildEditBadgeUIController : public WindowOf<GuildEditBadgeUIView> {
public:
    using Badge = Protocol::GuildBadgeInfo;
    // `taken` gets the new badge when the player takes it.
    static void Open(const Badge& badge, std::function<void(const Badge&)> taken);

private:
    void PrivateAwake() override;
    void Init(const Badge& badge);
    void Refresh();                                          // all that shows the badge or one of its parts
    void ShowShapes(bool outer);
    void SelectColor(int id);
    void OnClickRandom();
    bool Outer() const;                                      // its frame is chosen, else its sign

    std::shared_ptr<Badge> BadgeInfo;
    std::function<void(const Badge&)> Callback;
    std::vector<std::pair<int, Ref<Node>>> colors;           // by row: its chosen mark
};
