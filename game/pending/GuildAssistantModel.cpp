/*
 * Reports an empty helper list and a helper limit of 0.
 */
#include "game/social/GuildAssistantModel.h"

#include "engine/motion/Tween.h"

void GuildAssistantModel::GetInfo(Component& owner, std::function<void(const std::vector<GuildHelperInfo>&)> done, bool) {
    // Answers through a tween tied to owner instead of calling done directly; done must not be
    // empty.
    Tween::After(0, [done] { done({});
    }).On(owner);
}

std::optional<GuildHelperInfo> GuildAssistantModel::UseHelper(const std::string&) { return {}; }

int GuildAssistantModel::MaxCount() const { return 0; }
