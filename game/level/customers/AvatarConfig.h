// The figures that guests appear as.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"
#include "game/config/ActionConfig.h"

class LevelCollection;

class AvatarConfig : public Manager<AvatarConfig> {
public:
    void Init();                                     // call once the tables are loaded
    // The next figure that isn't in `blackList`, or simply the next one if all are. Each is used once before any is repeated.
    // `customerIndex`, the guest's number in the level, decides whether the guest wears an event's disguise.
    std::string RandomGetName(const std::vector<std::string>& blackList, LevelCollection& level, int customerIndex);
    void ResetRandomNames();                         // makes all figures available again
    const ActionConfig* FindAction(const std::string& avatar, std::string_view action) const;   // null if the figure has no such action

    // -- Figures of events. Each is named after an ordinary figure, with the event's name inserted.
    void InitActivity(const std::string& activity, const std::string& avatar);
    void ClearCollectionAvatarNames(const std::string& activity);
    bool IsCollectionAvatarName(const std::string& activity, const std::string& avatar) const;
    static std::string GetOriginalAvatarName(const std::string& activity, const std::string& avatar);

    std::vector<std::string> Names;

private:
    std::string Disguised(const std::string& avatar, LevelCollection& level, int customerIndex) const;

    std::vector<std::string> randomNames;            // those not used yet in this round
    OrderedMap<std::string, std::vector<std::string>> activityAvatarNames;   // by event
    OrderedMap<std::string, std::vector<ActionConfig>> activityActions;      // actions of event figures, by name
};
