/*
 * Chooses which figure a guest appears as and looks up its animations. Init fills Names, from
 * which RandomGetName deals shuffled rounds, and Disguised may swap a drawn name for an event
 * figure. InitActivity must have registered that figure, with a copy of the ordinary figure's
 * actions, before it can be chosen; FindAction then serves both kinds.
 */
#include "game/level/customers/AvatarConfig.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/config/GameConfigManager.h"
#include "game/config/NPCConfigManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"

void AvatarConfig::Init() {
    Names = {"busywoman", "geek", "aunt", "happyoldman", "blackwoman", "gramma", "littlegirl", "frenchwoman", "germanman",
             "thaigirl", "spanishman", "ballplayer", "caringguy", "angry_customer", "littlegirl2"};
    if (GameConfigManager::Instance().GlobalConfig.GameVersion != 2) Names.insert(Names.end(), {"blackboy", "sportguy", "japangirl"});
    // A figure without actions could not be animated, so it never enters the draw.
    std::erase_if(Names, [](const std::string& name) {
        if (NPCConfigManager::Instance().NPCActionConfigsMap.Find(name)) return false;
        Log::Error("guest {} is left out: Configs/NPCConfig/npc has no actions for it", name);
        return true;
    });
    // A round begun earlier may still hold names that are no longer in Names.
    randomNames.clear();
}

void AvatarConfig::ResetRandomNames() { randomNames.clear(); }

std::string AvatarConfig::RandomGetName(const std::vector<std::string>& blackList, LevelCollection& level, int customerIndex) {
    if (Names.empty()) return {};
    std::string activity = ActivityUtils::GetAvailableActivityType();
    std::string name;
    // 2 * size draws include one full round of names, however much of the current round is left.
    for (size_t i = 0; i < 2 * Names.size(); ++i) {
        if (randomNames.empty()) {
            randomNames = Names;
            Random::Instance().Shuffle(randomNames);
        }
        // The disguise comes before the check because an event figure is accepted even if it is on
        // the black list. A disguise that was just used up is therefore never thrown away.
        name = Disguised(randomNames.back(), level, customerIndex);
        // A rejected name is used up too and returns only in the next round.
        randomNames.pop_back();
        if (IsCollectionAvatarName(activity, name) || std::find(blackList.begin(), blackList.end(), name) == blackList.end()) return name;
    }
    Log::Error("all guests are blocked here, so {} comes anyway", name);
    return name;
}

std::string AvatarConfig::Disguised(const std::string& avatar, LevelCollection& level, int customerIndex) const {
    std::string activity = ActivityUtils::GetAvailableActivityType();
    const std::vector<std::string>* disguises = activityAvatarNames.Find(activity);
    auto chosen = level.ShapeShiftingCustomers.find(activity);
    if (!disguises || disguises->empty() || chosen == level.ShapeShiftingCustomers.end()) return avatar;
    auto uses = chosen->second.find(customerIndex);
    // 0 marks a guest whose disguise is still due. It becomes 1 below, so a later draw for the
    // same guest gives an ordinary figure.
    if (uses == chosen->second.end() || uses->second != 0) return avatar;
    uses->second = 1;
    // Prefers the disguise made from this very figure, found by the ordinary name inside the
    // longer one.
    for (const std::string& disguise : *disguises)
        if (disguise.find(avatar) != disguise.npos) return disguise;
    // With no match the guest's number decides: guest 7 with 3 disguises gets 7 % 3 = 1, the
    // second.
    return (*disguises)[static_cast<size_t>(customerIndex) % disguises->size()];
}

const ActionConfig* AvatarConfig::FindAction(const std::string& avatar, std::string_view action) const {
    const std::vector<ActionConfig>* actions = NPCConfigManager::Instance().NPCActionConfigsMap.Find(avatar);
    if (!actions) actions = activityActions.Find(avatar);
    if (!actions) return nullptr;
    auto found = std::find_if(actions->begin(), actions->end(), [&](const ActionConfig& each) { return each.AnimationId == action; });
    return found == actions->end() ? nullptr : &*found;
}

void AvatarConfig::InitActivity(const std::string& activity, const std::string& avatar) {
    if (!activityActions.Find(avatar)) {
        const auto* actions = NPCConfigManager::Instance().NPCActionConfigsMap.Find(GetOriginalAvatarName(activity, avatar));
        // Returning here keeps the figure out of activityAvatarNames, so no guest is given a
        // disguise without actions.
        if (!actions) return Log::Error("{} activity avatarName {} config error", activity, avatar);
        activityActions[avatar] = *actions;
    }
    std::vector<std::string>& names = activityAvatarNames[activity];
    if (std::find(names.begin(), names.end(), avatar) == names.end()) names.push_back(avatar);
}

// The copied actions stay, so a guest already wearing the disguise can still be animated.
void AvatarConfig::ClearCollectionAvatarNames(const std::string& activity) { activityAvatarNames.Erase(activity); }

bool AvatarConfig::IsCollectionAvatarName(const std::string& activity, const std::string& avatar) const {
    const std::vector<std::string>* names = activityAvatarNames.Find(activity);
    return names && std::find(names->begin(), names->end(), avatar) != names->end();
}

std::string AvatarConfig::GetOriginalAvatarName(const std::string& activity, const std::string& avatar) {
    std::string name = avatar;
    // An empty event name would be found at position 0 forever, and the loop below would not end.
    if (activity.empty()) return name;
    for (size_t at; (at = name.find(activity)) != name.npos;) name.erase(at, activity.size());
    return name;
}
