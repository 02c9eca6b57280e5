// The figures that guests come in.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/config/ActionConfig.h"

class LevelCollection;

class AvatarConfig : public Manager<AvatarConfig> {
public:
    void Init();                                     // after the tables are read
    // The next one that is not in the black list: each comes once before any comes again. The guest's number in his level decides
    // whether he comes in an event's disguise.
    std::string RandomGetName(const std::vector<std::string>& blackList, LevelCollection& level, int customerIndex);
    void ResetRandomNames();                         // all may come again
    const ActionConfig* FindAction(const std::string& avatar, std::string_view action) const;   // null when he cannot do it

    // -- Figures that events bring. Their names are those of ordinary ones with the event's in it.
    void InitActivity(const std::string& activity, const std::string& avatar);
    void ClearCollectionAvatarNames(const std::string& activity);
    bool IsCollectionAvatarName(const std::string& activity, const std::string& avatar) const;
    static std::string GetOriginalAvatarName(const std::string& activity, const std::string& avatar);

    std::vector<std::string> Names;

private:
    std::string Disguised(const std::string& avatar, LevelCollection& level, int customerIndex) const;

    std::vector<std::string> RandomNames;            // those still to come
    OrderedMap<std::string, std::vector<std::string>> ActivityAvatarNames;   // by event
    OrderedMap<std::string, std::vector<ActionConfig>> Datas;                // what those of events can do
};
