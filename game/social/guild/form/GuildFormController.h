// The form with a guild's name, badge and rules, for founding a guild and for changing one.
#pragma once

#include "engine/core/Component.h"
#include "game/social/guild/GuildMessages.h"
#include "views/GuildFormView.h"

#include <memory>

class GuildFormController : public Component {
public:
    GuildFormController();
    ~GuildFormController() override;
    void Show(const Protocol::GuildBaseInfo& about);
    // Returns what was filled in. Null if that can't be used; the player is told why.
    const Protocol::GuildBaseInfo* Read();
    // The fields that a new guild and a changed one have in common.
    template <class Request, class About>
    static Request Fill(const About& about) {
        Request request;
        request.set_name(about.name());
        request.set_desc(about.desc());
        request.set_join_type(about.join_type());
        request.set_smile(about.smile());
        request.set_location(about.location());
        *request.mutable_badge() = about.badge();
        return request;
    }

private:
    void Created() override;
    void SetSmile(int value);
    void SetLocation(const std::string& code);
    void SetBadgeInfo(const Protocol::GuildBadgeInfo& badge);

    GuildFormView view;
    std::unique_ptr<Protocol::GuildBaseInfo> info;
};
