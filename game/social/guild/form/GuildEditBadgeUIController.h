// Edits a guild's badge: a frame, a sign, and a colour for each.
#pragma once

#include "game/social/guild/GuildMessages.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GuildEditBadgeUIView.h"

#include <memory>

class GuildEditBadgeUIController : public WindowOf<GuildEditBadgeUIView> {
public:
    using Badge = Protocol::GuildBadgeInfo;
    // `taken` is called with the new badge when the player applies it.
    static void Open(const Badge& badge, std::function<void(const Badge&)> taken);

private:
    void PrivateAwake() override;
    void Init(const Badge& badge);
    void Refresh();                                          // all that shows the badge or one of its parts
    void ShowShapes(bool outer);
    void SelectColor(int id);
    void OnClickRandom();
    bool EditsFrame() const;                                 // true: the frame is being edited; false: the sign

    std::shared_ptr<Badge> badgeInfo;
    std::function<void(const Badge&)> callback;
    std::vector<std::pair<int, Ref<Node>>> colors;           // id of each colour, and its mark for being chosen
};
